// A small VNC server for viewers that only watch: it sends what has changed, as pictures.
import {
  ScreenStreamClientMessageSchema,
  type ScreenStreamServerMessage,
} from '@tovrane/shared/screen-stream';
import { createCanvas } from '@napi-rs/canvas';
import type { WebSocket } from 'ws';
import type { Desktop } from './desktop';
import { paintDesktop } from './paintDesktop';

/**
 * About fifteen ticks a second.
 */
const TICK_MS = 66;
const TIGHT_ENCODING = 7;
const TIGHT_JPEG = 0x90;

export interface ScreenSource {
  desktop: Desktop;
  isRunning(): boolean;
  /** Lets the time pass on the computer. */
  live(): void;
}

/**
 * Each viewer has its own canvas, timer and last picture, while the desktop is shared. A tick
 * paints, compares with the picture before, and sends the changed part followed by a mark that the
 * viewer acknowledges.
 */
export function streamScreen(socket: WebSocket, source: ScreenSource, startQuality: number): void {
  const { desktop } = source;
  const canvas = createCanvas(desktop.width, desktop.height);
  const context = canvas.getContext('2d');
  let quality = startQuality;
  let shown: Buffer | undefined;
  let sent = 0;
  let acknowledged = 0;
  let ticks = 0;

  const say = (message: ScreenStreamServerMessage) => socket.send(JSON.stringify(message));

  function tick() {
    if (!source.isRunning()) {
      say({ t: 'error', code: 'SCREEN_NOT_RUNNING', message: 'The computer is not running.' });
      clearInterval(timer);
      socket.close(1000);
      return;
    }
    // This comes before the ticks that are skipped, so the bot's work does not slow down with the
    // viewer.
    source.live();
    ticks += 1;
    // A slow viewer gets fewer pictures, and a small one needs fewer.
    if (sent - acknowledged > 2 || (quality < 5 && ticks % 3 !== 0)) return;
    paintDesktop(canvas, desktop);
    const { data } = context.getImageData(0, 0, desktop.width, desktop.height);
    // `getImageData` gives a copy, so the next painting leaves `shown` alone. The buffer is a view
    // of that copy.
    const pixels = Buffer.from(data.buffer, data.byteOffset, data.byteLength);
    const area = changedArea(shown, pixels, desktop);
    shown = pixels;
    if (!area) return;
    const part = createCanvas(area.width, area.height);
    // Drawing at a negative offset leaves just the changed part on the small canvas.
    part.getContext('2d').drawImage(canvas, -area.x, -area.y);
    // Quality 5 gives JPEG quality 70.
    socket.send(pictureMessage(area, part.toBuffer('image/jpeg', 45 + quality * 5)));
    sent += 1;
    say({ t: 'mark', seq: sent });
  }

  const timer = setInterval(tick, TICK_MS);
  socket.on('close', () => clearInterval(timer));
  socket.on('message', (data) => {
    try {
      const message = ScreenStreamClientMessageSchema.parse(JSON.parse(data.toString()));
      if (message.t === 'ack') acknowledged = message.seq;
      else quality = message.quality;
    } catch (error) {
      console.error('A viewer said what it should have kept to itself.', error);
    }
  });
}

interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The smallest rectangle with everything that differs. */
function changedArea(
  before: Buffer | undefined,
  now: Buffer,
  { width, height }: { width: number; height: number },
): Area | undefined {
  if (!before) return { x: 0, y: 0, width, height };
  const stride = width * 4;
  let left = width;
  let right = -1;
  let top = -1;
  let bottom = -1;
  for (let y = 0; y < height; y += 1) {
    const start = y * stride;
    // Comparing whole rows first spares most of the work when little has changed.
    if (now.compare(before, start, start + stride, start, start + stride) === 0) continue;
    if (top < 0) top = y;
    bottom = y;
    const differs = (x: number) =>
      now.readUInt32LE(start + x * 4) !== before.readUInt32LE(start + x * 4);
    let first = 0;
    // Columns are searched only outside the bounds found so far. If one row differs from 10 to 20
    // and the next from 15 to 40, `left` stays 10 and `right` becomes 40, a width of 31.
    while (first < left && !differs(first)) first += 1;
    left = first;
    let last = width - 1;
    while (last > right && !differs(last)) last -= 1;
    right = last;
  }
  return top < 0
    ? undefined
    : { x: left, y: top, width: right - left + 1, height: bottom - top + 1 };
}

/**
 * The header is an RFB update with one rectangle; bytes left at zero are its message type and
 * padding. The length takes three bytes even for small pictures, which keeps the header at 20: a
 * length of 20000 becomes 160, 156 and 1. It has room for 22 bits, so a picture must stay below 4
 * MiB.
 */
function pictureMessage({ x, y, width, height }: Area, picture: Buffer): Buffer {
  const header = Buffer.alloc(20);
  header.writeUInt16BE(1, 2);
  for (const [index, value] of [x, y, width, height].entries()) {
    header.writeUInt16BE(value, 4 + index * 2);
  }
  header.writeInt32BE(TIGHT_ENCODING, 12);
  header[16] = TIGHT_JPEG;
  // Its length in three parts of seven bits, seven and eight.
  header[17] = (picture.length & 0x7f) | 0x80;
  header[18] = ((picture.length >> 7) & 0x7f) | 0x80;
  header[19] = picture.length >> 14;
  return Buffer.concat([header, picture]);
}
