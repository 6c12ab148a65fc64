/*
 * Pairs each of three dialogs with a condition on the shared dialog state and with a dynamic
 * import that loads its code apart from this module.
 */
import { lazyDialog } from '../navigation/lazyDialog';

export const CreateBotDialog = lazyDialog(
  ({ createOpen }) => createOpen,
  async () => (await import('./dialogs/CreateBotDialog')).CreateBotDialog,
);

export const GroupDialog = lazyDialog(
  ({ groupDialog }) => groupDialog !== null,
  async () => (await import('./dialogs/GroupDialog')).GroupDialog,
);

export const DeleteGroupDialog = lazyDialog(
  ({ deletingGroup }) => deletingGroup !== null,
  async () => (await import('./dialogs/DeleteGroupDialog')).DeleteGroupDialog,
);
