import { createHash } from 'node:crypto';

/** A number from 0 to 1 that is always the same for the same words. */
export const chanceOf = (...words: (string | number)[]): number =>
  createHash('sha1').update(words.join(' ')).digest().readUInt32LE() / 2 ** 32;
