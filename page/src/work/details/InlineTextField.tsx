import { LONG_TEXT_MAX } from '@tovrane/shared/work';
import { useEffect, useEffectEvent, useRef, useState, type KeyboardEvent } from 'react';
import { joinClasses } from '../../kit/classNames';
import { FailureLine } from '../../kit/FailureLine';
import { isComposingKey } from '../../kit/isComposingKey';
import { PlainTextArea } from '../../kit/TextArea';
import { useRemembered } from '../../store/useRemembered';
import { tooLongText } from '../../text/tooLongText';
import { useT } from '../../text/translation';
import { isOutdatedBy, type Change } from './useEdit';

interface InlineTextFieldProps {
  /** The name under which a text that isn't saved yet is found again. */
  rememberedAs: string;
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

/** A text that is changed where it stands, and saved on leaving it. What could not be saved stays, marked. */
export function InlineTextField({
  rememberedAs,
  label,
  value,
  placeholder,
  isRequired = false,
  isMultiline = false,
  maxLength = LONG_TEXT_MAX,
  className,
  onSave,
}: InlineTextFieldProps) {
  const t = useT();
  const [typed, remember] = useRemembered<Change<string>>(rememberedAs);
  const [saved, setSaved] = useState<Change<string>>();
  const [isAtRest, setAtRest] = useState(true);
  const isCancelled = useRef(false);
  if (saved && saved.base !== value) setSaved(undefined);
  // What was just saved counts until the news of it arrive.
  const stored = saved?.value ?? value;
  const trimmed = typed && { value: typed.value.trim(), base: typed.base.trim() };
  const isOutdated = trimmed !== undefined && isOutdatedBy(trimmed, stored.trim());
  const tooLong = typed ? tooLongText(typed.value, maxLength, t) : null;

  // It was stored after all, though its answer was lost: no edit any more.
  const isStored = isAtRest && trimmed?.value === stored.trim();
  const letGo = useEffectEvent(() => remember(undefined));
  useEffect(() => {
    if (isStored) letGo();
  }, [isStored]);

  function enter() {
    setAtRest(false);
    // Whoever comes back was told, and means it.
    if (typed) remember({ ...typed, base: stored });
  }

  async function leave() {
    const wasCancelled = isCancelled.current;
    isCancelled.current = false;
    const text = trimmed?.value;
    if (wasCancelled || text === undefined || text === stored.trim() || (isRequired && !text)) {
      remember(undefined);
    } else if (!isOutdated && tooLong === null && (await onSave(text))) {
      setSaved({ value: text, base: value });
      remember((now) => (now && now.value !== typed?.value ? { ...now, base: text } : undefined));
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
      <PlainTextArea
        data-saves-itself
        aria-label={label}
        rows={isMultiline ? 3 : 1}
        value={typed?.value ?? stored}
        placeholder={placeholder}
        aria-invalid={isAtRest && typed !== undefined}
        onFocus={enter}
        onChange={({ target }) =>
          remember({
            value: isMultiline ? target.value : target.value.replaceAll(/\s*\n\s*/g, ' '),
            base: typed?.base ?? stored,
          })
        }
        onKeyDown={onKeyDown}
        onBlur={() => void leave()}
        className={joinClasses(
          'block field-sizing-content w-full resize-none rounded-lg bg-transparent px-2 py-1 outline-none placeholder:text-muted transition-colors hover:bg-default aria-invalid:status-invalid-field focus:bg-field focus:status-focused-field',
          className,
        )}
      />
      <div className="px-2">
        <FailureLine
          text={
            tooLong ?? (isAtRest && isOutdated ? t('api.apiError.thatChangedInTheMeantime') : null)
          }
        />
      </div>
    </div>
  );
}
