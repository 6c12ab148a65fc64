import { Button } from '@heroui/react';
import type { TaskDetailResponse } from '@tovrane/shared/work';
import { MessageSquare, Play } from 'lucide-react';
import { deleteTask, startTask, updateTask } from '../../api/work';
import { OptionSelect } from '../../kit/OptionSelect';
import { usePressed } from '../../kit/usePressed';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useOpenConversation } from '../../navigation/useOpenConversation';
import { useT } from '../../text/translation';
import { useBotOptions } from '../workOptions';
import { ConfirmDeleteButton } from './ConfirmDeleteButton';
import type { SendChange } from './useWorkDetail';

/** What can be done with a task as it stands. */
export function TaskActions({ task, change }: { task: TaskDetailResponse; change: SendChange }) {
  const t = useT();
  const { closeTask } = useRoomNavigation();
  const openConversation = useOpenConversation();
  const botOptions = useBotOptions();
  const { isBusy, press } = usePressed();
  const { id, status, assigneeBotId } = task;
  // A bot that is gone can't be started, nor talked to.
  const assignee = botOptions.find((bot) => bot.id === assigneeBotId);

  const start = () => change((client) => startTask(client, id, crypto.randomUUID()));
  const assignAndStart = async (botId: string) =>
    (await change((client) => updateTask(client, id, { assigneeBotId: botId }))) && start();

  async function remove() {
    if (await change((client) => deleteTask(client, id))) closeTask(id);
  }

  return (
    <footer className="flex flex-wrap items-center gap-2 border-t border-separator p-3">
      {status === 'TODO' && assignee && (
        <Button size="sm" isPending={isBusy} onPress={() => void press('start', start)}>
          <Play />
          {t('work.taskDetailsPane.start')}
        </Button>
      )}
      {status === 'TODO' && !assignee && botOptions.length > 0 && (
        <AssignAndStartPicker
          bots={botOptions}
          isDisabled={isBusy}
          onPick={(botId) => void press('start', () => assignAndStart(botId))}
        />
      )}
      {assignee && (
        <Button
          size="sm"
          variant="tertiary"
          onPress={() => openConversation(assignee.id, task.lastLinkedMessageId)}
        >
          <MessageSquare />
          <span className="@max-sm:sr-only">{t('work.taskDetailsPane.openConversation')}</span>
        </Button>
      )}
      <ConfirmDeleteButton
        label={t('work.goalDetailsPane.delete')}
        consequence={t('work.taskDetailsPane.deleteItAndItsSubtasks')}
        onConfirm={remove}
      />
    </footer>
  );
}

interface AssignAndStartPickerProps {
  bots: ReturnType<typeof useBotOptions>;
  isDisabled: boolean;
  onPick(botId: string): void;
}

function AssignAndStartPicker({ bots, isDisabled, onPick }: AssignAndStartPickerProps) {
  const t = useT();
  return (
    <OptionSelect
      label={t('work.taskDetailsPane.assignAndStart')}
      value={null}
      options={bots}
      noneLabel={t('work.taskDetailsPane.assignStart')}
      isDisabled={isDisabled}
      onChange={(botId) => botId && onPick(botId)}
      className="min-w-36"
    />
  );
}
