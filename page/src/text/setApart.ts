// In a line that runs from right to left, the order of a name or an address must
// neither change nor change that of the words beside it: each stands in marks of its own.
const ITS_OWN_DIRECTION = '\u2068';
const LEFT_TO_RIGHT = '\u2066';
const END = '\u2069';

/** Addresses, commands, shortcuts, “@{bot}”, “{step}/{max}”: signs beside Latin letters or placeholders. */
const TECHNICAL = /(?<![<\w}])(?:--|[\w{@#/~:+⌘])[\w{}@#/~:+.⌘-]*[\w}/]/g;
const PLAIN = /^(?:\w+|(?:\{\w+\})+)$/;

export const setValueApart = (value: string): string => ITS_OWN_DIRECTION + value + END;

export const setTechnicalApart = (text: string): string =>
  text.replaceAll(TECHNICAL, (piece) => (PLAIN.test(piece) ? piece : LEFT_TO_RIGHT + piece + END));
