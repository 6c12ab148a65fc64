import type { ComponentProps } from 'react';
import { showHiddenCharacters } from '../text/showHiddenCharacters';
import { joinClasses } from './classNames';
import './wholeText.css';

interface WholeTextProps extends Omit<ComponentProps<'pre'>, 'className' | 'children'> {
  children: string;
  /** Written for people, not for a program: it reads in its own direction, without a box. */
  isProse?: boolean;
}

/**
 * Whatever somebody answers for, a command as well as a name or an amount: all of it, nothing
 * unseen in it, and an edge that tells while there is more below.
 */
export function WholeText({
  children,
  isProse = false,
  dir = isProse ? 'auto' : 'ltr',
  ...rest
}: WholeTextProps) {
  const text = showHiddenCharacters(children);
  return (
    <pre
      dir={isProse ? undefined : dir}
      data-selectable
      {...rest}
      className={joinClasses('tovrane-whole tovrane-whole-text', !isProse && 'tovrane-whole-code')}
    >
      {isProse ? (
        // As wide as its text: a name in Latin letters stays beside its label where people read from
        // the right. What scrolls around it is as wide as its place.
        <span dir={dir} className="block w-fit">
          {text}
        </span>
      ) : (
        text
      )}
    </pre>
  );
}

/** The same edge around what isn't one text. */
export const Whole = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div {...rest} className={joinClasses('tovrane-whole', className)} />
);
