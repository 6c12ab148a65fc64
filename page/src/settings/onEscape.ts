import type { KeyboardEvent } from 'react';
import { isComposingKey } from '../kit/isComposingKey';

/** Ends a form inside a pane. Otherwise the key would leave the pane, with all that is typed there. */
export const onEscape = (end: () => void) => (press: KeyboardEvent) => {
  if (press.key !== 'Escape' || press.defaultPrevented || isComposingKey(press)) return;
  press.preventDefault();
  end();
};
