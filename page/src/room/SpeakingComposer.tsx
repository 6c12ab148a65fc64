import type { ComponentProps } from 'react';
import { Composer } from '../composer/Composer';
import { useComposerVoice } from '../voice/useComposerVoice';

/** The composer for whoever would rather speak. */
export function SpeakingComposer(composer: Omit<ComponentProps<typeof Composer>, 'voice'>) {
  return <Composer {...composer} voice={useComposerVoice(composer.bot.id)} />;
}
