/*
 * Asks whether a bot should be deleted, says what that means for its deliverables and offers
 * hiding as the milder way. The request wraps the bot, and null keeps the dialog closed. While the
 * question is shown, a small query finds out how many deliverables there are, and the text becomes
 * more exact once the number is known.
 */
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useCallback } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { listDeliverables } from '../../api/work';
import { DialogForm } from '../../kit/DialogForm';
import { RequestDialog } from '../../kit/RequestDialog';
import { useAnswer } from '../../live/useAnswer';
import type { Translate } from '../../text/createTranslation';
import { useT } from '../../text/translation';

interface Choices {
  onHide(botId: string): void;
  onDelete(botId: string): void;
}

interface DeleteBotDialogProps extends Choices {
  request: { bot: BotWithSandbox } | null;
  onClose(): void;
}

/** Asks before a bot goes for good, and offers to hide it instead. */
export function DeleteBotDialog({ request, onClose, ...choices }: DeleteBotDialogProps) {
  return (
    <RequestDialog request={request} isGrave onClose={onClose}>
      {({ bot }) => <DeleteBotQuestion bot={bot} {...choices} />}
    </RequestDialog>
  );
}

function DeleteBotQuestion({ bot, onHide, onDelete }: Choices & { bot: BotWithSandbox }) {
  const t = useT();
  const deliverables = useDeliverableCount(bot.id);
  // Both actions drop the callback's result, so the form does not wait for the hiding or deletion
  // and gets no failure text from it.
  return (
    <DialogForm
      title={t('bots.deleteTitle', { name: bot.name })}
      label={t('bots.deleteLabel', { name: bot.name })}
      cancelLabel={t('bots.botRowMenu.cancel')}
      otherAction={{
        label: t('bots.botRowMenu.hideFromSidebar'),
        onAction: async () => void onHide(bot.id),
      }}
      actionLabel={t('bots.botRowMenu.delete')}
      isDanger
      onAction={async () => void onDelete(bot.id)}
    >
      <p>{botDeleteConsequence(deliverables, t)}</p>
      <p className="mt-3 text-muted">{t('bots.botRowMenu.toKeepItsConversationAnd')}</p>
    </DialogForm>
  );
}

/**
 * Null and 0 are both falsy, so an unknown count and no deliverables give the same general
 * sentence. A count of 3 gives the one that names the number.
 */
const botDeleteConsequence = (deliverables: number | null, t: Translate): string =>
  deliverables
    ? t('bots.delete.consequenceWith', { count: deliverables })
    : t('bots.delete.consequence');

/** Null until it is known, and for good when it cannot be found out. */
function useDeliverableCount(botId: string): number | null {
  // One item is enough to ask for, as only `total` is read. `useCallback` keeps the same function
  // between renders until the bot changes.
  const answer = useAnswer(
    useCallback((client: ApiClient) => listDeliverables(client, { botId, limit: 1 }), [botId]),
  );
  return typeof answer === 'object' ? answer.total : null;
}
