import type { McpServerSummary } from '@tovrane/shared/rest';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiRequestError } from '../api/apiFailure';
import { createPlugins, SIGN_IN_POLL_MS, SIGN_IN_TIMEOUT_MS } from './createPlugins';
import type { LoadedPlugins } from './loadPlugins';
import type { PluginActions } from './pluginActions';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const NOTES: McpServerSummary = {
  id: 'server-notes',
  name: 'Notes',
  slug: 'notes',
  category: null,
  iconUrl: null,
  access: { mode: 'ALL', excludedBotIds: [] },
  backend: 'DIRECT',
  transport: 'HTTP',
  url: 'https://notes.test/mcp',
  isPrivate: false,
  authType: 'OAUTH2',
  status: 'DISCONNECTED',
  toolCount: 0,
  lastError: null,
};

type OpenBrowser = (url: string) => Promise<{ status: string }>;

/** An open panel that shows one server, which nobody's directory lists. */
async function openPanel(
  actions: Partial<PluginActions> = {},
  openBrowser = vi.fn<OpenBrowser>(async () => ({ status: 'opened' })),
) {
  let servers = [NOTES];
  const read = vi.fn<() => Promise<LoadedPlugins>>(async () => ({
    directory: [],
    servers,
    botPlugins: null,
  }));
  const plugins = createPlugins({
    actions: {
      connect: async () => {
        servers = [{ ...NOTES, status: 'CONNECTING' }];
        return 'https://notes.test/sign-in';
      },
      ...actions,
    } as PluginActions,
    openBrowser,
  });
  plugins.open(read);
  await vi.advanceTimersByTimeAsync(0);
  const row = () => {
    const { view } = plugins.state.get();
    if (typeof view === 'string' || 'failure' in view) throw new Error('Nothing is shown.');
    return view.rows[0]!;
  };
  return {
    plugins,
    read,
    openBrowser,
    row,
    isAwaited: () => plugins.state.get().awaiting.has(NOTES.id),
    problem: () => plugins.state.get().problems.get(NOTES.id),
    setServers: (next: McpServerSummary[]) => (servers = next),
  };
}

test('a sign-in in the browser is followed until the plugin is connected', async () => {
  const panel = await openPanel();
  const loseConnection = () =>
    panel.read.mockRejectedValueOnce(new Error('The connection was lost.'));
  loseConnection();
  await panel.plugins.connect(panel.row());
  expect(panel.openBrowser).toHaveBeenCalledWith('https://notes.test/sign-in');
  expect(panel.problem()).toBeUndefined();

  loseConnection();
  await vi.advanceTimersByTimeAsync(SIGN_IN_POLL_MS);
  expect(panel.isAwaited()).toBe(true);

  panel.setServers([{ ...NOTES, status: 'CONNECTED' }]);
  await vi.advanceTimersByTimeAsync(SIGN_IN_POLL_MS);
  expect(panel.row().server?.status).toBe('CONNECTED');
  expect(panel.isAwaited()).toBe(false);

  panel.read.mockClear();
  await vi.advanceTimersByTimeAsync(SIGN_IN_TIMEOUT_MS);
  expect(panel.read).not.toHaveBeenCalled();
});

test('a sign-in that never comes back is given up, and starting over gives it its whole time again', async () => {
  const panel = await openPanel();
  await panel.plugins.connect(panel.row());
  await vi.advanceTimersByTimeAsync(SIGN_IN_TIMEOUT_MS - SIGN_IN_POLL_MS);
  await panel.plugins.connect(panel.row());

  await vi.advanceTimersByTimeAsync(SIGN_IN_TIMEOUT_MS);
  expect(panel.isAwaited()).toBe(true);
  expect(panel.problem()).toBeUndefined();

  await vi.advanceTimersByTimeAsync(SIGN_IN_POLL_MS);
  expect(panel.isAwaited()).toBe(false);
  expect(panel.problem()).toMatch(/did not come back/);
});

test('a sign-in page that the browser does not get is told, and nothing is waited for', async () => {
  const panel = await openPanel(
    {},
    vi.fn<OpenBrowser>(async () => ({ status: 'refused' })),
  );
  await panel.plugins.connect(panel.row());
  expect(panel.problem()).toMatch(/could not open your browser/);
  expect(panel.isAwaited()).toBe(false);
});

test('a closed panel asks for nothing more, and goes on once it is open again', async () => {
  const panel = await openPanel();
  await panel.plugins.connect(panel.row());
  panel.plugins.close();
  panel.read.mockClear();
  await vi.advanceTimersByTimeAsync(SIGN_IN_POLL_MS * 2);
  expect(panel.read).not.toHaveBeenCalled();

  panel.plugins.open(panel.read);
  await vi.advanceTimersByTimeAsync(0);
  expect(panel.isAwaited()).toBe(true);
});

test('a refused change stands beside its plugin until the next try', async () => {
  const uninstall = vi
    .fn<PluginActions['uninstall']>()
    .mockRejectedValueOnce(new ApiRequestError({ code: 'CONFLICT', message: 'In use.' }))
    .mockResolvedValue(undefined);
  const panel = await openPanel({ uninstall });
  expect(await panel.plugins.uninstall(panel.row())).toBe(false);
  expect(panel.problem()).toBe('In use.');

  const secondTry = panel.plugins.uninstall(panel.row());
  expect(panel.problem()).toBeUndefined();
  expect(await secondTry).toBe(true);
});

test('a slow answer does not bring back a plugin that was removed since', async () => {
  const panel = await openPanel({ retry: async () => {}, uninstall: async () => {} });
  const row = panel.row();
  let answerLate = () => {};
  panel.read.mockImplementationOnce(async () => {
    await new Promise<void>((resolve) => (answerLate = resolve));
    return { directory: [], servers: [NOTES], botPlugins: null };
  });
  const slow = panel.plugins.retry(row);
  panel.setServers([]);
  await panel.plugins.uninstall(row);
  answerLate();
  await slow;
  expect(panel.plugins.state.get().view).toMatchObject({ rows: [] });
});
