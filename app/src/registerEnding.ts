// How the application ends: its coding agents first, which can take seconds.
import type { app as electronApp } from 'electron';

interface Ending {
  stop(): void;
  /** What the end of the process has to wait for, if anything. */
  ending(): Promise<void> | undefined;
  isSignInLink(text: string): boolean;
}

type EndingApp = Pick<typeof electronApp, 'on' | 'quit' | 'relaunch'>;

export function registerEnding(app: EndingApp, { stop, ending, isSignInLink }: Ending): void {
  /** Set by a launch since the person quit: it met an application without a window. */
  let lateLinks: string[] | undefined;
  app.on('second-instance', (_event, launchArguments) => {
    lateLinks = [...(lateLinks ?? []), ...launchArguments.filter(isSignInLink)];
  });
  app.on('activate', () => {
    lateLinks ??= [];
  });
  app.on('before-quit', () => {
    lateLinks = undefined;
    stop();
  });

  /** Whoever launches it may say anything else, such as to open it without its sandbox. */
  function startAnew(): void {
    if (!lateLinks) return;
    const own = process.argv.slice(1).filter((argument) => !isSignInLink(argument));
    app.relaunch({ args: [...own, ...lateLinks] });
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
