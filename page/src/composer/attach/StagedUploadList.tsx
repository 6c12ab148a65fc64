import { Button } from '@heroui/react';
import { withoutDirectionMarks } from '@tovrane/shared/file-name';
import { CircleAlert, X } from 'lucide-react';
import type { StagedUpload } from '../../chat/conversationState';
import { ChatAttachment } from '../../kit/ChatAttachment';
import { IconButton } from '../../kit/IconButton';
import { Spinner } from '../../kit/Spinner';
import { formatByteSize } from '../../text/formatByteSize';
import { useT } from '../../text/translation';
import { uploadErrorTone } from '../model/uploadError';

interface StagedUploadActions {
  onRemove(localId: string): void;
  onRetry(localId: string): void;
}

interface StagedUploadListProps extends StagedUploadActions {
  uploads: readonly StagedUpload[];
}

/** Files on their way into a message. */
export function StagedUploadList({ uploads, ...actions }: StagedUploadListProps) {
  const t = useT();
  if (uploads.length === 0) return null;
  return (
    <ul aria-label={t('attachments.pending')} className="flex flex-wrap gap-2">
      {uploads.map((upload) => (
        <StagedUploadRow key={upload.localId} upload={upload} {...actions} />
      ))}
    </ul>
  );
}

interface StagedUploadRowProps extends StagedUploadActions {
  upload: StagedUpload;
}

function StagedUploadRow({ upload, onRemove, onRetry }: StagedUploadRowProps) {
  const t = useT();
  const { localId, file, status, error } = upload;
  const name = withoutDirectionMarks(file.name);
  const isFailed = status === 'error';
  return (
    <li className="max-w-full min-w-0">
      <ChatAttachment
        name={name}
        mimeType={file.type}
        status={isFailed ? uploadErrorTone(error?.code) : 'default'}
        className="max-w-80"
      >
        <ChatAttachment.Icon />
        <ChatAttachment.Info>
          <ChatAttachment.Name />
          <ChatAttachment.Size className="flex items-center gap-1 whitespace-normal">
            {status === 'uploading' && <Spinner color="current" className="size-3" />}
            {isFailed && <CircleAlert aria-hidden size={12} className="shrink-0" />}
            <span className="line-clamp-2">
              {status === 'uploading' && t('attachments.uploading')}
              {status === 'ready' && formatByteSize(file.size)}
              {isFailed && (error?.message ?? t('attachments.uploadFailed'))}
            </span>
          </ChatAttachment.Size>
        </ChatAttachment.Info>
        {isFailed && (
          <Button size="sm" variant="ghost" onPress={() => onRetry(localId)}>
            {t('attachments.retry')}
          </Button>
        )}
        <IconButton
          label={t('attachments.remove', { name })}
          placement="top"
          className="size-6 min-w-6 rounded-full text-muted"
          onPress={() => onRemove(localId)}
        >
          <X aria-hidden />
        </IconButton>
      </ChatAttachment>
    </li>
  );
}
