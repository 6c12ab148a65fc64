// The bots' computers as people see and use them.
import { randomBytes } from 'node:crypto';
import {
  SCREEN_QUALITY_QUERY_KEY,
  SCREEN_STREAM_PATH,
  SCREEN_TICKET_QUERY_KEY,
} from '@tovrane/shared/screen-stream';
import type { ScreenControlStatePayload } from '@tovrane/shared/seat-control';
import type { Area, Services } from '../areas/area';
import { serve } from '../http/endpoint';
import { conflict, Refusal } from '../http/refusal';
import type { Page } from '../socket/appSocket';
import type { SocketRoute } from '../socket/upgrades';
import { createDesktop, type Desktop } from './desktop';
import { createRecordings } from './recordings';
import { createSeats, type Seat } from './seats';
import type { ScreenSource } from './streamScreen';

/**
 * How long a granted ticket can wait for its connection.
 */
const TICKET_MS = 30_000;
/**
 * Stands in for a visitor, so a page with another visitor sees the holder as `other`.
 */
const SOMEBODY_ELSE = 'somebody else';
const RFB_KEY_EVENT = 4;

export interface ScreenSwitches {
  /** Somebody else sits down at a bot's computer, whoever sat there before. */
  takeSeat(botId: string): void;
  /** What is pressed on a bot's computer. */
  held(botId: string): { keys: number[]; buttons: number };
  /** What stands in the notes there: the bot's words and then what people type. */
  notes(botId: string): string;
}

/**
 * Desktops, seats, tickets and recordings are tied together here by the bot's id. Viewers come in
 * through the socket with a ticket, while input comes from pages through `hands` and counts only
 * from whoever has the seat.
 */
