import { useEffect, useState, type ReactNode, type SyntheticEvent } from 'react';
import { joinClasses } from './classNames';

/** A press as early as this was meant for what stood there before. */
const FRESH_MS = 500;

/** Whether the question has only just appeared. Each is known by a value of its own. */
export function useIsFresh(question: string | number | boolean): boolean {
  const [settled, setSettled] = useState<typeof question>();
  useEffect(() => {
    const timer = setTimeout(() => setSettled(question), FRESH_MS);
    return () => clearTimeout(timer);
  }, [question]);
  return question !== settled;
}

function ignore(event: SyntheticEvent) {
  event.preventDefault();
  event.stopPropagation();
}

interface FreshQuestionProps {
  /** Left out where it is drawn anew for each question. */
  question?: string | number | boolean;
  children: ReactNode;
}

/**
 * Around the buttons that answer: for the first half second no press reaches them. Also around a
 * list, known by its length, whose next line moves under the pointer when one is deleted.
 */
export function FreshQuestion({ question = true, children }: FreshQuestionProps) {
  const isFresh = useIsFresh(question);
  return (
    <div
      // A press that fell through the dialog, too, would be one beside it and close it.
      className={joinClasses(
        'contents',
        isFresh && '[&_*:not([role=dialog])]:pointer-events-none!',
      )}
      onClickCapture={isFresh ? ignore : undefined}
      onKeyDownCapture={
        isFresh
          ? (press) => {
              const isTyped =
                press.target instanceof Element && press.target.matches('input, textarea');
              if (!isTyped && (press.key === 'Enter' || press.key === ' ')) ignore(press);
            }
          : undefined
      }
    >
      {children}
    </div>
  );
}
