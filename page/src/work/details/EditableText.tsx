import { useRef, useState, type KeyboardEvent } from 'react';
import { joinClasses } from '../../kit/classNames';
import { isComposingKey } from '../../kit/isComposingKey';

interface EditableTextProps {
  label: string;
  value: string;
  placeholder?: string;
  /** Emptied, it takes its old text back. */
  isRequired?: boolean;
  /** Enter begins a line instead of ending the edit. */
  isMultiline?: boolean;
  maxLength?: number;
  className?: string;
  onSave(text: string): void;
}

/** A text that is changed where it stands, and saved on leaving it. */
export function EditableText({
  label,
  value,
  placeholder,
  isRequired = false,
  isMultiline = false,
  maxLength,
  className,
  onSave,
}: EditableTextProps) {
  const [text, setText] = useState(value);
  const [storedValue, setStoredValue] = useState(value);
  const [isEdited, setEdited] = useState(false);
  const isCancelled = useRef(false);

  if (value !== storedValue) {
    setStoredValue(value);
    // News from elsewhere don't take away what is being typed.
    if (!isEdited) setText(value);
  }

  function leave() {
    setEdited(false);
    const typed = text.trim();
    if (isCancelled.current || typed === value.trim() || (isRequired && !typed)) setText(value);
    else onSave(typed);
    isCancelled.current = false;
  }

  function onKeyDown(event: KeyboardEvent<HTMLTextAreaElement>) {
    if (isComposingKey(event)) return;
    if (event.key === 'Escape') {
      isCancelled.current = true;
      // This ends the edit; the dialog around it is left to the next one.
      if (isEdited) event.stopPropagation();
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
      onChange={({ target }) => {
        setEdited(true);
        setText(isMultiline ? target.value : target.value.replaceAll(/\s*\n\s*/g, ' '));
      }}
      onKeyDown={onKeyDown}
      onBlur={leave}
      className={joinClasses(
        'block field-sizing-content w-full resize-none rounded-lg bg-transparent px-2 py-1 outline-none placeholder:text-muted transition-colors hover:bg-default focus:bg-field focus:status-focused-field',
        className,
      )}
    />
  );
}
