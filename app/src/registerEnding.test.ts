import { EventEmitter } from 'node:events';
import { expect, test } from 'vitest';
import { registerEnding } from './registerEnding';

test('who starts the application while it still ends finds it started anew, with their sign-in', async () => {
  const app = new EventEmitter();
  const happened: string[] = [];
  let isWorking = true;
  let endAgent = () => {};
  const quit = () => {
    app.emit('before-quit');
    let isHeld = false;
    app.emit('will-quit', { preventDefault: () => (isHeld = true) });
    if (!isHeld) happened.push('ended');
  };
  const relaunch = ({ args }: { args: string[] }) =>
    void happened.push(args.slice(process.argv.length - 1).join());
  registerEnding(Object.assign(app, { quit, relaunch }) as never, {
    stop() {},
    isSignInLink: (text) => text.startsWith('link:'),
    ending: () => (isWorking ? new Promise<void>((resolve) => (endAgent = resolve)) : undefined),
  });

  app.emit('second-instance', {}, ['program', 'link:while it ran']);
  quit();
  app.emit('second-instance', {}, ['program', '--no-sandbox', 'link:too late']);
  app.emit('second-instance', {}, ['program', '--inspect']);
  expect(happened).toEqual([]);
  isWorking = false;
  endAgent();
  await new Promise(setImmediate);
  expect(happened).toEqual(['link:too late', 'ended']);
});
