import { useState, type FormEvent } from 'react';
import { parseSignInCode } from './parseSignInCode';

/** The field for a code that the browser could not bring back: the person carries it themselves. */
export function useSignInCode(isBusy: boolean, signIn: (code: string) => void) {
  const [isShown, setShown] = useState(false);
  const [pasted, setPasted] = useState('');
  const code = parseSignInCode(pasted);
  return {
    isShown,
    toggle: () => setShown(!isShown),
    field: { value: pasted, onChange: setPasted },
    canSubmit: Boolean(code) && !isBusy,
    submit(event: FormEvent) {
      event.preventDefault();
      if (!code || isBusy) return;
      setPasted('');
      signIn(code);
    },
  };
}
