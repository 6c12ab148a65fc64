import { PreviewLoadingStatus } from '../PreviewLoadingStatus';

/**
 * What a page of a PDF takes up, from before it is there: the dialog must not jump. Where
 * there is less room than that, --pdf-height says how much.
 */
export const PDF_BOX = 'min-h-[var(--pdf-height,60vh)] w-[min(860px,85vw)] max-w-full';

interface PdfPreviewLoadingProps {
  label: string;
  /** On the dialog, or on a page, which is white in the dark theme too. */
  tone?: 'overlay' | 'page';
}

export const PdfPreviewLoading = ({ label, tone = 'overlay' }: PdfPreviewLoadingProps) => (
  <div
    data-pdf-preview-loading
    className={`flex items-center justify-center ${PDF_BOX} ${
      tone === 'page' ? 'text-black' : 'text-muted'
    }`}
  >
    <PreviewLoadingStatus label={label} />
  </div>
);
