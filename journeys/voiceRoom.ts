import type { Page } from 'playwright-core';

/** What `page/src/voice/call/joinCallRoom` gives and takes, as far as a voice agent needs it. */
interface Room {
  events: {
    agentState(state: string): void;
    transcript(segment: { id: string; text: string; isAgent: boolean; isFinal: boolean }): void;
    agentEvent(event: object): void;
    left(): void;
  };
  sent: object[];
  isMuted: boolean;
}

declare global {
  // oxlint-disable-next-line no-var
  var voiceRoom: Room | undefined;
}

/** In place of the room that a call over LiveKit joins, since there is no such service here. */
const STAND_IN = `
export async function joinCallRoom({ signal }, events) {
  signal.throwIfAborted();
  const room = { events, sent: [], isMuted: false };
  globalThis.voiceRoom = room;
  return {
    send: (event) => room.sent.push(event),
    setMicMuted: async (isMuted) => { room.isMuted = isMuted; },
    leave: async () => { globalThis.voiceRoom = undefined; events.left(); },
  };
}`;

/** Lets the next calls meet in a room that the test has in its hands. */
export async function openVoiceRoom(page: Page) {
  await page.route(/\/joinCallRoom-[^/]*\.js$/, (route) =>
    route.fulfill({ contentType: 'text/javascript', body: STAND_IN }),
  );
  // Of a page that is open already, Chromium lets nobody answer for its files.
  await page.reload();
  const tell = <Event extends keyof Room['events']>(
    event: Event,
    ...[value]: Parameters<Room['events'][Event]>
  ) =>
    page.evaluate(
      ([event, value]) => (globalThis.voiceRoom!.events[event] as (value: unknown) => void)(value),
      [event, value] as const,
    );
  return {
    tell,
    joined: () => page.waitForFunction(() => globalThis.voiceRoom !== undefined),
    isOpen: () => page.evaluate(() => globalThis.voiceRoom !== undefined),
    isMuted: () => page.evaluate(() => globalThis.voiceRoom!.isMuted),
    /** What the agent was sent since the last look. */
    heard: () => page.evaluate(() => globalThis.voiceRoom!.sent.splice(0)),
  };
}
