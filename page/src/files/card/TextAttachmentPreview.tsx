import { useEffect, useState } from 'react';
import { documentTitle } from '../model/documentTitle';
import { useAttachmentFile } from '../useAttachmentFile';
import { DocumentPreviewCard } from './DocumentPreviewCard';

const EXCERPT_BYTES = 16_384;

interface TextAttachmentPreviewProps {
  attachment: { id: string; filename: string };
  format: 'markdown' | 'text';
  meta: string;
  onOpen(): void;
}

export function TextAttachmentPreview({
  attachment: { id, filename },
  format,
  meta,
  onOpen,
}: TextAttachmentPreviewProps) {
  const { file } = useAttachmentFile(id);
  const excerpt = useExcerpt(file);
  return (
    <DocumentPreviewCard
      title={
        format === 'markdown' && excerpt !== undefined ? documentTitle(excerpt, filename) : filename
      }
      format={format}
      source={excerpt}
      meta={meta}
      onOpen={onOpen}
    />
  );
}

function useExcerpt(file: Blob | undefined): string | undefined {
  const [excerpt, setExcerpt] = useState<string>();
  useEffect(() => {
    let isCurrent = true;
    void file
      ?.slice(0, EXCERPT_BYTES)
      .text()
      .then((text) => isCurrent && setExcerpt(text));
    return () => {
      isCurrent = false;
      setExcerpt(undefined);
    };
  }, [file]);
  return excerpt;
}
