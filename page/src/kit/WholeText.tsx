import type { ComponentProps } from 'react';
import { showHiddenCharacters } from '../text/showHiddenCharacters';
import './wholeText.css';

interface WholeTextProps extends Omit<ComponentProps<'pre'>, 'className' | 'children'> {
  children: string;
}

/** A command, a script, a prompt that somebody answers for: all of it, with nothing out of sight. */
export const WholeText = ({ children, ...rest }: WholeTextProps) => (
  <pre dir="ltr" data-selectable {...rest} className="tovrane-whole-text">
    {showHiddenCharacters(children)}
  </pre>
);
