// Which rows and parts a conversation shows, and which it draws together. The thread's own rows
// stay as they are: hiding the bots' work loses nothing.
import { oncePerObject } from './oncePerObject';
import { partText } from './partText';
import { stopReasonText } from './stopReasonText';
import type {
  DeliveryReceipt,
  ToolCallRow,
  TranscriptPart,
  TranscriptRowModel,
} from './transcriptRow';

/** What a conversation draws of its rows. */
export function visibleRows(
  rows: readonly TranscriptRowModel[],
  {
    showWork,
    isPartAlwaysShown,
    soughtId,
  }: {
    showWork: boolean;
    isPartAlwaysShown: IsPartAlwaysShown;
    /** A row that somebody looked for is shown in any case, and stays by itself. */
    soughtId: string | null;
  },
): TranscriptRowModel[] {
  const shown = foldDeliveryReceipts(
    rows.filter((row) => row.id === soughtId || isRowVisible(row, showWork, isPartAlwaysShown)),
    soughtId,
  );
  return showWork ? foldToolOnlyRows(shown, soughtId, isPartAlwaysShown) : shown;
}

/** Whether a part stays while the bots' work is hidden, like a table that a bot presents. */
type IsPartAlwaysShown = (part: TranscriptPart) => boolean;

export interface PartEntry {
  /** A bubble holds what somebody says; everything else stands beside the bubbles. */
  kind: 'bubble' | 'aside';
  key: string;
  part: TranscriptPart;
}

/** The parts that there is something to draw of. */
export const splitBubbleParts = oncePerObject((parts: readonly TranscriptPart[]) =>
  parts.flatMap((part, index): PartEntry[] => {
    const key = `p${index}`;
    if (part.type !== 'text') return [{ kind: 'aside', key, part }];
    return partText(part).trim() ? [{ kind: 'bubble', key, part }] : [];
  }),
);

const BOT_WORK_PART_TYPES: ReadonlySet<TranscriptPart['type']> = new Set([
  'reasoning-block',
  'work-note',
  'tool-activity',
  'tool-result',
  'tool-error',
  'tool-output-denied',
]);

export const isPartVisible = (
  { part }: PartEntry,
  showWork: boolean,
  isPartAlwaysShown: IsPartAlwaysShown,
): boolean => showWork || !BOT_WORK_PART_TYPES.has(part.type) || isPartAlwaysShown(part);

const isRowVisible = (
  row: TranscriptRowModel,
  showWork: boolean,
  isPartAlwaysShown: IsPartAlwaysShown,
): boolean =>
  carriesMore(row) ||
  splitBubbleParts(row.parts).some((entry) => isPartVisible(entry, showWork, isPartAlwaysShown));

/** Whether a row would have to be shown even without its parts. */
const carriesMore = ({
  author,
  startsTopic,
  taskId,
  attachments,
  stopReason,
}: TranscriptRowModel) =>
  startsTopic === true ||
  (author === 'USER' && taskId !== undefined) ||
  attachments !== undefined ||
  stopReasonText(stopReason) !== null;

const DELIVERY_NOTICE_PATTERN = /^Your message to (.+?) was delivered to their conversation\.$/s;

/** What a notice of a delivery tells; null for any other row. */
function deliveryReceipt(row: TranscriptRowModel): DeliveryReceipt | null {
  if (row.author !== 'SYSTEM' || row.startsTopic) return null;
  const notice = row.parts.map(partText).join(' ').trim();
  const recipient = DELIVERY_NOTICE_PATTERN.exec(notice)?.[1]?.trim();
  return recipient ? { id: row.id, recipient, timeLabel: row.timeLabel } : null;
}

/** Draws notices of deliveries that follow each other on one day as one row. */
const foldDeliveryReceipts = (
  rows: readonly TranscriptRowModel[],
  soughtId: string | null,
): TranscriptRowModel[] =>
  foldRuns(rows, {
    read: (row) => (row.id === soughtId ? null : deliveryReceipt(row)),
    belongsTo: (row, first) => row.dateLabel === first.dateLabel,
    join: (receipts) => ({ type: 'delivery-receipts', receipts }),
  });

/** The calls of a row that holds nothing else worth a row of its own; null for any other row. */
function toolOnlyCalls(
  row: TranscriptRowModel,
  isPartAlwaysShown: IsPartAlwaysShown,
): readonly ToolCallRow[] | null {
  if (row.author !== 'BOT' || row.live || row.taskId !== undefined || carriesMore(row)) return null;
  const calls: ToolCallRow[] = [];
  for (const { part } of splitBubbleParts(row.parts)) {
    if (part.type !== 'tool-activity' || isPartAlwaysShown(part)) return null;
    calls.push(...part.calls);
  }
  return calls.length > 0 ? calls : null;
}

/** Draws what one bot did on one day, without a word in between, as one row. */
const foldToolOnlyRows = (
  rows: readonly TranscriptRowModel[],
  soughtId: string | null,
  isPartAlwaysShown: IsPartAlwaysShown,
): TranscriptRowModel[] =>
  foldRuns(rows, {
    read: (row) => (row.id === soughtId ? null : toolOnlyCalls(row, isPartAlwaysShown)),
    belongsTo: (row, first) =>
      row.fromBotId === first.fromBotId && row.dateLabel === first.dateLabel,
    join: (calls) => ({ type: 'tool-activity', calls: calls.flat() }),
  });

type Run = [first: TranscriptRowModel, ...others: TranscriptRowModel[]];

/** Puts neighbouring rows of one kind into the place of the first of them. */
function foldRuns<Found>(
  rows: readonly TranscriptRowModel[],
  kind: {
    read: (row: TranscriptRowModel) => Found | null;
    belongsTo: (row: TranscriptRowModel, first: TranscriptRowModel) => boolean;
    join: (found: Found[]) => TranscriptPart;
  },
): TranscriptRowModel[] {
  const runs: { rows: Run; found: Found[] }[] = [];
  for (const row of rows) {
    const found = kind.read(row);
    const last = runs.at(-1);
    if (found === null) runs.push({ rows: [row], found: [] });
    else if (last && last.found.length > 0 && kind.belongsTo(row, last.rows[0])) {
      last.rows.push(row);
      last.found.push(found);
    } else runs.push({ rows: [row], found: [found] });
  }
  return runs.map((run) =>
    run.found.length === 0 ? run.rows[0] : joinRun(run.rows, () => kind.join(run.found)),
  );
}

// A joined row stays the same object while its rows do, so that it isn't drawn again for nothing.
const joinedRuns = new WeakMap<TranscriptRowModel, { rows: Run; joined: TranscriptRowModel }>();

function joinRun(rows: Run, join: () => TranscriptPart): TranscriptRowModel {
  const [first] = rows;
  const known = joinedRuns.get(first);
  if (known?.rows.length === rows.length && known.rows.every((row, index) => row === rows[index])) {
    return known.joined;
  }
  const joined = { ...first, parts: [join()] };
  joinedRuns.set(first, { rows, joined });
  return joined;
}
