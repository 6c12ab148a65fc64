import { useState } from 'react';
import { useT } from '../text/translation';
import { CannotBeShown } from './CannotBeShown';
import { useFileSource } from './useFileSource';

export function FileFilm({ file, className }: { file: Blob; className: string }) {
  const t = useT();
  const [isBroken, setBroken] = useState(false);
  const source = useFileSource(file);
  return isBroken ? (
    <CannotBeShown problem={t('attachments.previewFailed')} />
  ) : (
    <video ref={source} controls onError={() => setBroken(true)} className={className} />
  );
}
