// Fish Audio's voice agent: what it and the application tell each other in their room.
import { z } from '@tovrane/shared/zod';
import type { FishAgentMode, FishAgentOptions, FishAgentSession } from './createFishLineConnector';
import type { JoinCallRoom } from './joinCallRoom';

/**
 * An event of another type fails the parse and is ignored. Missing or malformed `params` become
 * `{}` and a missing `expectsResponse` becomes false, so such a tool call still runs.
 */
const AgentEventSchema = z.discriminatedUnion('type', [
  z.object({
    type: z.literal('client_tool.call'),
    callId: z.string(),
    toolName: z.string(),
    params: z.record(z.string(), z.unknown()).catch({}),
    /** The agent says nothing until it has the result. */
    expectsResponse: z.boolean().catch(false),
  }),
  z.object({ type: z.literal('error') }),
  z.object({ type: z.literal('session.ended') }),
]);

export async function startFishAgent(
  joinRoom: JoinCallRoom,
  { sessionToken, inputDeviceId, signal, clientTools, ...options }: FishAgentOptions,
): Promise<FishAgentSession> {
  // The last mode that was told, so that a repeated state tells nothing.
  let mode: FishAgentMode | null = null;
  /** Somebody has said goodbye: the line no longer breaks off, it ends. */
  let isEnding = false;

  // Kept as a promise because events may come before the room is there; `callTool` and `leave`
  // wait for it.
  const joined = joinRoom(
    {
      address: sessionToken.livekit_url,
      token: sessionToken.token,
      ...(inputDeviceId !== undefined && { inputDeviceId }),
      signal,
    },
    {
      agentState(state) {
        if (state === 'initializing') return;
        // Every other state counts as listening: `speaking`, `idle`, `listening` tells `speaking`
        // and then `listening` once.
        const next = state === 'speaking' || state === 'thinking' ? state : 'listening';
        if (next === mode) return;
        mode = next;
        options.onModeChange(next);
      },
      transcript({ id, text, isAgent, isFinal }) {
        if (isAgent) options.onAgentResponse(text);
        else options.onUserTranscript({ segmentId: id, isFinal });
      },
      agentEvent(sent) {
        const event = AgentEventSchema.safeParse(sent).data;
        if (event?.type === 'error') options.onError();
        if (event?.type === 'session.ended') void leave();
        if (event?.type === 'client_tool.call') void callTool(event);
      },
      left() {
        if (!isEnding) options.onError();
        options.onDisconnect();
      },
    },
  );

  async function callTool({
    callId,
    toolName,
    params,
    expectsResponse,
  }: Extract<z.infer<typeof AgentEventSchema>, { type: 'client_tool.call' }>) {
    // Only the tools' own names count, or an inherited one such as `constructor` would pass for a
    // tool.
    const tool = Object.hasOwn(clientTools, toolName) ? clientTools[toolName] : undefined;
    const answer = tool
      ? { result: tool(params) }
      : { result: `There is no tool "${toolName}".`, isError: true };
    // The tool has run by now; only its answer waits for the room.
    if (expectsResponse) (await joined).send({ type: 'client_tool.result', callId, ...answer });
  }

  async function leave() {
    // Set before leaving, because `left` reads it: otherwise a wanted end would be told as an
    // error.
    isEnding = true;
    await (await joined).leave();
  }

  // If joining fails, this throws and `onConnect` is never called.
  const room = await joined;
  options.onConnect(sessionToken.session_id);
  return {
    // A getter, so that the session shows the mode of the moment and not the one at its start.
    get mode() {
      return mode;
    },
    sendUserMessage: (text, { audio }) =>
      room.send({ type: 'user.message', text, ...(!audio && { audio }) }),
    sendUserActivity: () => room.send({ type: 'user.activity' }),
    setMicMuted: room.setMicMuted,
    async end() {
      // Goes out first, while there still is a room to carry it.
      room.send({ type: 'user.hangup' });
      await leave();
    },
  };
}
