import { useEffect, useState } from 'react';
import { useStore } from '../../store/store';
import { createVoicePreview } from './createVoicePreview';

/** Samples of voices, which fall silent with the view and as soon as another voice is chosen. */
export function useVoicePreview(chosenId: string | null) {
  const [preview] = useState(() => {
    const player = new Audio();
    const preview = createVoicePreview(player);
    player.addEventListener('ended', preview.stop);
    player.addEventListener('error', preview.fail);
    return preview;
  });
  // oxlint-disable-next-line react/exhaustive-effect-dependencies -- a new choice ends it too
  useEffect(() => preview.stop, [preview, chosenId]);
  return { ...useStore(preview.state), play: preview.play, stop: preview.stop };
}
