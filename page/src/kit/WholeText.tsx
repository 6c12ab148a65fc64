import type { ComponentProps } from 'react';
import { showHiddenCharacters } from '../text/showHiddenCharacters';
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
    className={isProse ? 'tovrane-whole-text' : 'tovrane-whole-text tovrane-whole-code'}
  >
    {showHiddenCharacters(children)}
  </pre>
);
