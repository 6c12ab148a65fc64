/*
 * Paints a desktop onto a canvas from back to front: the wallpaper, the top bar, the windows in
 * the order of their list, and the pointer last. What is slow to draw goes through one cache of
 * finished layers, keyed by name and size, while text, rows, caret and pointer are painted afresh
 * on each call. A window's content is drawn in the window's own coordinates, with its top left
 * corner at 0, 0. The font is registered while the module loads, so it is there before the first
 * text is measured or written.
 */
import { createRequire } from 'node:module';
import { type Canvas, createCanvas, GlobalFonts, type SKRSContext2D } from '@napi-rs/canvas';
import {
  type Desktop,
  type DesktopWindow,
  FIRST_ROW_TOP,
  ROW_HEIGHT,
  SIGHTINGS,
  TITLE_BAR_HEIGHT,
} from './desktop';

const INK = '#1d1b2e';
const MUTED = '#7d7a92';
const ACCENT = '#6d5ae6';
/** How far a window's shadow reaches. */
const SHADOW = 60;
const TITLES = { sightings: 'Fieldnote — Sightings', notes: 'Notes' };

/**
 * An ES module has no `require`, so one is made here. Its `resolve` finds the font wherever the
 * package is installed.
 */
const interFile = createRequire(import.meta.url).resolve(
  '@fontsource-variable/inter/files/inter-latin-wght-normal.woff2',
);
GlobalFonts.registerFromPath(interFile, 'Inter');

/** Draws the computer's desktop as it is now. */
export function paintDesktop(canvas: Canvas, desktop: Desktop): void {
  const context = canvas.getContext('2d');
  const { width, height } = desktop;
  context.drawImage(drawOnce('wallpaper', width, height, paintWallpaper), 0, 0);
  paintBar(context, desktop);
  // Later windows cover earlier ones, so the order of the list is the stacking order.
  for (const window of desktop.windows) {
    // Saving and restoring keeps one window's shift from adding to the next one's.
    context.save();
    context.translate(window.x, window.y);
    // The layer is larger than the window by the shadow's reach on both sides, so the shadow is
    // not cut off: a window 400 wide gets a layer 520 wide. Position is not part of the key, so a
    // moved window reuses its layer and a resized one gets a new one.
    const frame = drawOnce(
      window.id,
      window.width + 2 * SHADOW,
      window.height + 2 * SHADOW,
      (layer) => {
        layer.translate(SHADOW, SHADOW);
        paintFrame(layer, window);
      },
    );
    // The layer starts 60 pixels up and to the left, which puts the frame's corner back at 0, 0.
    context.drawImage(frame, -SHADOW, -SHADOW);
    if (window.id === 'sightings') paintSightings(context, window, desktop.checked);
    else paintNotes(context, window, desktop.notes());
    context.restore();
  }
  paintPointer(context, desktop);
}

/** What never changes and takes long to draw: the hills, and the shadows of the windows. */
const drawn = new Map<string, Canvas>();

/**
 * `draw` runs only the first time a name and size are asked for. It must therefore depend on
 * nothing else that can change, or the old picture would stay.
 */
function drawOnce(
  name: string,
  width: number,
  height: number,
  draw: (context: SKRSContext2D) => void,
): Canvas {
  const key = `${name} ${width} ${height}`;
  let canvas = drawn.get(key);
  if (!canvas) {
    canvas = createCanvas(width, height);
    draw(canvas.getContext('2d'));
    drawn.set(key, canvas);
  }
  return canvas;
}

function paintWallpaper(context: SKRSContext2D) {
  const { width, height } = context.canvas;
  const sky = context.createLinearGradient(0, 0, 0, height);
  sky.addColorStop(0, '#2b2657');
  sky.addColorStop(0.55, '#8a6bb8');
  sky.addColorStop(0.8, '#f0b49a');
  context.fillStyle = sky;
  context.fillRect(0, 0, width, height);
  // The hills go from far to near, so the lower, darker ones cover those behind. With a height of
  // 800 the first has its middle at 560 and swings between 514 and 606. Adding `top * 20` shifts
  // the waves against each other, so their crests do not line up.
  for (const [top, swing, colour] of [
    [0.7, 46, '#5d4a8c'],
    [0.8, 30, '#3f3568'],
    [0.9, 18, '#262145'],
  ] as const) {
    context.fillStyle = colour;
    context.beginPath();
    context.moveTo(0, height);
    for (let x = 0; x <= width; x += 8) {
      context.lineTo(x, height * top + Math.sin(x / (swing * 4) + top * 20) * swing);
    }
    // The path began at the bottom left corner, so `fill` closes it along the lower edge.
    context.lineTo(width, height);
    context.fill();
  }
}

/**
 * `y` is the baseline of the text, and `x` is its left edge, right edge or middle, depending on
 * `align`. Font, colour and alignment stay set on the context afterwards.
 */
function write(
  context: SKRSContext2D,
  text: string,
  x: number,
  y: number,
  { font = '15px', colour = INK, align = 'left' as 'left' | 'right' | 'center' } = {},
) {
  context.font = `${font} Inter, sans-serif`;
  context.fillStyle = colour;
  context.textAlign = align;
  context.fillText(text, x, y);
}

