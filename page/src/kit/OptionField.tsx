import type { ComponentProps } from 'react';
import { CaptionedField } from './CaptionedField';
import { OptionSelect } from './OptionSelect';

/** One of a few, under its caption. */
export const OptionField = (select: ComponentProps<typeof OptionSelect>) => (
  <CaptionedField caption={select.label}>
    <OptionSelect {...select} />
  </CaptionedField>
);
