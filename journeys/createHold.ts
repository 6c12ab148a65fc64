/** Holds something up, `await hold.released`, until the test lets it go on: `hold.release()`. */
export function createHold() {
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  return { released, release };
}
