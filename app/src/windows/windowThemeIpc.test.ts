import { expect, it } from 'vitest';
import { WINDOW_THEME_CHANNEL } from '../ipc/channels';
import { createFakeChannels } from '../ipc/fakeChannels';
import { registerThemeIpc } from './windowThemeIpc';

it('takes the three appearance modes, and nothing near them', async () => {
  const channels = createFakeChannels();
  const taken: unknown[] = [];
  registerThemeIpc({ ...channels.options, onTheme: (mode) => void taken.push(mode) });
  const answers = ['system', 'light', 'dark', 'Dark', 'auto', 1].map((value) =>
    channels.request(WINDOW_THEME_CHANNEL, value),
  );
  expect(await Promise.all(answers)).toEqual([true, true, true, false, false, false]);
  expect(taken).toEqual(['system', 'light', 'dark']);
});