export function createScreens(services: Services) {
  const { state } = services;
  const pages = new Set<Page>();
  const tickets = new Map<string, { botId: string; until: number }>();
  const desktops = new Map<string, Desktop>();
  const recordings = createRecordings(services);

  const computerOf = (botId: string) => state.computers.find(state.bots.find(botId)?.sandboxId);

  // The desktop is made on first use and then kept, so viewers, input and switches all work on the
  // same one. Its size is settled at that moment, 1280 by 800 if the computer names none.
  function desktopOf(botId: string): Desktop {
    const known = desktops.get(botId);
    if (known) return known;
    const { widthPx = 1280, heightPx = 800 } = computerOf(botId) ?? {};
    const desktop = createDesktop(widthPx, heightPx);
    desktops.set(botId, desktop);
    return desktop;
  }

  const seats = createSeats((botId, seat) => {
    // Whoever sat there can no longer let go of anything.
    desktopOf(botId).letGo();
    for (const page of pages) tellSeat(page, botId, seat);
  });

  function sourceOf(botId: string): ScreenSource {
    return {
      desktop: desktopOf(botId),
      isRunning: () => computerOf(botId)?.state === 'RUNNING',
      live() {
        // The bot goes on working while the seat drains and pauses only once a person has control.
        if (seats.of(botId).mode !== 'human') desktopOf(botId).work(Date.now());
      },
    };
  }

  const route: SocketRoute = {
    path: SCREEN_STREAM_PATH,
    // `undefined` lets the connection through. A ticket that is unknown or has run out gets a 401.
    refusal(url) {
      const ticket = tickets.get(url.searchParams.get(SCREEN_TICKET_QUERY_KEY) ?? '');
      return ticket && ticket.until > Date.now() ? undefined : 401;
    },
    // This relies on `refusal` having accepted the same address, so the ticket is taken to exist.
    // Deleting it makes it good for one connection.
    connect(socket, url) {
      const ticket = url.searchParams.get(SCREEN_TICKET_QUERY_KEY)!;
      const { botId } = tickets.get(ticket)!;
      tickets.delete(ticket);
      const quality = Number(url.searchParams.get(SCREEN_QUALITY_QUERY_KEY));
      // Painting takes a library of its own, which only those wait for who watch.
      void import('./streamScreen').then(({ streamScreen }) => {
        // The viewer may have left while the module was loading.
        if (socket.readyState === socket.OPEN) streamScreen(socket, sourceOf(botId), quality);
      });
    },
  };

  /** The bot's id after its length, the period of control, and a message of the viewer. */
  function hands(message: Uint8Array, { visitor }: Page) {
    // The message can be a part of a larger buffer, so its offset has to be passed on.
    const view = new DataView(message.buffer, message.byteOffset, message.length);
    // With a bot id of 3 bytes, `end` is 4, the epoch fills bytes 4 to 11 and the viewer's message
    // starts at 12.
    const end = 1 + view.getUint8(0);
    const botId = new TextDecoder().decode(message.subarray(1, end));
    const seat = seats.of(botId);
    const isInControl = seat.mode === 'human' && seat.visitor === visitor;
    // Input from an earlier turn carries an old epoch and is dropped without an answer, as is
    // input while the seat is still draining.
    if (!isInControl || Number(view.getBigUint64(end)) !== seat.epoch) return;
    const desktop = desktopOf(botId);
    const input = end + 8;
    // In a key event this byte says whether the key is down; in a pointer event it is the mask of
    // pressed buttons.
    const second = view.getUint8(input + 1);
    if (view.getUint8(input) === RFB_KEY_EVENT) {
      desktop.type(second !== 0, view.getUint32(input + 4));
      if (second !== 0) recordings.capture(botId, 'key');
    } else {
      // This must be read before `point` changes the buttons. Only going from no button to some
      // counts as a press: a mask from 0 to 1 does, from 1 to 3 or back to 0 does not.
      const isPress = second !== 0 && desktop.held().buttons === 0;
      desktop.point(second, view.getUint16(input + 2), view.getUint16(input + 4));
      if (isPress) recordings.capture(botId, 'pointer');
    }
  }

  const area: Area = {
    endpoints: [
      ...recordings.endpoints,
      serve('POST /bots/:id/screen/grant', ({ parameters: { id } }) => {
        state.bots.get(id);
        if (computerOf(id)?.state !== 'RUNNING') throw conflict('The computer is not running.');
        const ticket = randomBytes(24).toString('base64url');
        const until = Date.now() + TICKET_MS;
        tickets.set(ticket, { botId: id, until });
        const expiresAt = new Date(until).toISOString();
        return { endpoint: { kind: 'orchestrator' as const }, ticket, expiresAt };
      }),
    ],
    frames: {
      'screen.control'(payload, page) {
        // A refusal is an answer for the page that asked, so it is told there. Other errors are
        // passed on.
        try {
          seats.ask(payload, page.visitor);
        } catch (error) {
          if (!(error instanceof Refusal)) throw error;
          const { code, message } = error.body;
          page.tell('error', { code, message }, payload.botId);
        }
      },
    },
    pages: {
      joined(page) {
        pages.add(page);
        // A new page has missed the earlier changes, so it is told how each known seat stands.
        for (const [botId, seat] of seats.all) tellSeat(page, botId, seat);
      },
      left: (page) => void pages.delete(page),
      hands,
    },
    sockets: [route],
  };

  const switches: ScreenSwitches = {
    // Going straight to `enter` passes over the checks in `ask` and the wait for the bot's step.
    takeSeat: (botId) => seats.enter(botId, 'human', SOMEBODY_ELSE),
    held: (botId) => desktopOf(botId).held(),
    notes: (botId) => desktopOf(botId).notes(),
  };
  return { area, switches };
}

const tellSeat = (page: Page, botId: string, seat: Seat) =>
  page.tell('screen.control.state', seatStateFor(page.visitor, botId, seat));

/**
 * The answer depends on who is looking: the holder is given as `self` or `other`, not by the
 * visitor's id. `until` is the end of the step while draining and the end of the lease after that.
 */
function seatStateFor(visitor: string, botId: string, seat: Seat): ScreenControlStatePayload {
  const { mode, epoch, until } = seat;
  const common = { botId, epoch, observationRequired: false };
  if (mode === 'agent') return { ...common, mode, holder: null };
  const holder = seat.visitor === visitor ? 'self' : 'other';
  return mode === 'draining'
    ? { ...common, mode, holder, drainDeadline: until }
    : { ...common, mode, holder, leaseExpiresAt: until };
}
