// The person's desktop around the application: its browser, its notifications,
// its dialogs. A test stands in for all of it.
import { spawn } from 'node:child_process';
import { control } from './control';

/**
 * Tells the sender how a notification ended: clicked, gone without a click, or never shown
 * properly.
 */
interface NotificationListener {
  onClick(): void;
  onClose(): void;
  onFailure(): void;
}

export interface Desktop {
  openExternal(url: string): Promise<void>;
  notify(title: string, body: string, listener: NotificationListener): void;
  /** `ask` puts the question into the window that the dialog belongs to. */
  chooseFolder(
    title: string,
    ask: (() => Promise<string | null>) | undefined,
  ): Promise<string | null>;
  showError(title: string, content: string): void;
}

/**
 * Platforms that aren't listed use xdg-open.
 */
const openers: Partial<Record<NodeJS.Platform, [program: string, ...args: string[]]>> = {
  darwin: ['open'],
  win32: ['rundll32', 'url.dll,FileProtocolHandler'],
};

const SIGN_IN_PAGE = /\/electron\/sign-in\?/;

const personsDesktop: Desktop = {
  openExternal(url) {
    if (SIGN_IN_PAGE.test(url)) {
      console.log(
        '[tovrane] The browser can’t return here by itself: paste the code that it shows.',
      );
    }
    const [program, ...args] = openers[process.platform] ?? ['xdg-open'];
    // Settles when the opener has ended, and rejects if it is missing or reports a failure.
    return run(program, [...args, url]).then(() => {});
  },
  // The "--" keeps a title that begins with a dash from being read as an option. Any printed
  // action counts as a click, and a missing notify-send ends in onFailure.
  notify(title, body, listener) {
    // Prints the chosen action, and nothing when the notification just went away.
    run('notify-send', ['--app-name=Tovrane', '--action=default=Open', '--', title, body])
      .then((action) => (action.trim() ? listener.onClick() : listener.onClose()))
      .catch(() => listener.onFailure());
  },
  // Without a window there is nowhere to ask, which gives the same null as a dismissed question.
  chooseFolder: async (_title, ask) => (ask ? ask() : null),
  showError: (title, content) => console.error(`${title}\n${content}`),
};

/**
 * Each request is told to the test under an id, and the test's answer finds its way back by that
 * id. An id that was never given out is ignored.
 */
function testDesktop(desktop: NonNullable<typeof control>): Desktop {
  const notifications: NotificationListener[] = [];
  const folderDialogs: ((folder: string | null) => void)[] = [];
  desktop.on('clickNotification', ({ id }) => notifications[id]?.onClick());
  desktop.on('chooseFolder', ({ id, folder }) => folderDialogs[id]?.(folder));
  return {
    async openExternal(url) {
      desktop.tell({ type: 'openExternal', url });
    },
    notify(title, body, listener) {
      // push returns the new length, so the first id is 0. Entries are never removed, which keeps
      // every id equal to its index.
      const id = notifications.push(listener) - 1;
      desktop.tell({ type: 'notification', id, title, body });
    },
    chooseFolder: (title) =>
      new Promise((resolve) => {
        const id = folderDialogs.push(resolve) - 1;
        desktop.tell({ type: 'folderDialog', id, title });
      }),
    showError: (title, content) => desktop.tell({ type: 'errorBox', title, content }),
  };
}

export const desktop: Desktop = control ? testDesktop(control) : personsDesktop;

/** Never through a shell: an address is data. */
function run(program: string, args: string[]): Promise<string> {
  return new Promise((resolve, reject) => {
    const child = spawn(program, args, { stdio: ['ignore', 'pipe', 'ignore'] });
    let output = '';
    child.stdout.on('data', (text) => (output += text));
    child.on('error', reject);
    // Waits for "close" rather than "exit", since output can still arrive after the process has
    // ended. A program killed by a signal has the code null and rejects.
    child.on('close', (code) =>
      code === 0 ? resolve(output) : reject(new Error(`${program} ended with code ${code}`)),
    );
  });
}
