/*
 * Chooses the connector by the line's provider, and loads the code for a `fish` session only when
 * one is started.
 */
import { connectElevenLabsLine } from './connectElevenLabsLine';
import { createFishLineConnector } from './createFishLineConnector';
import type { VoiceLineConnector } from './voiceLine';

/** Its code is large, and most days nobody calls. */
const fishLineConnector = createFishLineConnector(async (options) => {
  const [{ startFishAgent }, { joinCallRoom }] = await Promise.all([
    import('./startFishAgent'),
    import('./joinCallRoom'),
  ]);
  return startFishAgent(joinCallRoom, options);
});

/**
 * `line` is taken out and put back so that each connector gets it with its type narrowed to the
 * provider.
 */
export const defaultVoiceLineConnector: VoiceLineConnector = ({ line, ...options }) =>
  line.provider === 'fish'
    ? fishLineConnector({ ...options, line })
    : connectElevenLabsLine({ ...options, line });
