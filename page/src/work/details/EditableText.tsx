import { useRef, useState, type KeyboardEvent } from 'react';
import { joinClasses } from '../../kit/classNames';
import { isComposingKey } from '../../kit/isComposingKey';
import { useKept } from './useKept';

interface EditableTextProps {
  /** The name under which a text that isn't saved yet is found again. */
  keptAs: string;
  label: string;
  value: string;
  placeholder?: string;
  /** Emptied, it takes its old text back. */
  isRequired?: boolean;
  /** Enter begins a line instead of ending the edit. */
  isMultiline?: boolean;
  maxLength?: number;
  className?: string;
  /** Gives whether it was taken. */
  onSave(text: string): Promise<boolean>;
}

/** A text that is changed where it stands, and saved on leaving it. What was refused stays, marked. */
export function EditableText({
  keptAs,
  label,
  value,
  placeholder,
  isRequired = false,
  isMultiline = false,
  maxLength,
  className,
  onSave,
}: EditableTextProps) {
  const [typed, keep] = useKept<string>(keptAs);
  const [saved, setSaved] = useState<{ text: string; over: string }>();
  const [isAtRest, setAtRest] = useState(true);
  const isCancelled = useRef(false);
  // What was just saved is shown until the news of it arrive.
  if (saved && saved.over !== value) setSaved(undefined);
  const text = typed ?? saved?.text ?? value;

  async function leave() {
    const wasCancelled = isCancelled.current;
    isCancelled.current = false;
    const next = typed?.trim();
    if (wasCancelled || next === undefined || next === value.trim() || (isRequired && !next)) {
      keep(undefined);
    } else if (await onSave(next)) {
      setSaved({ text: next, over: value });
      keep((now) => (now === typed ? undefined : now));
    }
    setAtRest(true);
  }

  function onKeyDown(event: KeyboardEvent<HTMLTextAreaElement>) {
    if (isComposingKey(event)) return;
    if (event.key === 'Escape') {
      isCancelled.current = true;
      // This ends the edit; the dialog around it is left to the next one.
      if (typed !== undefined) event.stopPropagation();
    } else if (event.key !== 'Enter' || isMultiline) return;
    event.preventDefault();
    event.currentTarget.blur();
  }

  return (
    <textarea
      aria-label={label}
      rows={isMultiline ? 3 : 1}
      value={text}
      placeholder={placeholder}
      maxLength={maxLength}
      aria-invalid={isAtRest && typed !== undefined}
      onFocus={() => setAtRest(false)}
      onChange={({ target }) =>
        keep(isMultiline ? target.value : target.value.replaceAll(/\s*\n\s*/g, ' '))
      }
      onKeyDown={onKeyDown}
      onBlur={() => void leave()}
      className={joinClasses(
        'block field-sizing-content w-full resize-none rounded-lg bg-transparent px-2 py-1 outline-none placeholder:text-muted transition-colors hover:bg-default aria-invalid:status-invalid-field focus:bg-field focus:status-focused-field',
        className,
      )}
    />
  );
}
