import { Button, Dropdown } from '@heroui/react';
import { Copy, Download, Ellipsis } from 'lucide-react';
import type { ReactNode } from 'react';
import { copyWithFallback } from '../../kit/copyWithFallback';
import { Sheet, SheetCloseButton } from '../../kit/Sheet';
import { MarkdownText } from '../../markdown/MarkdownText';
import { useT } from '../../text/translation';
import { documentBodyWithoutTitle } from '../model/documentTitle';

interface ReaderDocument {
  title: string;
  /** What kind of document it is. */
  label: string;
  format: 'markdown' | 'text';
  /** Null while it loads. */
  source: string | null;
}

interface DocumentReaderProps {
  isOpen: boolean;
  onOpenChange(isOpen: boolean): void;
  document: ReaderDocument;
  /** Stands where the text would. */
  status?: ReactNode;
  footer?: ReactNode;
  onDownload?: () => void;
}

/** A document over the whole window, set for reading. */
export function DocumentReader({
  isOpen,
  onOpenChange,
  document,
  status,
  footer,
  onDownload,
}: DocumentReaderProps) {
  const t = useT();
  return (
    <Sheet
      isOpen={isOpen}
      onOpenChange={onOpenChange}
      aria-label={t('reader.labelFor', { title: document.title })}
      className="tovrane-reader"
    >
      <header className="tovrane-sheet-bar window-drag gap-4">
        <div className="flex-1">
          <SheetCloseButton
            label={t('reader.close')}
            onPress={() => onOpenChange(false)}
            className="window-no-drag"
          />
        </div>
        <p className="truncate text-sm text-muted">{document.label}</p>
        <div className="flex flex-1 justify-end">
          <DocumentActions document={document} onDownload={onDownload} />
        </div>
      </header>
      <div className="scrollbar min-h-0 flex-1 overflow-y-auto px-6">
        <article
          data-selectable
          className="tovrane-reader-sheet mx-auto max-w-[680px] pt-10 pb-24 text-lg"
        >
          <h2
            dir="auto"
            className="tovrane-reader-title mb-8 text-[2rem] leading-tight font-semibold tracking-tight wrap-anywhere text-balance"
          >
            {document.title}
          </h2>
          {status || <DocumentText document={document} />}
          {footer && <p className="mt-10 text-sm text-muted">{footer}</p>}
        </article>
      </div>
    </Sheet>
  );
}

function DocumentText({ document: { source, format } }: { document: ReaderDocument }) {
  if (source === null) return null;
  return format === 'markdown' ? (
    <MarkdownText source={documentBodyWithoutTitle(source)} />
  ) : (
    <pre
      dir="auto"
      className="font-mono text-base leading-relaxed wrap-anywhere whitespace-pre-wrap"
    >
      {source}
    </pre>
  );
}

function DocumentActions({
  document: { source, format },
  onDownload,
}: Pick<DocumentReaderProps, 'document' | 'onDownload'>) {
  const t = useT();
  const disabled = [...(source === null ? ['copy'] : []), ...(onDownload ? [] : ['download'])];
  const copyLabel = t(format === 'markdown' ? 'reader.copyMarkdown' : 'reader.copy');
  return (
    <Dropdown>
      <Button
        isIconOnly
        variant="secondary"
        aria-label={t('reader.more')}
        className="tovrane-sheet-button window-no-drag size-10 rounded-full bg-surface text-foreground shadow-surface"
      >
        <Ellipsis className="size-4" />
      </Button>
      <Dropdown.Popover placement="bottom end">
        <Dropdown.Menu
          disabledKeys={disabled}
          onAction={(action) => {
            if (action === 'copy') void copyWithFallback(source ?? '');
            else onDownload?.();
          }}
        >
          <Dropdown.Item id="copy" textValue={copyLabel}>
            <Copy aria-hidden className="size-4 text-muted" />
            {copyLabel}
          </Dropdown.Item>
          <Dropdown.Item id="download" textValue={t('reader.download')}>
            <Download aria-hidden className="size-4 text-muted" />
            {t('reader.download')}
          </Dropdown.Item>
        </Dropdown.Menu>
      </Dropdown.Popover>
    </Dropdown>
  );
}
