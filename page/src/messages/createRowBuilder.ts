import type { Message } from '@ag-ui/core';
import { dequal } from 'dequal/lite';
import { currentLanguage } from '../text/translation';
import { isPeerMessage } from './authorship';
import { dayLabel, startOfDay } from './dayLabel';
import { formatTimeLabel } from './formatTimeLabel';
import {
  groupMessages,
  growingGroup,
  isToolCaller,
  workNoteFlags,
  type MessageGroup,
} from './groupMessages';
import { messageMetadata, runNotes } from './messageMetadata';
import { messageParts, type GroupState } from './messageParts';
import type { ApprovalState } from './toolCallRows';
import type { TranscriptRowModel } from './transcriptRow';

interface BuiltRow {
  id: string;
  group: MessageGroup;
  state: GroupState;
  row: TranscriptRowModel;
}

type RowBuilder = (
  messages: readonly Message[],
  /** The run that is written right now. */
  activeRunId: string | null,
  approvals?: readonly ApprovalState[],
) => readonly TranscriptRowModel[];

/**
 * Turns a thread's messages into rows, again and again while an answer streams in. A row stays the
 * same object until something in it changes, and the list stays the same until a row does.
 */
export function createRowBuilder(botId: string, clock: () => number = Date.now): RowBuilder {
  const keepUnchanged = createMessageKeeper();
  let built: readonly BuiltRow[] = [];
  let rows: readonly TranscriptRowModel[] = [];
  /** What the labels of all rows depend on: "Today" is yesterday after midnight. */
  let language = currentLanguage();
  let today = 0;

  return (messages, activeRunId, approvals = []) => {
    const now = clock();
    const areLabelsCurrent = language === currentLanguage() && today === startOfDay(now);
    language = currentLanguage();
    today = startOfDay(now);

    const groups = groupMessages(keepUnchanged(messages));
    const workNotes = workNoteFlags(groups, activeRunId);
    const growing = growingGroup(groups, activeRunId);
    const findBuilt = finderOf(built);
    built = groups.map((group, index) => {
      const { message } = group;
      const known = findBuilt(message.id, index);
      const state = {
        live: index === growing,
        // What a teammate wrote was meant for this bot, whatever it did meanwhile.
        isWorkNote: workNotes[index] === true && !isPeerMessage(messageMetadata(message), botId),
        approvals: approvalsOf(message, approvals),
      };
      if (known && areLabelsCurrent && isSameGroup(known, group, state)) return known;
      const row = buildRow(botId, group, state, known?.row.createdAt ?? now, now);
      return { id: message.id, group, state, row };
    });

    const nextRows = built.map(({ row }) => row);
    if (!hasSameItems(rows, nextRows)) rows = nextRows;
    return rows;
  };
}

/** Asked for every row with every few words of an answer, so it looks only at what can differ. */
const isSameGroup = (known: BuiltRow, group: MessageGroup, state: GroupState): boolean =>
  known.group.message === group.message &&
  known.state.live === state.live &&
  known.state.isWorkNote === state.isWorkNote &&
  hasSameItems(known.group.reasoning, group.reasoning) &&
  hasSameItems(known.group.results, group.results) &&
  dequal(known.state.approvals, state.approvals);

const hasSameItems = (before: readonly unknown[], after: readonly unknown[]): boolean =>
  before === after ||
  (before.length === after.length && before.every((item, index) => item === after[index]));

/**
 * Messages arrive as new objects whenever another run begins. What has not changed is given back as
 * the object that it was before, so that all that was computed for it still holds.
 */
function createMessageKeeper() {
  let given: readonly Message[] = [];
  let kept: readonly Message[] = [];
  return (messages: readonly Message[]): readonly Message[] => {
    const findKept = finderOf(kept);
    const next = messages.map((message, index) => {
      if (message === given[index]) return kept[index] ?? message;
      const before = findKept(message.id, index);
      return before && dequal(before, message) ? before : message;
    });
    given = messages;
    kept = next;
    return next;
  };
}

/** Finds an item by its id, and at once when it still stands where it stood. */
function finderOf<Item extends { id: string }>(items: readonly Item[]) {
  let byId: ReadonlyMap<string, Item> | undefined;
  return (id: string, index: number): Item | undefined => {
    if (items[index]?.id === id) return items[index];
    byId ??= new Map(items.map((item) => [item.id, item]));
    return byId.get(id);
  };
}

const NO_APPROVALS: readonly ApprovalState[] = [];

function approvalsOf(message: Message, approvals: readonly ApprovalState[]) {
  if (approvals.length === 0 || !isToolCaller(message)) return NO_APPROVALS;
  return approvals
    .filter(({ toolCallId }) => message.toolCalls?.some(({ id }) => id === toolCallId))
    .map(({ toolCallId, answered, editedArgs }) => ({ toolCallId, answered, editedArgs }));
}

function buildRow(
  botId: string,
  group: MessageGroup,
  state: GroupState,
  firstSeen: number,
  now: number,
): TranscriptRowModel {
  const { message } = group;
  const { author, fromBotId, stopReason, taskId, chainId, startsTopic, attachments } =
    messageMetadata(message);
  const createdAt = readTime(runNotes(message).createdAt) ?? firstSeen;
  const isBot = author === 'BOT' || author === 'TOOL';
  return {
    id: message.id,
    author: isBot ? 'BOT' : author,
    parts: messageParts(group, state),
    timeLabel: formatTimeLabel(createdAt),
    dateLabel: dayLabel(createdAt, now),
    createdAt,
    stopReason,
    ...(state.live && { live: true }),
    ...(attachments.length > 0 && { attachments }),
    ...(taskId !== null && { taskId }),
    ...(chainId !== null && { chainId }),
    ...(startsTopic && { startsTopic }),
    ...(isBot && fromBotId !== null && fromBotId !== botId && { fromBotId }),
  };
}

function readTime(time: number | string | undefined): number | null {
  const read = time === undefined ? Number.NaN : new Date(time).getTime();
  return Number.isNaN(read) ? null : read;
}
