// The running application: its name and folders, its start and its end.
import { spawn } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type { App, AppEvents, PathName } from './api';
import { applicationDataFolder } from './applicationDataFolder';
import { control } from './control';
import { cancellable, emitterOf } from './emitter';
import { takeInstanceLock } from './instanceLock';
import { preferredLanguages } from './preferredLanguages';

const USER_DATA_FLAG = '--user-data-dir=';

class Application extends emitterOf<AppEvents>() implements App {
  /**
   * Fields are set from top to bottom: the folder has to come before the description that is read
   * from it, and both before isPackaged and name.
   */
  readonly #folder = applicationFolder(process.argv[1]);
  readonly #description = readDescription(this.#folder);
  /** Only the packaging describes the edition there. */
  readonly isPackaged = 'tovrane' in this.#description;
  /** Everything that Chromium has to be told is told by the host. */
  readonly commandLine = { hasSwitch: () => false, appendSwitch() {} };
  readonly #paths = new Map<string, string>();
  /**
   * Resolves only after the code that is running now has finished, which leaves the importing
   * module time to set paths and add listeners.
   */
  readonly #ready = new Promise<void>((resolve) => setImmediate(resolve));
  readonly #endings: (() => Promise<void>)[] = [];
  #quitting = false;
  #hasLock = false;

  name = this.#description.productName ?? this.#description.name ?? 'Electron';

  getName = (): string => this.name;
  getVersion = (): string => this.#description.version ?? '0.0.0';
  getAppPath = (): string => this.#folder;
  getPreferredSystemLanguages = (): string[] => preferredLanguages(process.env);
  whenReady = (): Promise<void> => this.#ready;

  setName(name: string): void {
    this.name = name;
  }

  setPath(name: PathName, folder: string): void {
    this.#paths.set(name, folder);
  }

  getPath(name: PathName): string {
    // The usual path is worked out anew on each call, so a later setName also moves userData,
    // unless setPath has fixed it.
    return this.#paths.get(name) ?? this.#usualPath(name);
  }

  requestSingleInstanceLock(): boolean {
    // Once taken, the lock isn't asked for again; after a refusal the next call tries anew. The
    // folder is looked up here, so setName and setPath have to come before.
    this.#hasLock ||= takeInstanceLock(this.getPath('userData'), ({ argv, workingDirectory }) => {
      // A second launch may arrive before this one is ready, and its event waits until then.
      this.#ready
        .then(() => this.emit('second-instance', cancellable({}), argv, workingDirectory))
        .catch(() => {});
    });
    return this.#hasLock;
  }

  setAppUserModelId(): void {}

  /**
   * The desktop's own register of schemes stays as it is: a clone comes and goes. That the browser
   * can't return is said where it is opened.
   */
  setAsDefaultProtocolClient(): boolean {
    return true;
  }

  relaunch({ args = process.argv.slice(1) } = {}): void {
    // Last of all: the lock of this process has to be gone.
    process.on('exit', () => {
      // Nothing is started until this process exits, so the caller still has to quit. Detached and
      // without a reference, the new process outlives this one.
      const options = { detached: true, stdio: 'ignore' } as const;
      spawn(process.execPath, [...process.execArgv, ...args], options).unref();
    });
  }

  /** Runs after the last window is gone and before the process ends. */
  beforeExit(ending: () => Promise<void>): void {
    this.#endings.push(ending);
  }

  windowsClosed(): void {
    if (this.#quitting) return;
    // emit returns false when nobody listens, and only then does the last window take the
    // application with it.
    if (!this.emit('window-all-closed')) this.quit();
  }

  quit(): void {
    if (this.#quitting) return;
    const event = cancellable({});
    this.emit('before-quit', event);
    if (event.defaultPrevented) return;
    // Set before the endings run: windows that close on the way reach windowsClosed, which must
    // not start a second quit.
    this.#quitting = true;
    this.#closeWindows()
      .then(() => this.#leave())
      .catch(() => process.exit(1));
  }

  /** Asks nobody. */
  exit(code = 0): void {
    this.#quitting = true;
    // Unlike quit, this emits none of the quitting events, and an ending that fails doesn't change
    // the exit code.
    this.#closeWindows()
      .finally(() => process.exit(code))
      .catch(() => {});
  }

  async #closeWindows(): Promise<void> {
    await Promise.all(this.#endings.map((ending) => ending()));
  }

  #leave(): void {
    const event = cancellable({});
    this.emit('will-quit', event);
    // A listener that prevents this keeps the process alive, and with the flag taken back quit()
    // can be called again. The endings have already run by then.
    this.#quitting = !event.defaultPrevented;
    if (event.defaultPrevented) return;
    this.emit('quit');
    process.exit();
  }

  #usualPath(name: PathName): string {
    switch (name) {
      case 'home':
        return os.homedir();
      case 'temp':
        return os.tmpdir();
      case 'exe':
        return process.execPath;
      case 'appData':
        return applicationDataFolder();
      case 'userData': {
        // The first such argument counts, and a relative folder starts at the working directory:
        // "--user-data-dir=data" in /work gives /work/data. Without the flag, it is the
        // application's name inside appData.
        const flag = process.argv.find((argument) => argument.startsWith(USER_DATA_FLAG));
        return flag
          ? path.resolve(flag.slice(USER_DATA_FLAG.length))
          : path.join(this.getPath('appData'), this.name);
      }
      case 'sessionData':
        return this.getPath('userData');
      case 'logs':
        return path.join(this.getPath('userData'), 'logs');
    }
  }
}

export const app = new Application();
Object.assign(process, { defaultApp: true });

// A handler replaces Node's immediate end on these signals, so the endings run, and a before-quit
// listener can refuse here too.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
  process.on(signal, () => app.quit());
}
control?.on('quit', () => app.quit());
// When the program that started this one goes away, the application doesn't stay behind alone.
if (control) process.on('disconnect', () => app.quit());

/** The folder that describes the application which was started, by its folder or its script. */
function applicationFolder(start = process.cwd()): string {
  const first = statSync(start).isDirectory() ? start : path.dirname(start);
  // Climbs until a package.json turns up: for /work/app/dist/main.js it looks in /work/app/dist,
  // then in /work/app. The root is its own parent, which ends the search with the folder it began
  // in.
  for (let folder = path.resolve(first); ; folder = path.dirname(folder)) {
    if (existsSync(path.join(folder, 'package.json'))) return folder;
    if (folder === path.dirname(folder)) return first;
  }
}

function readDescription(folder: string): {
  name?: string;
  productName?: string;
  version?: string;
} {
  const file = path.join(folder, 'package.json');
  // Without a file the defaults above apply: "Electron" and 0.0.0. One that isn't valid JSON
  // throws while this module loads.
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
}