function paintBar(context: SKRSContext2D, { width }: Desktop) {
  context.fillStyle = '#14112acc';
  context.fillRect(0, 0, width, 36);
  write(context, 'Activities', 18, 23, { font: '600 14px', colour: '#ffffff' });
  // The time is the local time of the machine that paints, and it is read anew for each picture.
  const time = new Date().toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit' });
  write(context, time, width - 18, 23, { font: '600 14px', colour: '#ffffff', align: 'right' });
}

function paintFrame(context: SKRSContext2D, { id, width, height }: DesktopWindow) {
  // The shadow must be switched off again before the title bar, buttons and title are drawn, or
  // they would cast one too.
  context.save();
  context.shadowColor = '#0b082055';
  context.shadowBlur = 36;
  context.shadowOffsetY = 14;
  context.fillStyle = '#ffffff';
  context.beginPath();
  context.roundRect(0, 0, width, height, 12);
  context.fill();
  context.restore();
  context.fillStyle = '#efedf7';
  context.beginPath();
  context.roundRect(0, 0, width, TITLE_BAR_HEIGHT, [12, 12, 0, 0]);
  context.fill();
  for (const [index, colour] of ['#f0776c', '#f3bf4f', '#62c554'].entries()) {
    context.fillStyle = colour;
    context.beginPath();
    // Seven radians is more than a full turn, which draws a whole circle.
    context.arc(20 + index * 20, TITLE_BAR_HEIGHT / 2, 6, 0, 7);
    context.fill();
  }
  write(context, TITLES[id], width / 2, 25, { font: '600 14px', align: 'center' });
}

function paintSightings(context: SKRSContext2D, { width }: DesktopWindow, checked: Set<number>) {
  write(context, 'Saturday at the ponds', 26, 82, { font: '700 22px' });
  const count = `${checked.size} of ${SIGHTINGS.length} confirmed`;
  write(context, count, 26, 108, { colour: MUTED });
  // The index of a sighting is also its entry in `checked`, so the order of the list matters for
  // both.
  for (const [index, name] of SIGHTINGS.entries()) {
    const top = FIRST_ROW_TOP + index * ROW_HEIGHT;
    const isChecked = checked.has(index);
    context.fillStyle = '#efedf7';
    context.fillRect(26, top, width - 52, 1);
    context.fillStyle = isChecked ? ACCENT : '#e4e1f0';
    context.beginPath();
    context.roundRect(32, top + 12, 20, 20, 6);
    context.fill();
    if (isChecked) {
      context.strokeStyle = '#ffffff';
      context.lineWidth = 2.5;
      context.beginPath();
      context.moveTo(37, top + 22);
      context.lineTo(41, top + 26);
      context.lineTo(48, top + 18);
      context.stroke();
    }
    write(context, name, 68, top + 28, { font: '500 16px' });
    // The minutes rise by six a row: index 3 gives 07:30. They stay below 60 up to index 7, which
    // gives 07:54.
    const time = `07:${String(12 + index * 6).padStart(2, '0')}`;
    write(context, time, width - 32, top + 28, { colour: MUTED, align: 'right' });
  }
}

function paintNotes(context: SKRSContext2D, { width, height }: DesktopWindow, notes: string) {
  context.font = '16px Inter, sans-serif';
  const lines: string[] = [];
  for (const paragraph of notes.split('\n')) {
    let line = '';
    // Splitting behind each space keeps the space with its word, so the pieces join up to the same
    // text.
    for (const word of paragraph.split(/(?<= )/)) {
      // A line is broken only if it already holds something. A word wider than the window thus
      // gets a line of its own instead of an empty line before it.
      if (line && context.measureText(line + word).width > width - 52) {
        lines.push(line);
        line = '';
      }
      line += word;
    }
    // An empty paragraph still adds an empty line, so empty notes have one line for the caret to
    // stand on.
    lines.push(line);
  }
  // The last lines are kept, so the end of the text stays in view: a window 330 high shows ten.
  const shown = lines.slice(-Math.floor((height - 70) / 26));
  for (const [index, line] of shown.entries()) {
    write(context, line, 26, 76 + index * 26, { font: '16px' });
  }
  // This measures in the 16px font that the lines were written in. Another font would put the
  // caret beside the end of the text.
  const caretX = 27 + context.measureText(shown.at(-1) ?? '').width;
  context.fillStyle = ACCENT;
  context.fillRect(caretX, 62 + (shown.length - 1) * 26, 2, 19);
}

function paintPointer(context: SKRSContext2D, desktop: Desktop) {
  const { x, y } = desktop.pointer;
  if (desktop.isPressed()) {
    context.fillStyle = '#6d5ae655';
    context.beginPath();
    context.arc(x, y, 18, 0, 7);
    context.fill();
  }
  context.save();
  context.translate(x, y);
  context.beginPath();
  // The tip is at 0, 0, exactly where the pointer points. On an empty path the first `lineTo` only
  // sets the starting point.
  for (const [left, top] of [
    [0, 0],
    [0, 18],
    [4.5, 14],
    [7.5, 21],
    [10.5, 19.7],
    [7.6, 13],
    [13, 13],
  ] as const) {
    context.lineTo(left, top);
  }
  context.closePath();
  context.fillStyle = '#14112a';
  context.strokeStyle = '#ffffff';
  context.lineWidth = 1.5;
  context.fill();
  context.stroke();
  context.restore();
}
