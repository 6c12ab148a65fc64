import { showHiddenCharacters } from '../text/showHiddenCharacters';

/** What doesn't fit is told by its tooltip. */
export const CodeLine = ({ text }: { text: string }) => (
  <code dir="ltr" title={text} className="block truncate font-mono rtl:text-right">
    {showHiddenCharacters(text)}
  </code>
);
