import type { TaskDetailResponse } from '@tovrane/shared/work';
import { MessageSquare } from 'lucide-react';
import { addTaskNote } from '../../api/work';
import { IconButton } from '../../kit/IconButton';
import { Timeline } from '../../kit/Timeline';
import { useOpenConversation } from '../../navigation/useOpenConversation';
import { timeAgoText } from '../../text/timeAgoText';
import { useT } from '../../text/translation';
import { workUsageText } from '../workUsageText';
import { EnterField } from './EnterField';
import { taskEventMessageBot, taskEventQuote, taskEventText } from './taskEventText';
import type { SendChange } from './useWorkDetail';

/** What has happened to a task, the latest first, and room for a note of one's own. */
export function TaskActivity({ task, change }: { task: TaskDetailResponse; change: SendChange }) {
  const t = useT();
  const openConversation = useOpenConversation();
  const usage = workUsageText(task.usage, t);

  return (
    <>
      {usage && <p className="px-2 text-xs text-muted">{t('work.usage.used', { usage })}</p>}
      <EnterField
        rememberedAs={`note on ${task.id}`}
        label={t('work.taskDetailsPane.addANote')}
        onEnter={(text) => change((client) => addTaskNote(client, task.id, text))}
      />
      <Timeline density="compact" className="px-2 pt-1">
        {task.events.map((event) => {
          const botId = taskEventMessageBot(event, task);
          const quote = taskEventQuote(event);
          return (
            <Timeline.Item key={event.id}>
              <Timeline.Rail />
              <Timeline.Content>
                <div className="flex items-start gap-1">
                  <p className="min-w-0 flex-1 break-words">
                    <strong className="font-medium">{event.actorLabel}</strong>{' '}
                    {taskEventText(event, t)}{' '}
                    <span className="text-muted">· {timeAgoText(event.createdAt, t)}</span>
                  </p>
                  {botId !== null && (
                    <IconButton
                      label={t('work.taskDetailsPane.openTheMessage')}
                      className="-my-1 size-7"
                      onPress={() => openConversation(botId, event.messageId)}
                    >
                      <MessageSquare />
                    </IconButton>
                  )}
                </div>
                {quote !== undefined && (
                  <blockquote
                    data-selectable
                    dir="auto"
                    className="mt-1 rounded-lg bg-default px-2.5 py-1.5 break-words whitespace-pre-wrap"
                  >
                    {quote}
                  </blockquote>
                )}
              </Timeline.Content>
            </Timeline.Item>
          );
        })}
      </Timeline>
    </>
  );
}
