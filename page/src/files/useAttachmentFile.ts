import { useEffect, useState } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { toApiFailure, type ApiFailure } from '../api/apiFailure';
import { downloadAttachment } from '../api/attachments';
import { useCrew } from '../live/CrewContext';
import { keepAsking } from '../store/keepAsking';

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
    const { signal } = view;
    const download = () => downloadAttachment(client, id, signal);
    const refused = (error: unknown) => setAnswer({ failure: toApiFailure(error) });
    void keepAsking(download, askAgain, signal, refused).then((file) => {
      if (file && !signal.aborted) setAnswer({ file });
    });
    return () => {
      view.abort();
      setAnswer(NOTHING_YET);
    };
  }, [client, askAgain, id, isWanted]);
  return answer;
}
