import { Button, Modal } from '@heroui/react';
import type { BotGroup } from '@tovrane/shared/models';
import { RequestDialog, useCloseDialog } from '../../kit/RequestDialog';
import { useCrew } from '../../live/CrewContext';
import { useCrewReport } from '../../navigation/CrewReport';
import { useDialogs } from '../../navigation/DialogsContext';
import { useT } from '../../text/translation';

/** Asks before a group goes. Its bots stay. */
export function DeleteGroupDialog() {
  const { deletingGroup, setDeletingGroup } = useDialogs();
  return (
    <RequestDialog request={deletingGroup} isGrave onClose={() => setDeletingGroup(null)}>
      {(group) => <DeleteGroup group={group} />}
    </RequestDialog>
  );
}

function DeleteGroup({ group: { id, name } }: { group: BotGroup }) {
  const t = useT();
  const close = useCloseDialog();
  const { removeGroup } = useCrew();
  const { report } = useCrewReport();
  return (
    <Modal.Dialog aria-label={t('bots.group.delete', { name })}>
      <Modal.Header>
        <Modal.Heading>{t('bots.group.deleteTitle', { name })}</Modal.Heading>
      </Modal.Header>
      <Modal.Body>{t('bots.groupDialog.itsBotsMoveToUnassigned')}</Modal.Body>
      <Modal.Footer>
        <Button variant="tertiary" onPress={close}>
          {t('bots.botRowMenu.cancel')}
        </Button>
        <Button
          variant="danger-soft"
          onPress={() => {
            void report(() => removeGroup(id));
            close();
          }}
        >
          {t('bots.groupDialog.deleteGroup')}
        </Button>
      </Modal.Footer>
    </Modal.Dialog>
  );
}
