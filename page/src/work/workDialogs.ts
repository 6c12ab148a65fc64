import { lazyDialog } from '../navigation/lazyDialog';

export const MessageWorkDialogs = lazyDialog(
  ({ messageWork }) => messageWork !== null,
  async () => (await import('./dialogs/MessageWorkDialogs')).MessageWorkDialogs,
);

export const NewProjectDialog = lazyDialog(
  ({ projectDialog }) => projectDialog === 'new',
  async () => (await import('./dialogs/NewProjectDialog')).NewProjectDialog,
);

export const ManageProjectsDialog = lazyDialog(
  ({ projectDialog }) => projectDialog === 'manage',
  async () => (await import('./dialogs/ManageProjectsDialog')).ManageProjectsDialog,
);
