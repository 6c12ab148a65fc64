// What the local connectors need of the computer's desktop.
import path from 'node:path';
import type { MessageToWorker } from '@tovrane/acp-core/workerMessages';
import type { FolderPickResult } from '@tovrane/shared/bridge';
import { z } from '@tovrane/shared/zod';
import {
  BrowserWindow,
  dialog,
  Notification,
  session,
  utilityProcess,
  type OpenDialogOptions,
} from 'electron';
import type { RendererWindows } from '../windows/rendererWindows';

/** A running connector worker. */
export interface WorkerHandle {
  postMessage(message: unknown): void;
  onMessage(listener: (message: unknown) => void): void;
  onExit(listener: (code: number) => void): void;
  kill(): void;
}

const ProxyQuestionSchema = z.object({
  type: z.literal('find_proxies'),
  requestId: z.string(),
  url: z.string(),
});

/** The worker gets exactly the given environment, nothing of the application's own. */
export function forkWorker(workerPath: string, env: Record<string, string>): WorkerHandle {
  const worker = utilityProcess.fork(workerPath, [], {
    env,
    serviceName: 'Tovrane Local Connector',
  });
  const post = (message: MessageToWorker) => worker.postMessage(message);
  // Its own network knows nothing of the person's proxies.
  worker.on('message', (value) => {
    const { data: question } = ProxyQuestionSchema.safeParse(value);
    if (!question) return;
    session.defaultSession
      .resolveProxy(question.url)
      .then((proxies) => post({ type: 'proxies', requestId: question.requestId, proxies }))
      .catch(() => {});
  });
  return {
    postMessage: (message) => worker.postMessage(message),
    onMessage: (listener) => void worker.on('message', listener),
    onExit: (listener) => void worker.on('exit', listener),
    kill: () => void worker.kill(),
  };
}

/** Notifications on the screen: one that nothing refers to is collected, and its click is lost. */
const shown = new Set<Notification>();

/** Tells the person of a connector's question when no window could show it to them. */
export function notifyLocalConnectorPrompt(
  windows: RendererWindows,
  title: string,
  body: string,
): void {
  try {
    const focused = BrowserWindow.getFocusedWindow();
    if (focused && windows.openWindows().includes(focused)) return;
    if (!Notification.isSupported()) return;
    const notification = new Notification({ title, body });
    shown.add(notification);
    notification.on('click', () => {
      shown.delete(notification);
      windows.showRendererWindow();
    });
    notification.on('close', () => shown.delete(notification));
    notification.on('failed', () => shown.delete(notification));
    notification.show();
  } catch {
    // The windows show the question as well.
  }
}

export async function pickLocalFolder(
  windows: RendererWindows,
  title?: string,
): Promise<FolderPickResult> {
  const parent = windows.windowInFront();
  const options: OpenDialogOptions = {
    properties: ['openDirectory', 'createDirectory'],
    // A dialog of macOS shows no title.
    ...(title && { title, message: title }),
  };
  const { canceled, filePaths } = await (parent
    ? dialog.showOpenDialog(parent, options)
    : dialog.showOpenDialog(options));
  const [directory] = filePaths;
  if (canceled || !directory?.trim()) return { status: 'cancelled' };
  return { status: 'selected', directory, name: path.basename(directory) || directory };
}
