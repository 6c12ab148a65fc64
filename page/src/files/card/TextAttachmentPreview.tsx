import { documentTitle } from '../model/documentTitle';
import { useAttachmentFile } from '../useAttachmentFile';
import { useFileContent } from '../useFileContent';
import { DocumentPreviewCard } from './DocumentPreviewCard';

const EXCERPT_BYTES = 16_384;

const readExcerpt = (file: Blob) => file.slice(0, EXCERPT_BYTES).text();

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
  const excerpt = useFileContent(file, readExcerpt);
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
