import { Button } from '@heroui/react';
import { ListTodo } from 'lucide-react';
import { MarkdownText } from '../../markdown/MarkdownText';
import { useT } from '../../text/translation';
import { parseTaskBrief } from './parseTaskBrief';

interface TaskBriefCardProps {
  text: string;
  taskId: string;
  timeLabel: string;
  onOpenTask(taskId: string): void;
}

/** The message that gave the bot a task. */
export function TaskBriefCard({ text, taskId, timeLabel, onOpenTask }: TaskBriefCardProps) {
  const t = useT();
  const { title, context, body } = parseTaskBrief(text);
  return (
    <article
      data-task-brief={taskId}
      title={timeLabel}
      className="ms-auto w-fit max-w-[72%] min-w-60 rounded-2xl bg-accent-soft px-4 py-3"
    >
      <p className="flex items-center gap-1.5 text-sm font-medium text-accent-soft-foreground">
        <ListTodo aria-hidden className="size-4" />
        {t('work.taskBriefCard.taskStarted')}
      </p>
      {title && (
        <h3 dir="auto" className="mt-1 font-semibold" data-selectable>
          {title}
        </h3>
      )}
      {context && (
        <p className="text-sm text-muted">
          <bdi>{context}</bdi>
        </p>
      )}
      {body && <MarkdownText source={body} className="mt-1.5" />}
      <Button
        size="sm"
        variant="ghost"
        onPress={() => onOpenTask(taskId)}
        className="-ms-2 mt-1.5 h-7 px-2 text-accent-soft-foreground"
      >
        {t('work.taskBriefCard.openTask')}
      </Button>
    </article>
  );
}
