// Which palette is open. It follows the text before the caret, edit by edit.
import {
  isStillThere,
  mentionQueryAt,
  slashQueryAt,
  type EditedDraft,
  type InsertedMention,
} from './paletteText';

interface PaletteState {
  kind: 'tool' | 'bot';
  query: string;
  start: number;
  /** The highlighted row. */
  selected: number;
}

export interface Palettes {
  open: PaletteState | null;
  /** The last mention that was picked: what is typed behind it asks for nobody. */
  mentionInsertion: InsertedMention | null;
  /** Where the caret was last: a palette that was closed stays so until it moves. */
  followed?: EditedDraft;
}

export const NO_PALETTE: Palettes = { open: null, mentionInsertion: null };

/** The open palette keeps its selection until the query changes. */
export function followDraft(
  palettes: Palettes,
  edited: EditedDraft,
  offers: Record<PaletteState['kind'], boolean>,
): Palettes {
  const { draft, caret } = edited;
  const { followed } = palettes;
  if (followed?.draft === draft && followed.caret === caret) return palettes;
  const slash = slashQueryAt(draft, caret);
  const asked = slash ?? mentionQueryAt(draft, caret);
  const mentionInsertion =
    palettes.mentionInsertion && isStillThere(draft, palettes.mentionInsertion)
      ? palettes.mentionInsertion
      : null;
  const isAnswered = !slash && isInsertedMentionAtCaret(caret, asked, mentionInsertion);
  const kind = slash ? 'tool' : 'bot';
  if (!asked || isAnswered || !offers[kind])
    return { open: null, mentionInsertion, followed: edited };

  const { open } = palettes;
  const isSame = open?.kind === kind && open.query === asked.query && open.start === asked.start;
  return {
    open: isSame ? open : { kind, ...asked, selected: 0 },
    mentionInsertion,
    followed: edited,
  };
}

/** What is typed behind a mention that was picked asks for nobody. */
const isInsertedMentionAtCaret = (
  caret: number,
  asked: { start: number } | null,
  inserted: InsertedMention | null,
) => inserted !== null && asked?.start === inserted.start && caret >= inserted.end;

type PaletteKey = { select: number } | 'pick' | 'close';

/** What a key does to the open palette; null leaves it to the field. */
export function paletteKey(key: string, selected: number, rowCount: number): PaletteKey | null {
  if (key === 'Escape') return 'close';
  if (rowCount === 0) return null;
  if (key === 'ArrowDown') return { select: (selected + 1) % rowCount };
  if (key === 'ArrowUp') return { select: (selected - 1 + rowCount) % rowCount };
  return key === 'Enter' || key === 'Tab' ? 'pick' : null;
}
