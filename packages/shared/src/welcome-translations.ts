import type { Locale } from './locale';

/** What the main assistant says to a person who is new, in one language. */
export interface WelcomeCopy {
  greeting: {
    /** Holds "{firstName}" once. */
    named: string;
    unnamed: string;
    /** What the assistant can do, and that it can show the person around. */
    lines: readonly [string, string];
  };
  replies: { TASK: string; CREW: string; TOUR: string };
  taskQuestion: string;
  /** An opening line, an empty one, then five items: "1. **Lead sentence.** The rest." */
  guide: readonly [string, '', string, string, string, string, string];
  afterGuide: string;
  assistantRole: string;
}

/** Each language adds its copy in a file of its own; without one, English is shown. */
export const WELCOME_TRANSLATIONS: Partial<Record<Exclude<Locale, 'en'>, WelcomeCopy>> = {};
