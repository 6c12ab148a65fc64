import { useRef, useState, type KeyboardEvent } from 'react';
import { joinClasses } from '../../kit/classNames';
import { FailureLine } from '../../kit/FailureLine';
import { isComposingKey } from '../../kit/isComposingKey';
import { useKept } from '../../store/useKept';
import { useT } from '../../text/translation';

interface InlineTextFieldProps {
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

interface Change {
  text: string;
  /** What was stored when it was typed. */
  over: string;
}

/** A text that is changed where it stands, and saved on leaving it. What could not be saved stays, marked. */
export function InlineTextField({
  keptAs,
  label,
  value,
  placeholder,
  isRequired = false,
  isMultiline = false,
  maxLength,
  className,
  onSave,
}: InlineTextFieldProps) {
  const t = useT();
  const [typed, keep] = useKept<Change>(keptAs);
  const [saved, setSaved] = useState<Change>();
  const [isAtRest, setAtRest] = useState(true);
  const isCancelled = useRef(false);
  if (saved && saved.over !== value) setSaved(undefined);
  // What was just saved counts until the news of it arrive.
  const stored = saved?.text ?? value;
  const isOutdated = typed !== undefined && typed.over !== stored;

  function enter() {
    setAtRest(false);
    // Whoever comes back was told, and means it.
    if (typed) keep({ ...typed, over: stored });
  }

  async function leave() {
    const wasCancelled = isCancelled.current;
    isCancelled.current = false;
    const text = typed?.text.trim();
    if (wasCancelled || text === undefined || text === stored.trim() || (isRequired && !text)) {
      keep(undefined);
    } else if (!isOutdated && (await onSave(text))) {
      setSaved({ text, over: value });
      keep((now) => (now && now.text !== typed?.text ? { ...now, over: text } : undefined));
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
    <div className="w-full min-w-0">
      <textarea
        aria-label={label}
        rows={isMultiline ? 3 : 1}
        value={typed?.text ?? stored}
        placeholder={placeholder}
        maxLength={maxLength}
        aria-invalid={isAtRest && typed !== undefined}
        onFocus={enter}
        onChange={({ target }) =>
          keep({
            text: isMultiline ? target.value : target.value.replaceAll(/\s*\n\s*/g, ' '),
            over: typed?.over ?? stored,
          })
        }
        onKeyDown={onKeyDown}
        onBlur={() => void leave()}
        className={joinClasses(
          'block field-sizing-content w-full resize-none rounded-lg bg-transparent px-2 py-1 outline-none placeholder:text-muted transition-colors hover:bg-default aria-invalid:status-invalid-field focus:bg-field focus:status-focused-field',
          className,
        )}
      />
      {isAtRest && isOutdated && (
        <div className="px-2">
          <FailureLine text={t('api.apiError.thatChangedInTheMeantime')} />
        </div>
      )}
    </div>
  );
}
