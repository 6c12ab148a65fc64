import { describe, expect, it } from 'vitest';
import { OPEN_EXTERNAL_CHANNEL } from '../ipc/channels';
import { createFakeChannels } from '../ipc/fakeChannels';
import { registerOpenExternalIpc } from './openExternal';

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
    const channels = createFakeChannels();
    const opened: string[] = [];
    registerOpenExternalIpc({ ...channels.options, open: async (url) => void opened.push(url) });
    const answer = await channels.request(OPEN_EXTERNAL_CHANNEL, value);
    expect(answer).toEqual({ status: expected ? 'opened' : 'refused' });
    expect(opened).toEqual(expected ? [expected] : []);
  });

  it('fails alike for a stranger and for a browser that does not start', async () => {
    const channels = createFakeChannels();
    const open = () => Promise.reject(new Error('no browser'));
    registerOpenExternalIpc({ ...channels.options, open });
    const failed = { status: 'failed' };
    expect(await channels.request(OPEN_EXTERNAL_CHANNEL, 'https://a.example')).toEqual(failed);
    expect(await channels.requestUntrusted(OPEN_EXTERNAL_CHANNEL, 'x')).toEqual(failed);
  });
});
