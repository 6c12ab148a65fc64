import { Button, Modal } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useCallback } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useAnswer } from '../../api/useAnswer';
import { listDeliverables } from '../../api/work';
import { RequestDialog, useCloseDialog } from '../../kit/RequestDialog';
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
  const close = useCloseDialog();
  const deliverables = useDeliverableCount(bot.id);
  const act = (choice: (botId: string) => void) => () => {
    close();
    choice(bot.id);
  };
  return (
    <Modal.Dialog aria-label={t('bots.deleteLabel', { name: bot.name })}>
      <Modal.Header>
        <Modal.Heading>{t('bots.deleteTitle', { name: bot.name })}</Modal.Heading>
      </Modal.Header>
      <Modal.Body>
        <p>{botDeleteConsequence(deliverables, t)}</p>
        <p className="mt-3 text-muted">{t('bots.botRowMenu.toKeepItsConversationAnd')}</p>
      </Modal.Body>
      <Modal.Footer>
        <Button variant="tertiary" onPress={close}>
          {t('bots.botRowMenu.cancel')}
        </Button>
        <Button variant="secondary" onPress={act(onHide)}>
          {t('bots.botRowMenu.hideFromSidebar')}
        </Button>
        <Button variant="danger-soft" onPress={act(onDelete)}>
          {t('bots.botRowMenu.delete')}
        </Button>
      </Modal.Footer>
    </Modal.Dialog>
  );
}

export const botDeleteConsequence = (deliverables: number | null, t: Translate): string =>
  deliverables
    ? t('bots.delete.consequenceWith', { count: deliverables })
    : t('bots.delete.consequence');

/** Null until it is known, and for good when it cannot be found out. */
function useDeliverableCount(botId: string): number | null {
  const answer = useAnswer(
    useCallback((client: ApiClient) => listDeliverables(client, { botId, limit: 1 }), [botId]),
  );
  return typeof answer === 'object' ? answer.total : null;
}
