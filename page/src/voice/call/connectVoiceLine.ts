import { connectElevenLabsLine } from './connectElevenLabsLine';
import { createFishLineConnector } from './createFishLineConnector';
import type { VoiceLineConnector } from './voiceLine';

/** Its code is large, and most days nobody calls. */
const connectFishLine = createFishLineConnector(async (options) => {
  const [{ startFishAgent }, { joinCallRoom }] = await Promise.all([
    import('./startFishAgent'),
    import('./joinCallRoom'),
  ]);
  return startFishAgent(joinCallRoom, options);
});

export const connectVoiceLine: VoiceLineConnector = ({ line, ...options }) =>
  line.provider === 'fish'
    ? connectFishLine({ ...options, line })
    : connectElevenLabsLine({ ...options, line });
