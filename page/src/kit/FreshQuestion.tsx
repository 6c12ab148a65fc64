import { useEffect, useState, type ReactNode, type SyntheticEvent } from 'react';
import { joinClasses } from './classNames';

/** A press as early as this was meant for what stood there before. */
export const FRESH_MS = 500;

type Question = string | number | boolean | null;

/** Whether the question has only just appeared. Each is known by a value of its own, none is null. */
export function useIsFresh(question: Question, isOld = false): boolean {
  const [shown, setShown] = useState({ question, isOld });
  if (shown.question !== question) setShown({ question, isOld: false });
  useEffect(() => {
    const timer = setTimeout(() => setShown({ question, isOld: true }), FRESH_MS);
    return () => clearTimeout(timer);
  }, [question]);
  return question !== null && !(shown.question === question && shown.isOld);
}

function ignore(event: SyntheticEvent) {
  event.preventDefault();
  event.stopPropagation();
}

interface FreshQuestionProps {
  /** Left out where it is drawn anew for each question. While it is null, every press counts. */
  question?: Question;
  /** What stands there at first took nobody's place: it can be pressed at once. */
  isOldAtFirst?: boolean;
  children: ReactNode;
}

/**
 * Around the buttons that answer: for the first half second no press reaches them. Also around a
 * list, known by its length, whose next line moves under the pointer when one is deleted. Not around
 * what people press as soon as it appears, such as "Send": their press would come to nothing.
 */
export function FreshQuestion({ question = true, isOldAtFirst, children }: FreshQuestionProps) {
  const isFresh = useIsFresh(question, isOldAtFirst);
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
