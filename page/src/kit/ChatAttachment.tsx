import { CloseButton } from '@heroui/react';
import { createContext, createElement, useContext, type ComponentProps } from 'react';
import { attachmentIconFor } from './attachmentIconFor';
import { joinClasses, withClasses } from './classNames';
import { part } from './part';

interface Attachment {
  mimeType?: string;
  name?: string;
}

const AttachmentContext = createContext<Attachment>({});

type Status = 'default' | 'warning' | 'danger';

const STATUS_LOOKS: Record<Status, string> = {
  default: 'border-border',
  warning: 'border-warning/50 [&_[data-slot=chat-attachment-size]]:text-warning-soft-foreground',
  danger: 'border-danger/50 [&_[data-slot=chat-attachment-size]]:text-danger',
};

interface ChatAttachmentProps extends ComponentProps<'div'>, Attachment {
  status?: Status;
}

function ChatAttachmentRoot({
  mimeType,
  name,
  status = 'default',
  className,
  ...props
}: ChatAttachmentProps) {
  return (
    <AttachmentContext value={{ mimeType, name }}>
      <div
        data-slot="chat-attachment"
        data-status={status}
        title={name}
        {...props}
        className={joinClasses(
          'flex max-w-64 min-w-0 items-center gap-2 rounded-xl border bg-surface p-1.5 pe-2',
          STATUS_LOOKS[status],
          className,
        )}
      />
    </AttachmentContext>
  );
}

function ChatAttachmentIcon({ className, children, ...props }: ComponentProps<'div'>) {
  const { mimeType, name } = useContext(AttachmentContext);
  return (
    <div
      data-slot="chat-attachment-icon"
      {...props}
      className={joinClasses(
        'flex size-8 shrink-0 items-center justify-center overflow-clip rounded-lg bg-default text-muted',
        className,
      )}
    >
      {children ?? createElement(attachmentIconFor(mimeType, name), { size: 16 })}
    </div>
  );
}

function ChatAttachmentName({ className, children, ...props }: ComponentProps<'span'>) {
  const { name } = useContext(AttachmentContext);
  return (
    <span
      data-slot="chat-attachment-name"
      {...props}
      className={joinClasses('truncate text-sm', className)}
    >
      {children ?? name}
    </span>
  );
}

const ChatAttachmentRemove = ({ className, ...props }: ComponentProps<typeof CloseButton>) => (
  <CloseButton
    data-slot="chat-attachment-remove"
    {...props}
    className={withClasses(className, 'size-6 shrink-0 bg-transparent data-hovered:bg-default')}
  />
);

/** A file that belongs to a message, before or after it is sent. */
export const ChatAttachment = Object.assign(ChatAttachmentRoot, {
  Icon: ChatAttachmentIcon,
  Info: part('div', 'chat-attachment-info', 'flex min-w-0 flex-1 flex-col'),
  Name: ChatAttachmentName,
  Size: part('span', 'chat-attachment-size', 'truncate text-xs text-muted'),
  Remove: ChatAttachmentRemove,
});

export const ChatAttachmentGroup = part(
  'div',
  'chat-attachment-group',
  'flex flex-wrap items-center gap-2',
);
