import { useState } from 'react';
import { messageDeleteFailureText } from '../crew/model/messageDeleteFailureText';
import { Checkbox } from '../kit/Checkbox';
import { DialogForm } from '../kit/DialogForm';
import { RequestDialog } from '../kit/RequestDialog';
import { useCrew, useCrewState } from '../live/CrewContext';
import { useRoomDialogs } from '../navigation/DialogsContext';
import type { DeleteMessagesRequest } from '../navigation/roomDialogs';
import { useT } from '../text/translation';

/** Asks before a whole chat or one message goes, and whether the bot should forget it too. */
export function DeleteMessagesDialog() {
  const { deleteRequest, setDeleteRequest } = useRoomDialogs();
  return (
    <RequestDialog request={deleteRequest} isGrave onClose={() => setDeleteRequest(null)}>
      {(request) => <DeleteMessages request={request} />}
    </RequestDialog>
  );
}

function DeleteMessages({ request }: { request: DeleteMessagesRequest }) {
  const t = useT();
  const { clearChat, deleteMessage } = useCrew();
  const name = useCrewState((crew) => crew.bots.find(({ id }) => id === request.botId)?.name);
  const bot = name ?? t('app.shell.theBot');
  const [forget, setForget] = useState(false);
  const { kind, botId } = request;

  async function remove() {
    const result =
      request.kind === 'clear'
        ? await clearChat(botId, forget)
        : await deleteMessage(botId, request.messageId, forget);
    return result.ok ? undefined : messageDeleteFailureText(result.failure, bot, t);
  }

  return (
    <DialogForm
      title={t(`delete.${kind}.title`, { bot })}
      cancelLabel={t('delete.cancel')}
      actionLabel={t(`delete.${kind}.action`)}
      isDanger
      onAction={remove}
      data-delete-messages={kind}
    >
      <p>{t(`delete.${kind}.body`)}</p>
      <Checkbox
        isSelected={forget}
        onChange={setForget}
        description={t(forget ? `delete.${kind}.forgetOn` : `delete.${kind}.forgetOff`, { bot })}
        className="mt-4"
        data-forget-memory
      >
        {t(`delete.${kind}.forget`, { bot })}
      </Checkbox>
    </DialogForm>
  );
}
