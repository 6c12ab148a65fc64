/*
 * Previews an attachment in the pane, choosing the view by its kind. DeliverablePreview first
 * settles whether there is anything to show, by kind and then by size, and only then mounts
 * FilePreview, which loads the file. Pictures, films and PDFs are drawn from the loaded blob
 * itself, while markdown and plain text are first read into a string. That string also feeds the
 * full reader, which CSV tables go without.
 */
import { Button } from '@heroui/react';
import type { DeliverableView } from '@tovrane/shared/work';
import { BookOpen } from 'lucide-react';
import { useState } from 'react';
import { downloadBlob } from '../../files/downloadBlob';
import { FileFilm } from '../../files/FileFilm';
import { FilePicture } from '../../files/FilePicture';
import { attachmentPreviewKind, type PreviewKind } from '../../files/model/attachmentPreviewKind';
import { documentTitle } from '../../files/model/documentTitle';
import { LazyPdfPreview } from '../../files/pdf/LazyPdfPreview';
import { PdfPreviewLoading } from '../../files/pdf/PdfPreviewLoading';
import { DocumentReader } from '../../files/reader/DocumentReader';
import { useAttachmentFile } from '../../files/useAttachmentFile';
import { useFileContent } from '../../files/useFileContent';
import { MarkdownText } from '../../markdown/MarkdownText';
import { useT } from '../../text/translation';
import { CsvPreviewTable } from './CsvPreviewTable';
import { isCsvFile, isTooLargeToPreview } from './deliverablePreviews';

type Attachment = NonNullable<DeliverableView['attachment']>;

/**
 * Kept outside the component so that useFileContent is given the same reader at each render.
 */
const readText = (file: Blob) => file.text();

/** A deliverable's file, looked at where it stands. */
export function DeliverablePreview({ attachment }: { attachment: Attachment }) {
  const t = useT();
  // Both checks need only what the attachment says about itself. They stand before FilePreview
  // because mounting that one asks for the file, so a file of no known kind or one too large isn't
  // loaded for nothing.
  const kind = attachmentPreviewKind(attachment);
  if (kind === null) return <PreviewNote text={t('work.deliverablePane.noPreviewForThisKind')} />;
  if (isTooLargeToPreview(kind, attachment.sizeBytes)) {
    return <PreviewNote text={t('work.deliverablePane.tooLargeToPreviewHere')} />;
  }
  return <FilePreview attachment={attachment} kind={kind} />;
}

const PreviewNote = ({ text }: { text: string }) => (
  <p className="px-2 text-sm text-muted">{text}</p>
);

function FilePreview({ attachment, kind }: { attachment: Attachment; kind: PreviewKind }) {
  const t = useT();
  // Until the file is here, neither file nor failure is set: the section below stays empty and its
  // class hides the bare border.
  const { file, failure } = useAttachmentFile(attachment.id);
  // Passing undefined for the other kinds keeps a film or a PDF from being decoded as text. Their
  // text stays undefined, which also switches off the reader button and the text views below.
  const text = useFileContent(kind === 'markdown' || kind === 'text' ? file : undefined, readText);
  // CSV is a special case of 'text', not a kind of its own. A table has no reader button, and its
  // text goes to CsvPreviewTable in place of the pre element.
  const isTable = kind === 'text' && isCsvFile(attachment);
  if (failure) {
    return (
      <p role="alert" className="px-2 text-sm text-danger">
        {t('work.deliverablePane.thePreviewCouldNotBe')}
      </p>
    );
  }
  return (
    <div className="flex flex-col gap-2">
      {text !== undefined && file && !isTable && (
        <OpenReader
          attachment={attachment}
          format={kind === 'markdown' ? 'markdown' : 'text'}
          text={text}
          file={file}
        />
      )}
      <section
        aria-label={t('work.deliverablePane.preview')}
        data-selectable
        className="min-w-0 overflow-hidden rounded-xl border border-border empty:hidden"
      >
        {file && kind === 'image' && (
          <FilePicture file={file} name={attachment.filename} className="w-full" />
        )}
        {file && kind === 'video' && <FileFilm file={file} className="w-full" />}
        {file && kind === 'pdf' && (
          <div className="h-120 [--pdf-height:30rem]">
            <LazyPdfPreview
              file={file}
              loading={<PdfPreviewLoading label={t('work.deliverablePane.openingPdf')} />}
            />
          </div>
        )}
        {text !== undefined &&
          (kind === 'markdown' ? (
            <MarkdownText source={text} className="p-4 text-sm" />
          ) : isTable ? (
            <CsvPreviewTable text={text} />
          ) : (
            <pre
              tabIndex={0}
              className="max-h-130 overflow-auto p-4 font-mono text-xs wrap-anywhere whitespace-pre-wrap"
            >
              {text}
            </pre>
          ))}
      </section>
    </div>
  );
}

interface OpenReaderProps {
  attachment: Attachment;
  format: 'markdown' | 'text';
  text: string;
  file: Blob;
}

/**
 * Holds only whether the reader is open. Markdown takes its title from documentTitle, which is
 * given the text and the file name; plain text goes by the file name. The download saves the blob
 * that is already loaded, so it needs no second request.
 */
function OpenReader({ attachment: { filename }, format, text, file }: OpenReaderProps) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button
        size="sm"
        variant="tertiary"
        className="ms-2 self-start"
        onPress={() => setOpen(true)}
      >
        <BookOpen />
        {t('reader.openReader')}
      </Button>
      <DocumentReader
        isOpen={isOpen}
        onOpenChange={setOpen}
        document={{
          title: format === 'markdown' ? documentTitle(text, filename) : filename,
          label: t('reader.deliverable'),
          format,
          source: text,
        }}
        onDownload={() => downloadBlob(file, filename)}
      />
    </>
  );
}
