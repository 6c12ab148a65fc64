// How the application ends: its coding agents first, which can take seconds.
import type { app as electronApp } from 'electron';

interface Ending {
  stop(): void;
  /** What the end of the process has to wait for, if anything. */
  ending(): Promise<void> | undefined;
}

type EndingApp = Pick<typeof electronApp, 'on' | 'quit' | 'relaunch'>;

export function registerEnding(app: EndingApp, { stop, ending }: Ending): void {
  /** The arguments of the last launch since the person quit. It met an application without a window. */
  let lateLaunch: string[] | undefined;
  app.on('second-instance', (_event, launchArguments) => {
    lateLaunch = launchArguments.slice(1);
  });
  app.on('activate', () => {
    lateLaunch = process.argv.slice(1);
  });
  app.on('before-quit', () => {
    lateLaunch = undefined;
    stop();
  });

  function startAnew(): void {
    if (lateLaunch) app.relaunch({ args: lateLaunch });
  }
  app.on('will-quit', (event) => {
    const lastStep = ending();
    if (!lastStep) {
      startAnew();
      return;
    }
    event.preventDefault();
    lastStep
      .finally(() => {
        startAnew();
        app.quit();
      })
      .catch(() => {});
  });
}
