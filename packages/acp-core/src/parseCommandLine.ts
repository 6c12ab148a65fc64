/**
 * Splits a command line into its words as a shell would, with quotes and escapes
 * and nothing else: no variable, wildcard or redirection means anything here.
 */
export function parseCommandLine(line: string): string[] {
  const words: string[] = [];
  /** Undefined between words: a pair of quotes makes an empty one. */
  let word: string | undefined;
  let quote: string | undefined;
  let escaping = false;
  for (const character of line) {
    if (escaping) {
      word = (word ?? '') + character;
      escaping = false;
    } else if (character === '\\' && quote !== "'") {
      word ??= '';
      escaping = true;
    } else if (character === quote) {
      quote = undefined;
    } else if (!quote && (character === "'" || character === '"')) {
      word ??= '';
      quote = character;
    } else if (!quote && /\s/.test(character)) {
      if (word !== undefined) words.push(word);
      word = undefined;
    } else {
      word = (word ?? '') + character;
    }
  }
  if (escaping || quote) {
    throw new Error('Invalid custom harness command: unterminated quote or escape.');
  }
  if (word !== undefined) words.push(word);
  if (!words[0]?.trim()) throw new Error('Custom harness command must include a binary name.');
  return words;
}
