import type { ApiClient } from '../api/ApiClient';
import { toApiFailure } from '../api/apiFailure';
import { deleteAttachment, uploadAttachment } from '../api/attachments';
import { uploadFailure, validateUpload } from '../composer/model/uploadError';
import { rowAttachment } from '../messages/mergeAttachments';
import type { RowAttachment } from '../messages/transcriptRow';
import { createStore } from '../store/store';
import type { StagedUpload } from './conversationState';

/** The files that can go with a message now. */
export const readyAttachmentIds = (uploads: readonly StagedUpload[]): string[] =>
  uploads.flatMap(({ status, remoteId }) => (status === 'ready' && remoteId ? [remoteId] : []));

const isAmong =
  (attachmentIds: readonly string[]) =>
  ({ remoteId }: StagedUpload): boolean =>
    remoteId !== undefined && attachmentIds.includes(remoteId);

export type StagedUploads = ReturnType<typeof createStagedUploads>;

/** Files that the person has chosen for the next message. Each goes up at once. */
export function createStagedUploads(client: ApiClient) {
  const uploads = createStore<readonly StagedUpload[]>([]);
  const running = new Map<string, AbortController>();
  /** What a sent message shows of its files, until the orchestrator's own record is loaded. */
  const uploaded = new Map<string, RowAttachment>();

  const find = (localId: string) => uploads.get().find((upload) => upload.localId === localId);
  const drop = (isDropped: (upload: StagedUpload) => boolean) =>
    uploads.set(uploads.get().filter((upload) => !isDropped(upload)));
  const change = (localId: string, changes: Partial<StagedUpload>) =>
    uploads.set(
      uploads
        .get()
        .map((upload) => (upload.localId === localId ? { ...upload, ...changes } : upload)),
    );

  async function stage(file: File): Promise<void> {
    const localId = crypto.randomUUID();
    const error = validateUpload(file);
    const staged: StagedUpload = error
      ? { localId, file, status: 'error', error }
      : { localId, file, status: 'uploading' };
    uploads.set([...uploads.get(), staged]);
    if (error) return;

    const controller = new AbortController();
    running.set(localId, controller);
    try {
      const attachment = await uploadAttachment(client, file, controller.signal);
      if (!find(localId)) return discard(attachment.id);
      uploaded.set(attachment.id, rowAttachment(attachment));
      change(localId, { status: 'ready', remoteId: attachment.id });
    } catch (failure) {
      change(localId, { status: 'error', error: uploadFailure(toApiFailure(failure)) });
    } finally {
      running.delete(localId);
    }
  }

  /** What stays behind on the orchestrator expires there. */
  const discard = (attachmentId: string) =>
    void deleteAttachment(client, attachmentId).catch(() => {});

  function removePending(localId: string): void {
    const upload = find(localId);
    drop((other) => other.localId === localId);
    running.get(localId)?.abort();
    if (upload?.status === 'ready' && upload.remoteId) discard(upload.remoteId);
  }

  function stageFiles(files: readonly File[]): void {
    for (const file of files) void stage(file);
  }

  return {
    uploads,
    stageFiles,
    removePending,
    retryPending(localId: string): void {
      const upload = find(localId);
      if (!upload) return;
      drop((other) => other.localId === localId);
      stageFiles([upload.file]);
    },
    /** While their message is on its way, no other one can take these files. */
    setLeaving(attachmentIds: readonly string[], isLeaving: boolean): void {
      for (const upload of uploads.get().filter(isAmong(attachmentIds))) {
        change(upload.localId, { status: isLeaving ? 'leaving' : 'ready' });
      }
    },
    /** Takes away the files that a message has taken along. */
    claimPending(attachmentIds: readonly string[]): void {
      if (attachmentIds.length > 0) drop(isAmong(attachmentIds));
    },
    attachmentsOf: (attachmentIds: readonly string[]): RowAttachment[] =>
      attachmentIds.flatMap((id) => uploaded.get(id) ?? []),
  };
}
