// What the palettes read from the text before the caret, and what they write into it.

interface PaletteQuery {
  /** What was typed after the "/" or "@". */
  query: string;
  /** Where the "/" or "@" stands. */
  start: number;
}

export interface EditedDraft {
  draft: string;
  caret: number;
}

/** A mention that was put in by the palette, up to the blank behind it. */
export interface InsertedMention {
  start: number;
  end: number;
  value: string;
}

/** "/" after a blank or at the start, with the beginning of one word behind it. */
export function slashQueryAt(draft: string, caret: number): PaletteQuery | null {
  const [, query] = /(?<!\S)\/([\w-]*)$/.exec(draft.slice(0, caret)) ?? [];
  return query === undefined ? null : { query, start: caret - query.length - 1 };
}

/** A name can have several words, so that only a line's or a clause's end closes the query. */
export function mentionQueryAt(draft: string, caret: number): PaletteQuery | null {
  const [, query] = /(?<!\S)@([^@\r\n.,;:!?()[\]{}]*)$/.exec(draft.slice(0, caret)) ?? [];
  return query === undefined ? null : { query, start: caret - query.length - 1 };
}

function replaceBeforeCaret(
  draft: string,
  caret: number,
  start: number,
  text: string,
): EditedDraft {
  return { draft: draft.slice(0, start) + text + draft.slice(caret), caret: start + text.length };
}

export const insertToolAlias = (draft: string, caret: number, alias: string): EditedDraft =>
  replaceBeforeCaret(draft, caret, slashQueryAt(draft, caret)?.start ?? caret, `/${alias} `);

export const removeSlashQuery = (draft: string, caret: number): EditedDraft =>
  replaceBeforeCaret(draft, caret, slashQueryAt(draft, caret)?.start ?? caret, '');

export const insertMention = (draft: string, caret: number, name: string): EditedDraft =>
  replaceBeforeCaret(
    draft,
    caret,
    mentionQueryAt(draft, caret)?.start ?? caret,
    `@${name.trim()} `,
  );

export const isStillThere = (draft: string, { start, value }: InsertedMention) =>
  draft.startsWith(value, start);
