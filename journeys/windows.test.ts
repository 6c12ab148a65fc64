import { writeFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { expect, test } from 'vitest';
import { launch } from './launch';

const isDark = () => matchMedia('(prefers-color-scheme: dark)').matches;

test('two windows share what concerns the computer: the session and the theme', async () => {
  const app = await launch({ signedIn: true });
  const second = await app.openWindow();

  await second.evaluate(() => window.tovrane.app.setTheme('dark'));
  await expect.poll(() => app.page.evaluate(isDark)).toBe(true);

  const told = app.page.evaluate(
    () => new Promise((resolve) => window.tovrane.auth.onChanged(resolve)),
  );
  await second.evaluate(() => window.tovrane.auth.signOut());
  expect(await told).toEqual({ status: 'signed-out' });

  await second.close();
  expect(await app.page.evaluate(() => window.tovrane.token.get())).toEqual({
    status: 'configured',
    credentials: { orchestratorBaseUrl: app.orchestrator.url },
  });
  await app.page.close();
  expect(await app.ended()).toBe(0);
});

test('a window whose page dies shows it again', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  await page.getByRole('button', { name: /Ada/ }).first().waitFor();
  let isAskedAgain = false;
  orchestrator.calls.alter('GET /bots', (answer) => {
    isAskedAgain = true;
    return answer;
  });
  const session = await page.context().newCDPSession(page);
  session.send('Page.crash').catch(() => {});
  await expect.poll(() => isAskedAgain).toBe(true);
});

test('a page can neither leave the application nor open windows', async () => {
  const app = await launch();
  const { page, desktop } = app;
  const home = page.url();
  for (const address of [
    'https://example.com/page',
    'http://example.com/unencrypted',
    'file:///etc/hostname',
  ]) {
    const refused = page.waitForEvent('requestfailed');
    await page.evaluate((target) => void (location.href = target), address);
    await refused;
  }
  await page.evaluate(
    () => void (location.href = URL.createObjectURL(new Blob(['made on the spot']))),
  );
  await page.evaluate(() => void window.open('https://example.com/window'));
  await page.evaluate(() => {
    const link = document.body.appendChild(document.createElement('a'));
    link.href = 'https://example.com/link';
    link.dispatchEvent(new MouseEvent('click', { ctrlKey: true }));
  });

  await expect
    .poll(() => desktop.opened)
    .toEqual([
      'https://example.com/page',
      'https://example.com/window',
      'https://example.com/link',
    ]);
  await expect.poll(() => app.pages).toHaveLength(1);
  expect(page.url()).toBe(home);
  expect(await page.evaluate(() => window.tovrane.token.get())).toEqual({ status: 'missing' });
  // The window still takes commands: none of the refused loads counts as going on.
  const newBot = page.evaluate(
    () => new Promise<void>((resolve) => window.tovrane.menu.onNewBot(resolve)),
  );
  desktop.choose('New Bot');
  await newBot;
});

test('no script and no file but the application’s own gets into a window', async () => {
  const { page, profile } = await launch();
  const script = path.join(profile, 'foreign.js');
  writeFileSync(script, 'document.title = "foreign"');
  const file = pathToFileURL(script).href;

  const read = page.evaluate((address) => fetch(address).then(() => 'read'), file);
  await expect(read).rejects.toThrow('Failed to fetch');
  const outcomes = await page.evaluate((address) => {
    const load = (element: HTMLScriptElement | HTMLIFrameElement) =>
      new Promise<string>((resolve) => {
        element.addEventListener('load', () => resolve('loaded'));
        element.addEventListener('error', () => resolve('refused'));
        element.src = address;
        document.body.append(element);
      });
    return Promise.all([
      load(document.createElement('script')),
      load(document.createElement('iframe')),
    ]);
  }, file);
  // Of a frame it is told only that something has loaded: here, nothing.
  expect(outcomes).toEqual(['refused', 'loaded']);
  expect(page.frames().map((frame) => frame.url())).not.toContain(file);

  const inWorkers = await page.evaluate((address) => {
    const importing = `try { importScripts('${address}') } catch (error) { postMessage(error.name) }`;
    const made = URL.createObjectURL(new Blob([importing], { type: 'text/javascript' }));
    const answerOf = (script: string) =>
      new Promise<string>((resolve) => {
        const worker = new Worker(script);
        worker.addEventListener('message', ({ data }) => resolve(data));
        // The message of an error can hold what stands in the file.
        worker.addEventListener('error', ({ message }) => resolve(message ?? 'refused'));
      });
    return Promise.all([answerOf(address), answerOf(made)]);
  }, file);
  expect(inWorkers).toEqual(['refused', 'NetworkError']);

  const runsForeignScript = await page.evaluate(() => {
    const script = document.createElement('script');
    script.textContent = 'document.title = "foreign"';
    document.head.append(script);
    return document.title === 'foreign';
  });
  expect(runsForeignScript).toBe(false);

  // Another page gets nothing from the main process.
  await page.goto('about:blank');
  const answer = await page.evaluate(() => window.tovrane.token.get());
  expect(answer).toEqual({ status: 'error', code: 'UNAUTHORIZED' });
});

test('the page may use the microphone, and no other device', async () => {
  const { page } = await launch();
  const answers = await page.evaluate(() => {
    const ask = (devices: MediaStreamConstraints) =>
      navigator.mediaDevices.getUserMedia(devices).then(
        (stream) => stream.getTracks().map(({ kind }) => kind),
        (error: Error) => error.name,
      );
    const position = new Promise((resolve) =>
      navigator.geolocation.getCurrentPosition(resolve, ({ code }) => resolve(code)),
    );
    return Promise.all([
      ask({ audio: true }),
      ask({ video: true }),
      ask({ audio: true, video: true }),
      position,
    ]);
  });
  const permissionDenied = 1;
  expect(answers).toEqual([['audio'], 'NotAllowedError', 'NotAllowedError', permissionDenied]);
});
