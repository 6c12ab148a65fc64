import { useEffect, useState } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { isAbortError, toApiFailure, type ApiFailure } from '../api/apiFailure';
import { downloadAttachment } from '../api/attachments';

interface AttachmentFile {
  file?: Blob;
  failure?: ApiFailure;
}

const NOTHING_YET: AttachmentFile = {};

/** The bytes of an attachment, fetched for one view and given up with it. */
export function useAttachmentFile(id: string, isWanted = true): AttachmentFile {
  const client = useApiClient();
  const [answer, setAnswer] = useState(NOTHING_YET);
  useEffect(() => {
    if (!isWanted) return undefined;
    const view = new AbortController();
    const settle = (settled: AttachmentFile) => {
      if (!view.signal.aborted) setAnswer(settled);
    };
    downloadAttachment(client, id, view.signal).then(
      (file) => settle({ file }),
      (error: unknown) => {
        if (!isAbortError(error)) settle({ failure: toApiFailure(error) });
      },
    );
    return () => {
      view.abort();
      setAnswer(NOTHING_YET);
    };
  }, [client, id, isWanted]);
  return answer;
}
