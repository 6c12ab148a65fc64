import type { ApiFailure } from '../../api/apiFailure';
import { useT } from '../../text/translation';
import { documentTitle } from '../model/documentTitle';
import type { NamedFile } from '../model/fileName';
import { PreviewLoadingStatus } from '../PreviewLoadingStatus';
import { DocumentReader } from '../reader/DocumentReader';
import { PreviewFailure } from './PreviewFailure';
import { PREVIEW_KIND_LABEL_KEYS } from './previewKindLabels';
import type { PreviewText } from './readPreviewText';

interface AttachmentReaderProps {
  attachment: NamedFile;
  format: 'markdown' | 'text';
  content: PreviewText | undefined;
  failure: ApiFailure | undefined;
  onClose(): void;
  onSave: (() => void) | undefined;
}

export function AttachmentReader({
  attachment: { filename },
  format,
  content,
  failure,
  onClose,
  onSave,
}: AttachmentReaderProps) {
  const t = useT();
  return (
    <DocumentReader
      isOpen
      onOpenChange={(isOpen) => !isOpen && onClose()}
      document={{
        title: format === 'markdown' && content ? documentTitle(content.text, filename) : filename,
        label: t(PREVIEW_KIND_LABEL_KEYS[format]),
        format,
        source: content?.text ?? null,
      }}
      status={
        failure ? (
          <PreviewFailure failure={failure} />
        ) : (
          !content && <PreviewLoadingStatus label={t('attachments.loadingPreview')} />
        )
      }
      footer={content?.isCut && t('attachments.truncated')}
      onDownload={onSave}
    />
  );
}
