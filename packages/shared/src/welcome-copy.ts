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
  /** What it said before it was reworded, the guide's lines by their place: conversations keep it. */
  earlier?: { taskQuestion?: string; guide?: Readonly<Record<number, string>> };
}
