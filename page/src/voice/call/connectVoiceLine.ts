import { connectElevenLabsLine } from './connectElevenLabsLine';
import { createFishLineConnector } from './createFishLineConnector';
import type { VoiceLineConnector } from './voiceLine';

/** Their client is not part of the application yet, so a call over such a line can't connect. */
const connectFishLine = createFishLineConnector(() =>
  Promise.reject(new Error('There is no client for Fish Audio lines.')),
);

export const connectVoiceLine: VoiceLineConnector = ({ line, ...options }) =>
  line.provider === 'fish'
    ? connectFishLine({ ...options, line })
    : connectElevenLabsLine({ ...options, line });
