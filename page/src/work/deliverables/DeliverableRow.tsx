import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { DeliverableView, ProjectWithCounts } from '@tovrane/shared/work';
import { File, Link2, MessageSquareText, type LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { attachmentKind } from '../../files/model/attachmentKind';
import { fileTypeArtwork } from '../../files/model/fileTypeArtwork';
import type { Translate } from '../../text/createTranslation';
import { dayText } from '../../text/dateFormat';
import { formatByteSize } from '../../text/formatByteSize';
import { useT } from '../../text/translation';
import { BotName } from '../BotName';
import { ProjectDot } from '../frame/ProjectDot';
import { WORK_CARD, workCardId } from '../frame/workCard';
import { WORK_VIEW_ICONS } from '../model/workIcons';

interface DeliverableRowProps {
  item: DeliverableView;
  bot: BotWithSandbox | undefined;
  project: ProjectWithCounts | undefined;
  isSelected: boolean;
  onOpen(item: DeliverableView): void;
}

export function DeliverableRow({ item, bot, project, isSelected, onOpen }: DeliverableRowProps) {
  const t = useT();
  const { attachment, task, goal } = item;
  const { label, Icon } = kindOf(item, t);
  const artwork = attachment && fileTypeArtwork(attachment);
  const isUnfiled = !item.taskId && !item.goalId && !item.projectId;
  return (
    <button
      type="button"
      id={workCardId(item.id)}
      aria-pressed={isSelected}
      data-deliverable={item.id}
      onClick={() => onOpen(item)}
      className={`${WORK_CARD} gap-3 p-4`}
    >
      <span aria-hidden className="grid size-8 shrink-0 place-items-center text-muted">
        {artwork ? <img src={artwork} alt="" className="size-8" /> : <Icon className="size-5" />}
      </span>
      <span className="flex min-w-0 flex-1 flex-col">
        <span className="text-xs text-muted">{label}</span>
        <span dir="auto" className="truncate font-medium">
          {item.title}
        </span>
        {item.summary && (
          <span dir="auto" className="mt-0.5 line-clamp-2 text-sm text-muted">
            {item.summary}
          </span>
        )}
        <span className="mt-2 flex flex-wrap items-center gap-x-2.5 gap-y-1 text-xs text-muted">
          {bot && <BotName bot={bot} className="max-w-32" />}
          <span>{dayText(item.createdAt)}</span>
          {attachment && <span>{formatByteSize(attachment.sizeBytes)}</span>}
          {task && <FiledUnder Icon={WORK_VIEW_ICONS.tasks}>{task.title}</FiledUnder>}
          {goal && <FiledUnder Icon={WORK_VIEW_ICONS.goals}>{goal.title}</FiledUnder>}
          {project && (
            <span className="flex min-w-0 items-center gap-1.5">
              <ProjectDot project={project} />
              <span dir="auto" className="truncate">
                {project.name}
              </span>
            </span>
          )}
          {isUnfiled && <span className="opacity-70">{t('work.deliverablesView.unfiled')}</span>}
        </span>
      </span>
    </button>
  );
}

function kindOf(
  { kind, attachment }: DeliverableView,
  t: Translate,
): { label: string; Icon: LucideIcon } {
  if (kind === 'LINK') return { label: t('work.deliverablesView.link'), Icon: Link2 };
  if (kind === 'MESSAGE') {
    return { label: t('work.deliverablesView.message'), Icon: MessageSquareText };
  }
  return attachment
    ? attachmentKind(attachment)
    : { label: t('attachments.kind.file'), Icon: File };
}

const FiledUnder = ({ Icon, children }: { Icon: LucideIcon; children: ReactNode }) => (
  <span className="flex max-w-40 min-w-0 items-center gap-1 rounded-full bg-default px-2 py-0.5">
    <Icon aria-hidden className="size-3 shrink-0" />
    <span dir="auto" className="truncate">
      {children}
    </span>
  </span>
);
