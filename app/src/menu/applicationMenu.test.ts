import { expect, it } from 'vitest';
import { LOCALE_CHANNEL } from '../ipc/channels';
import { createFakeChannels } from '../ipc/fakeChannels';
import { applicationMenuTemplate, registerLocaleIpc } from './applicationMenu';
import { menuLabels } from './menuLabels';

it('lets the menu close a window on macOS and quit elsewhere', () => {
  const template = (isMac: boolean) =>
    applicationMenuTemplate({
      isMac,
      labels: menuLabels('fr'),
      onNewBot() {},
      onNewWindow() {},
    });
  const lastFileItem = (isMac: boolean) => {
    const file = template(isMac).find(({ label }) => label === 'Fichier');
    return Array.isArray(file?.submenu) ? file.submenu.at(-1)?.role : undefined;
  };
  expect([lastFileItem(true), lastFileItem(false)]).toEqual(['close', 'quit']);
  expect([template(true).length, template(false).length]).toEqual([5, 4]);
});

it('takes the supported languages, and nothing near them', async () => {
  const channels = createFakeChannels();
  const taken: unknown[] = [];
  registerLocaleIpc({ ...channels.options, onLocale: (locale) => void taken.push(locale) });
  const answers = ['zh-Hans', 'pt-BR', 'EN', ''].map((value) =>
    channels.request(LOCALE_CHANNEL, value),
  );
  expect(await Promise.all(answers)).toEqual([true, false, false, false]);
  expect(taken).toEqual(['zh-Hans']);
  expect(await channels.requestUntrusted(LOCALE_CHANNEL, 'fr')).toBe(false);
});
