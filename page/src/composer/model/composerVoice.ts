import type { ReactNode } from 'react';

/** What the microphone adds to the composer, each piece in a place of its own. */
export interface ComposerVoice {
  /** Beside the other controls: what is said is written into the draft. */
  dictation: ReactNode;
  /** The button that records a voice message, and then sends it. */
  message: ReactNode;
  /** A voice message that is being recorded or sent. It stands where the text does. */
  recording: ReactNode;
  /** Why a recording came to nothing. */
  failure: ReactNode;
  /** Says where dictated text goes from now on. */
  dictateTo(write: (text: string) => void): void;
}
