/*
 * Builds the real bridge script and runs it against fakes of Electron, the document and the
 * process, so the tests see what a page would get. The script is built once into a temporary
 * folder, and openDocument evaluates its text anew for each test, so no listener, held command or
 * mark passes from one test to the next. A test then plays both ends: it calls the exposed object
 * as the page and emits channel events as the main process, and compares what was recorded.
 */
import { EventEmitter } from 'node:events';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { TovraneBridge } from '@tovrane/shared/bridge';
import { build } from '@tovrane/tools/build';
import { afterAll, beforeAll, expect, it } from 'vitest';

const folder = mkdtempSync(path.join(tmpdir(), 'tovrane-bridge-'));
let script: string;
beforeAll(async () => {
  await build({ only: ['app'], folder });
  script = readFileSync(path.join(folder, 'app/bridge.cjs'), 'utf8');
});
afterAll(() => rmSync(folder, { recursive: true }));

/** Runs the built script as a sandboxed window does: with nothing to load but electron. */
function openDocument(platform: string) {
  const events = new EventEmitter();
  const sent: unknown[][] = [];
  const exposed: Record<string, unknown> = {};
  const root = { dataset: {} as Record<string, string> };
  const document = new EventTarget();
  const electron = {
    contextBridge: {
      exposeInMainWorld: (name: string, value: unknown) => void (exposed[name] = value),
    },
    ipcRenderer: Object.assign(events, {
      // Each request is recorded with its channel first, so a surplus argument would show up as an
      // extra entry.
      invoke: async (...values: unknown[]) => sent.push(values),
    }),
  };
  const load = (name: string) => {
    if (name !== 'electron') throw new Error(`A sandboxed script can't load ${name}.`);
    return electron;
  };
  // oxlint-disable-next-line no-new-func -- as the window itself does
  new Function('require', 'document', 'process', script)(
    load,
    Object.assign(document, { documentElement: root }),
    { platform },
  );
  return {
    exposed,
    bridge: exposed['tovrane'] as TovraneBridge,
    sent,
    // The event object comes first, as Electron sends it. If the bridge passed it on, 'hidden'
    // would turn up among the values a listener heard.
    receive: (channel: string, value?: unknown) =>
      events.emit(channel, { sender: 'hidden' }, value),
    finishLoading: () => document.dispatchEvent(new Event('DOMContentLoaded')),
    marks: root.dataset,
  };
}

it('gives the page one object, whose requests carry one value at most', async () => {
  const { exposed, bridge, sent } = openDocument('linux');
  expect(Object.keys(exposed)).toEqual(['tovrane']);
  // The casts get past the types, as a page's plain JavaScript could. The extra values must be
  // dropped before they reach the channel.
  await (bridge.auth.status as (value: string) => Promise<unknown>)('ignored');
  await (bridge.auth.complete as (...values: string[]) => Promise<unknown>)('code', 'ignored');
  await bridge.localConnector.detectHarnesses();
  expect(sent).toEqual([
    ['tovrane:auth:status'],
    ['tovrane:auth:complete', 'code'],
    ['tovrane:local-connector:detect-harnesses', false],
  ]);
});

it('hands on what the main process tells, until the page unsubscribes', () => {
  const { bridge, receive } = openDocument('linux');
  const heard: unknown[][] = [];
  const stop = bridge.auth.onChanged((...values) => heard.push(values));
  receive('tovrane:auth:changed', { status: 'signed-out' });
  stop();
  // Unsubscribing twice must do no harm.
  stop();
  receive('tovrane:auth:changed', { status: 'unconfigured' });
  expect(heard).toEqual([[{ status: 'signed-out' }]]);
});

it('marks the document for the window buttons and for full screen', () => {
  const { marks, receive, finishLoading } = openDocument('darwin');
  finishLoading();
  expect(marks).toEqual({ nativeTitlebar: 'mac', windowFullscreen: 'false' });
  receive('tovrane:window:fullscreen', true);
  // The text 'false' isn't a boolean, so it is ignored and the mark stays at 'true'.
  receive('tovrane:window:fullscreen', 'false');
  expect(marks).toEqual({ nativeTitlebar: 'mac', windowFullscreen: 'true' });
});

it('keeps a New Bot command for the first listener, once', () => {
  const { bridge, receive } = openDocument('linux');
  const heard: string[] = [];
  const listen = (name: string) => bridge.menu.onNewBot(() => heard.push(name));
  const command = () => receive('tovrane:menu:new-bot');
  command();
  // Two commands without a listener are held as one, so 'first' is called once and 'second' finds
  // nothing left.
  command();
  const stopFirst = listen('first');
  const stopSecond = listen('second');
  expect(heard).toEqual(['first']);
  command();
  expect(heard).toEqual(['first', 'first', 'second']);
  stopFirst();
  stopSecond();
  // With both listeners gone the command is held again, and 'third' receives it on subscribing.
  command();
  listen('third');
  expect(heard.at(-1)).toBe('third');
});
