import type { ToolCallUpdate } from '@agentclientprotocol/sdk';

/** What an agent has said of a call so far. */
export type CallDetails = Pick<
  ToolCallUpdate,
  'toolCallId' | 'title' | 'name' | 'kind' | 'rawInput' | 'locations' | 'content'
>;

/** Agents say only once what a call does, and later only what has changed, or nothing but its id. */
export const withUpdate = (known: CallDetails | undefined, update: CallDetails): CallDetails => ({
  toolCallId: update.toolCallId,
  title: update.title?.trim() ? update.title : known?.title,
  name: update.name ?? known?.name,
  kind: update.kind ?? known?.kind,
  rawInput: update.rawInput ?? known?.rawInput,
  locations: update.locations ?? known?.locations,
  content: update.content ?? known?.content,
});

/** A question repeats only a part of it, and what it leaves out is asked for all the same. */
export const withQuestion = (known: CallDetails | undefined, asked: CallDetails): CallDetails => ({
  ...withUpdate(known, asked),
  rawInput: { ...inputOf(known), ...inputOf(asked) },
  locations: asked.locations?.length ? asked.locations : known?.locations,
  content: asked.content?.length ? asked.content : known?.content,
});

export function inputOf(call: CallDetails | undefined): Record<string, unknown> {
  const input = call?.rawInput ?? {};
  return typeof input === 'object' && !Array.isArray(input) ? { ...input } : { input };
}
