// What a file is called, wherever a person reads it.
import { z } from './zod';

const DIRECTION_MARKS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;

/** With them a program can pass for a document: "report", U+202E, "fdp.exe" reads "reportexe.pdf". */
export const withoutDirectionMarks = (name: string): string => name.replace(DIRECTION_MARKS, '');

export const FileNameSchema = z
  .string()
  .min(1)
  .transform((name) => withoutDirectionMarks(name) || '_');
