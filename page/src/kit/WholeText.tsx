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
export const WholeText = ({ children, isProse = false, ...rest }: WholeTextProps) => (
  <pre
    dir={isProse ? 'auto' : 'ltr'}
    data-selectable
    {...rest}
    className={joinClasses(
      'tovrane-whole tovrane-whole-text',
      !isProse && 'tovrane-whole-code',
      // Between blank lines, a single digit would leave the edge no room.
      isProse && children.includes('\n') && 'min-w-12',
    )}
  >
    {showHiddenCharacters(children)}
  </pre>
);

/** The same edge around what isn't one text. */
export const Whole = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div {...rest} className={joinClasses('tovrane-whole', className)} />
);
