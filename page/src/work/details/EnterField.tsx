import type { KeyboardEvent } from 'react';
import { joinClasses } from '../../kit/classNames';
import { isComposingKey } from '../../kit/isComposingKey';
import { useRemembered } from '../../store/useRemembered';

interface EnterFieldProps {
  /** The name under which a line that isn't handed on yet is found again. */
  rememberedAs: string;
  label: string;
  placeholder?: string;
  maxLength?: number;
  className?: string;
  /** Gives whether the text was taken. */
  onEnter(text: string): Promise<boolean>;
}

/** Hands on one line after another, each at Enter. */
export function EnterField({
  rememberedAs,
  label,
  placeholder = label,
  maxLength,
  className,
  onEnter,
}: EnterFieldProps) {
  const [text = '', remember] = useRemembered<string>(rememberedAs);

  async function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || isComposingKey(event)) return;
    event.preventDefault();
    const entered = text.trim();
    if (!entered) return;
    remember(undefined);
    // What was refused comes back, unless the next text has begun.
    if (!(await onEnter(entered))) remember((next) => next || entered);
  }

  return (
    <input
      aria-label={label}
      placeholder={placeholder}
      maxLength={maxLength}
      value={text}
      onChange={({ target }) => remember(target.value)}
      onKeyDown={(event) => void onKeyDown(event)}
      className={joinClasses(
        'h-8 w-full min-w-0 rounded-lg border border-transparent bg-transparent px-2 text-sm outline-none placeholder:text-muted transition-colors hover:bg-default focus:bg-field focus:status-focused-field',
        className,
      )}
    />
  );
}
