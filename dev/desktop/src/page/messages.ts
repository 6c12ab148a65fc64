// What the script in a page and the host tell each other.

export type FromPage =
  /** The first word of every document, before its own scripts. */
  | { type: 'document'; url: string; focused: boolean; dark: boolean }
  | { type: 'invoke'; id: number; channel: string; values: unknown[] }
  | { type: 'focus'; focused: boolean }
  | { type: 'dark'; dark: boolean }
  | { type: 'fullScreen'; fullScreen: boolean }
  | { type: 'title'; title: string }
  | { type: 'accelerator'; keys: string };

export type ToPage =
  | { type: 'answer'; id: number; value: unknown }
  | { type: 'failure'; id: number; message: string }
  | { type: 'event'; channel: string; values: unknown[] }
  | { type: 'accelerators'; keys: string[] }
  | { type: 'title'; title: string };

export interface PageSettings {
  /** The name under which Chromium offers the way to the host. */
  binding: string;
  /** The document event that brings a message of the host. */
  event: string;
  platform: NodeJS.Platform;
  accelerators: string[];
}
