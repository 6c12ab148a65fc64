import { useEffect, useRef, useState } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { isAbortError, isRetryableCode, toApiFailure, type ApiFailure } from '../../api/apiFailure';
import { downloadAttachment } from '../../api/attachments';
import { downloadBlob } from '../downloadBlob';

export interface AttachmentDownload {
  isRunning: boolean;
  failure: ApiFailure | undefined;
  /** The orchestrator won't give the file any more, however often it is asked. */
  isUnavailable: boolean;
  start(): void;
}

/** Saves an attachment on the person's computer. Leaving its card gives the download up. */
export function useAttachmentDownload(id: string, filename: string): AttachmentDownload {
  const client = useApiClient();
  const running = useRef<AbortController>(null);
  const [isRunning, setRunning] = useState(false);
  const [failure, setFailure] = useState<ApiFailure>();
  useEffect(() => () => running.current?.abort(), []);

  async function start() {
    if (running.current) return;
    const download = new AbortController();
    running.current = download;
    setRunning(true);
    setFailure(undefined);
    try {
      const file = await downloadAttachment(client, id, download.signal);
      if (!download.signal.aborted) downloadBlob(file, filename);
    } catch (error) {
      if (!isAbortError(error)) setFailure(toApiFailure(error));
    }
    running.current = null;
    setRunning(false);
  }

  return {
    isRunning,
    failure,
    isUnavailable: failure !== undefined && !isRetryableCode(failure.code),
    start: () => void start(),
  };
}
