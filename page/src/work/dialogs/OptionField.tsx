import type { ComponentProps } from 'react';
import { OptionSelect } from '../../kit/OptionSelect';
import { CaptionedField } from './CaptionedField';

/** One of a few, under its caption. */
export const OptionField = (select: ComponentProps<typeof OptionSelect>) => (
  <CaptionedField caption={select.label}>
    <OptionSelect {...select} />
  </CaptionedField>
);
