import { isComposingKey } from '../kit/isComposingKey';
import { matchCommand, type ComposerCommand } from './palette/paletteRows';

interface Draft {
  text: string;
  /** Some go along, whether they are up already or not. */
  hasFiles: boolean;
  isBotWorking: boolean;
  isQueueing: boolean;
  commands: readonly ComposerCommand[];
}

type Submission =
  | { kind: 'command'; command: ComposerCommand }
  | { kind: 'queue' | 'send'; text: string };

/** What Enter or the send button does with a draft; null is nothing. */
export function submitDraft(draft: Draft): Submission | null {
  const { hasFiles, isBotWorking, isQueueing, commands } = draft;
  const text = draft.text.trim();
  const command = hasFiles ? null : matchCommand(commands, text);
  if (command) return { kind: 'command', command };
  if (!text && !hasFiles) return null;
  if (isQueueing) return { kind: 'queue', text };
  return isBotWorking ? null : { kind: 'send', text };
}

interface KeyPress {
  key: string;
  shiftKey: boolean;
  nativeEvent: { isComposing: boolean; keyCode: number };
}

export const isSendKey = (press: KeyPress) =>
  press.key === 'Enter' && !press.shiftKey && !isComposingKey(press);
