import type { EditedDraft } from './palette/paletteText';

/** Puts what was said where the caret is, parted by blanks from the words around it. */
export function insertDictation({ draft, caret }: EditedDraft, said: string): EditedDraft {
  const before = draft.slice(0, caret);
  const after = draft.slice(caret);
  const spoken = (/\S$/.test(before) ? ' ' : '') + said;
  return {
    draft: before + spoken + (/^\S/.test(after) ? ' ' : '') + after,
    caret: before.length + spoken.length,
  };
}
