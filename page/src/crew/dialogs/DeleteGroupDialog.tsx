/*
 * Asks for confirmation and then removes a group. The group in the shared dialog state is itself
 * the request, so setting it to null closes the dialog.
 */
import type { BotGroup } from '@tovrane/shared/models';
import { DialogForm } from '../../kit/DialogForm';
import { RequestDialog } from '../../kit/RequestDialog';
import { useCrew } from '../../live/CrewContext';
import { useCrewReport } from '../../navigation/CrewReport';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import { useT } from '../../text/translation';

/** Asks before a group goes. Its bots stay. */
export function DeleteGroupDialog() {
  const { deletingGroup, setDeletingGroup } = useRoomDialogs();
  return (
    <RequestDialog request={deletingGroup} isGrave onClose={() => setDeletingGroup(null)}>
      {(group) => <DeleteGroup group={group} />}
    </RequestDialog>
  );
}

function DeleteGroup({ group: { id, name } }: { group: BotGroup }) {
  const t = useT();
  const { removeGroup } = useCrew();
  const { reportBotMutation } = useCrewReport();
  // `void` drops what the report returns, so the form's action resolves to undefined without
  // waiting for the removal. A failure therefore does not come back to this form as text; the
  // removal runs inside `reportBotMutation` instead.
  return (
    <DialogForm
      title={t('bots.group.deleteTitle', { name })}
      label={t('bots.group.delete', { name })}
      cancelLabel={t('bots.botRowMenu.cancel')}
      actionLabel={t('bots.groupDialog.deleteGroup')}
      isDanger
      onAction={async () => void reportBotMutation(() => removeGroup(id))}
    >
      {t('bots.groupDialog.itsBotsMoveToUnassigned')}
    </DialogForm>
  );
}
