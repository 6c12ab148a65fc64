import { TextArea as Base } from '@heroui/react';
import type { ComponentProps } from 'react';

/** Without it React writes each letter there, and undoing takes back one letter at a time. */
const UNDOES_WHOLE_STEPS = { defaultValue: '' };

/** A field of several lines. */
export const TextArea = (props: ComponentProps<typeof Base>) => (
  <Base {...props} {...UNDOES_WHOLE_STEPS} />
);

/** The same without looks of its own, for a text that is written where it stands. */
export const PlainTextArea = (props: ComponentProps<'textarea'>) => (
  <textarea {...props} {...UNDOES_WHOLE_STEPS} />
);
