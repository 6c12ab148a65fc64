/*
 * Maps Electron's dialog calls onto the desktop, passing along a way to ask inside the parent
 * window if one was given.
 */
import type { BaseWindow, Dialog, OpenDialogOptions } from './api';
import { app } from './application';
import { HostWindow } from './browserWindow';
import { desktop } from './desktop';

export const dialog: Dialog = {
  showErrorBox: (title, content) => desktop.showError(title, content),

  async showOpenDialog(...given: [BaseWindow, OpenDialogOptions] | [OpenDialogOptions]) {
    const parent = given[0] instanceof HostWindow ? given[0] : undefined;
    const { title = 'Folder' } = given.at(-1) as OpenDialogOptions;
    const folder = await desktop.chooseFolder(
      title,
      parent && (() => parent.ask(title, app.getPath('home'))),
    );
    // An empty answer counts as cancelled, just like null.
    return { canceled: !folder, filePaths: folder ? [folder] : [] };
  },
};
