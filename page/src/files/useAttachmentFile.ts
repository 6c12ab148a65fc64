import { useEffect, useState } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { isAbortError, toApiFailure, type ApiFailure } from '../api/apiFailure';
import { downloadAttachment } from '../api/attachments';
import { useCrew } from '../live/CrewContext';

interface AttachmentFile {
  file?: Blob;
  failure?: ApiFailure;
}

const NOTHING_YET: AttachmentFile = {};

/** The bytes of an attachment, fetched for one view and given up with it. What can pass is tried again. */
export function useAttachmentFile(id: string, isWanted = true): AttachmentFile {
  const client = useApiClient();
  const { askAgain } = useCrew();
  const [answer, setAnswer] = useState(NOTHING_YET);
  useEffect(() => {
    if (!isWanted) return undefined;
    const view = new AbortController();
    const settle = (settled: AttachmentFile) => {
      if (!view.signal.aborted) setAnswer(settled);
    };
    async function fetchFile(refusals: number): Promise<void> {
      try {
        settle({ file: await downloadAttachment(client, id, view.signal) });
      } catch (error) {
        if (isAbortError(error)) return;
        settle({ failure: toApiFailure(error) });
        const isWorthIt = await askAgain(error, refusals + 1);
        if (isWorthIt && !view.signal.aborted) await fetchFile(refusals + 1);
      }
    }
    void fetchFile(0);
    return () => {
      view.abort();
      setAnswer(NOTHING_YET);
    };
  }, [client, askAgain, id, isWanted]);
  return answer;
}
