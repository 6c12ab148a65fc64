import { useStore } from '../store/store';
import { createPreference } from './createPreference';

const showBotWork = createPreference({
  key: 'tovrane.transcript.showBotWork',
  parse: (text) => text === 'true',
  format: String,
});

/** Whether conversations show what bots think and do between their messages. */
export const useShowBotWork = (): boolean => useStore(showBotWork);

export const setShowBotWork = showBotWork.set;
