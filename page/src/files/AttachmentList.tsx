import type { PartRenderers } from '../messages/partRenderers';
import { AttachmentCard } from './AttachmentCard';

/** The files of a message, on the side of who sent them, each with the task that it was filed under. */
export const AttachmentList: PartRenderers['Attachments'] = ({
  attachments,
  filedTask,
  onOpenTask,
}) =>
  attachments.length > 0 && (
    <div className="flex flex-col gap-2 [align-items:inherit]">
      {attachments.map((attachment) => {
        const task = onOpenTask && filedTask?.(attachment.id);
        return (
          <div key={attachment.id} className="flex max-w-full flex-col gap-1 [align-items:inherit]">
            <AttachmentCard attachment={attachment} />
            {task && (
              <button
                type="button"
                onClick={() => onOpenTask(task.taskId)}
                className="flex max-w-full cursor-pointer gap-1 px-1 text-start text-sm text-muted hover:text-foreground"
              >
                <span className="rtl:-scale-x-100">→</span>
                <span dir="auto" className="truncate">
                  {task.title}
                </span>
              </button>
            )}
          </div>
        );
      })}
    </div>
  );
