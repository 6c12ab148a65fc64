import type { AppearanceMode } from '@tovrane/shared/bridge';
import type { WebContents } from 'electron';
import { describe, expect, it } from 'vitest';
import { applicationMenuTemplate, registerLocaleIpc } from './applicationMenu';
import { LOCALE_CHANNEL, OPEN_EXTERNAL_CHANNEL, WINDOW_THEME_CHANNEL } from './channels';
import { createHeldRequest } from './heldRequest';
import { registerMediaPermissions } from './mediaPermission';
import { menuLabels } from './menuLabels';
import { registerOpenExternalIpc } from './openExternal';
import { createTestChannels } from './testChannels';
import { registerThemeIpc } from './windowThemeIpc';

describe('an address for the system browser', () => {
  it.each([
    ['https://a.example/x?q#f', 'https://a.example/x?q#f'],
    ['  HTTPS://A.Example\n', 'https://a.example/'],
    ['https:\\\\a.example\\x', 'https://a.example/x'],
    ['http://a.example', null],
    ['file:///etc/passwd', null],
    ['mailto:me@a.example', null],
    ['javascript:alert(1)', null],
    ['https://me@a.example', null],
    ['https://me:word@a.example', null],
    [['https://a.example'], null],
  ])('%j opens %j', async (value, expected) => {
    const channels = createTestChannels();
    const opened: string[] = [];
    registerOpenExternalIpc({ ...channels.options, open: async (url) => void opened.push(url) });
    const answer = await channels.request(OPEN_EXTERNAL_CHANNEL, value);
    expect(answer).toEqual({ status: expected ? 'opened' : 'refused' });
    expect(opened).toEqual(expected ? [expected] : []);
  });

  it('fails alike for a stranger and for a browser that does not start', async () => {
    const channels = createTestChannels();
    const open = () => Promise.reject(new Error('no browser'));
    registerOpenExternalIpc({ ...channels.options, open });
    const failed = { status: 'failed' };
    expect(await channels.request(OPEN_EXTERNAL_CHANNEL, 'https://a.example')).toEqual(failed);
    expect(await channels.requestUntrusted(OPEN_EXTERNAL_CHANNEL, 'x')).toEqual(failed);
  });
});

it.each([
  ['media', ['audio'], true],
  ['media', ['video'], false],
  ['media', ['audio', 'video'], false],
  ['media', [], false],
  ['clipboard-sanitized-write', [], true],
  ['fullscreen', [], true],
  ['clipboard-read', [], false],
  ['notifications', [], false],
  ['geolocation', [], false],
] as const)(
  'permission %s %j is given to the own page alone: %s',
  (permission, mediaTypes, granted) => {
    const ownPage = {} as WebContents;
    const answers: boolean[] = [];
    registerMediaPermissions({
      session: {
        setPermissionCheckHandler() {},
        setPermissionRequestHandler(ask) {
          for (const page of [ownPage, {} as WebContents]) {
            ask?.(page, permission, (answer) => answers.push(answer), { mediaTypes } as never);
          }
        },
      },
      isRendererContents: (contents) => contents === ownPage,
    });
    expect(answers).toEqual([granted, false]);
  },
);

it('takes the three appearance modes and the supported languages, and nothing near them', async () => {
  const channels = createTestChannels();
  const taken: unknown[] = [];
  const onTheme = (mode: AppearanceMode) => void taken.push(mode);
  registerThemeIpc({ ...channels.options, onTheme });
  registerLocaleIpc({ ...channels.options, onLocale: (locale) => void taken.push(locale) });
  for (const [channel, value, accepted] of [
    [WINDOW_THEME_CHANNEL, 'dark', true],
    [WINDOW_THEME_CHANNEL, 'Dark', false],
    [WINDOW_THEME_CHANNEL, 1, false],
    [LOCALE_CHANNEL, 'zh-Hans', true],
    [LOCALE_CHANNEL, 'pt-BR', false],
    [LOCALE_CHANNEL, '', false],
  ] as const) {
    expect(await channels.request(channel, value)).toBe(accepted);
  }
  expect(taken).toEqual(['dark', 'zh-Hans']);
  expect(await channels.requestUntrusted(LOCALE_CHANNEL, 'fr')).toBe(false);
});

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

it('keeps a New Bot command for the first listener, once', () => {
  const command = createHeldRequest();
  const heard: string[] = [];
  const listen = (name: string) => command.listen(() => heard.push(name));
  command.arrive();
  command.arrive();
  const stopFirst = listen('first');
  const stopSecond = listen('second');
  expect(heard).toEqual(['first']);
  command.arrive();
  expect(heard).toEqual(['first', 'first', 'second']);
  stopFirst();
  stopSecond();
  command.arrive();
  listen('third');
  expect(heard.at(-1)).toBe('third');
});
