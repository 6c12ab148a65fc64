import { MarkdownText } from '../../markdown/MarkdownText';
import { useT } from '../../text/translation';
import { documentBodyWithoutTitle } from '../model/documentTitle';

const MARKDOWN_EXCERPT = 2000;
const TEXT_EXCERPT = 1200;

interface DocumentPreviewCardProps {
  title: string;
  format: 'markdown' | 'text';
  /** The beginning of the document; absent while it loads. */
  source: string | undefined;
  meta?: string;
  onOpen(): void;
}

/** A document with its first lines, like a sheet that lies on a desk. */
export function DocumentPreviewCard({
  title,
  format,
  source,
  meta,
  onOpen,
}: DocumentPreviewCardProps) {
  const t = useT();
  return (
    <div data-document-preview className="tovrane-doc-card">
      {/* Laid over the sheet and not around it, since a document may hold buttons itself. */}
      <button
        type="button"
        aria-label={t('reader.open', { title })}
        onClick={onOpen}
        className="tovrane-doc-card-button"
      />
      <span dir="auto" className="tovrane-doc-card-title">
        {title}
      </span>
      {meta && <span className="text-xs text-muted">{meta}</span>}
      <div aria-hidden inert className="tovrane-doc-card-sheet">
        {source === undefined ? (
          <div className="h-[92px]" />
        ) : format === 'markdown' ? (
          <MarkdownText source={documentBodyWithoutTitle(source).slice(0, MARKDOWN_EXCERPT)} />
        ) : (
          <div dir="auto" className="font-mono wrap-anywhere whitespace-pre-wrap">
            {source.slice(0, TEXT_EXCERPT)}
          </div>
        )}
      </div>
    </div>
  );
}
