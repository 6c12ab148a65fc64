/** Whether each word of a search stands somewhere in the texts, if only as part of another. */
export function matchesAllWords(
  query: string,
  fields: readonly (string | null | undefined)[],
): boolean {
  const words = query.toLowerCase().split(/\s+/).filter(Boolean);
  const text = fields
    .filter((field) => typeof field === 'string')
    .join('\n')
    .toLowerCase();
  return words.every((word) => text.includes(word));
}
