// What happens on a bot's computer: two windows, a pointer, and somebody at work.

export type Desktop = ReturnType<typeof createDesktop>;

export interface DesktopWindow {
  id: 'sightings' | 'notes';
  x: number;
  y: number;
  width: number;
  height: number;
}

export const TITLE_BAR_HEIGHT = 40;
export const SIGHTINGS = [
  'Reed bunting',
  'Marsh harrier',
  'Kingfisher',
  'Great crested grebe',
  'Water rail',
  'Bearded tit',
  'Common snipe',
];
export const ROW_HEIGHT = 44;
/**
 * Measured from the top of the window, title bar included. Seven rows of 44 end at 132 + 308 =
 * 440, inside the window's height of 500.
 */
export const FIRST_ROW_TOP = 132;

const BOT_NOTES =
  'Ponds, Saturday morning\n\nThe reed bunting sang from the north bank, twice. Two grebes with their young. Ask Sam about the harrier: the photo shows a female.\n\n';
const BOT_STEP_MS = 2600;
const KEYSYM = { backspace: 0xff08, return: 0xff0d };

/**
 * The windows, the pointer and the ticks are handed out as live objects, so they must be changed
 * in place and never replaced. Notes and buttons are reassigned, which is why callers get
 * functions for them.
 */
export function createDesktop(width: number, height: number) {
  /** The last one lies on top. */
  const windows: DesktopWindow[] = [
    { id: 'sightings', x: 70, y: 92, width: 660, height: 500 },
    { id: 'notes', x: width - 540, y: 290, width: 470, height: 400 },
  ];
  const pointer = { x: width / 2, y: height / 2 };
  const keys = new Set<number>();
  const checked = new Set<number>();
  let notes = '';
  let buttons = 0;
  let grip: { window: DesktopWindow; x: number; y: number } | undefined;
  let pressedAt = 0;
  let botsTime = 0;
  let workedAt = 0;

  const isUnder = ({ x, y, width: wide, height: high }: DesktopWindow) =>
    pointer.x >= x && pointer.x < x + wide && pointer.y >= y && pointer.y < y + high;

  function press() {
    pressedAt = Date.now();
    // Searched from the end, because the last window lies on top; moving it to the end then raises
    // it.
    const window = windows.findLast(isUnder);
    if (!window) return;
    windows.splice(windows.indexOf(window), 1);
    windows.push(window);
    const left = pointer.x - window.x;
    const down = pointer.y - window.y;
    if (down < TITLE_BAR_HEIGHT) grip = { window, x: left, y: down };
    // With `down` at 200 this is floor(68 / 44) = 1, the second row. Above the first row it is
    // negative, hence the check for 0.
    const row = Math.floor((down - FIRST_ROW_TOP) / ROW_HEIGHT);
    if (window.id === 'sightings' && row >= 0 && row < SIGHTINGS.length) toggle(row);
  }

  function toggle(row: number) {
    if (!checked.delete(row)) checked.add(row);
  }

  return {
    width,
    height,
    windows,
    pointer,
    checked,
    held: () => ({ keys: [...keys], buttons }),
    notes: () => notes,
    isPressed: () => buttons !== 0 || Date.now() - pressedAt < 250,

    point(nextButtons: number, x: number, y: number) {
      // Comes before press(), which reads the pointer to find the window.
      Object.assign(pointer, { x, y });
      // Looks at the lowest bit alone and only at its change from 0 to 1, so moving with the
      // button held does not press again.
      const isPress = (nextButtons & 1) > (buttons & 1);
      buttons = nextButtons;
      if (isPress) press();
      if ((buttons & 1) === 0) grip = undefined;
      if (grip) Object.assign(grip.window, { x: x - grip.x, y: y - grip.y });
    },
    type(isDown: boolean, keysym: number) {
      if (!isDown) return void keys.delete(keysym);
      keys.add(keysym);
      if (keysym === KEYSYM.backspace) notes = notes.slice(0, -1);
      else if (keysym === KEYSYM.return) notes += '\n';
      else if (keysym >= 0x20 && keysym < 0x100) notes += String.fromCharCode(keysym);
    },
    letGo() {
      keys.clear();
      buttons = 0;
      grip = undefined;
    },

    /** The bot goes on where it was: it writes a little, and ticks off a sighting. */
    work(now: number) {
      // Capped at 200 ms, so after a pause the bot carries on instead of leaping ahead.
      const passed = Math.min(now - workedAt, 200);
      workedAt = now;
      const before = botsTime;
      botsTime += passed;
      const step = Math.floor(botsTime / BOT_STEP_MS);
      const row = step % SIGHTINGS.length;
      const list = windows.find(({ id }) => id === 'sightings')!;
      const target = { x: list.x + 42, y: list.y + FIRST_ROW_TOP + (row + 0.5) * ROW_HEIGHT };
      pointer.x += (target.x - pointer.x) * 0.18;
      pointer.y += (target.y - pointer.y) * 0.18;
      // Runs once per step: moving on to row 3 ticks row 2, and returning to row 0 starts a fresh
      // list.
      if (Math.floor(before / BOT_STEP_MS) !== step) {
        if (row === 0) checked.clear();
        else checked.add(row - 1);
      }
      // One letter per 90 ms. Subtracting two rounded totals loses no remainder: going from 800 to
      // 1000 ms gives 11 - 8 = 3 letters.
      const letters = Math.floor(botsTime / 90) - Math.floor(before / 90);
      if (notes.length < BOT_NOTES.length) {
        notes += BOT_NOTES.slice(notes.length, notes.length + letters);
      }
    },
  };
}
