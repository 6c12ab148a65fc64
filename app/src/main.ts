// Where the application starts.
import { app, dialog } from 'electron';
import { createApplication } from './application';
import { readDesktopBuild } from './edition/desktopBuild';
import { registerEnding } from './registerEnding';

const APP_NAME = 'Tovrane';

try {
  const application = createApplication(readDesktopBuild());
  if (app.requestSingleInstanceLock()) {
    app.on('second-instance', (_event, launchArguments) =>
      application.receiveLaunch(launchArguments),
    );
    app.whenReady().then(application.start).catch(endStart);
  } else {
    app.quit();
  }
  registerEnding(app, application);
  app.on('window-all-closed', () => {
    if (process.platform !== 'darwin') app.quit();
  });
} catch (error) {
  endStart(error);
}

/** The platform alone would keep a failed start running without a window. */
function endStart(error: unknown): void {
  dialog.showErrorBox(
    `${APP_NAME} could not start`,
    error instanceof Error ? error.message : String(error),
  );
  app.exit(1);
}
