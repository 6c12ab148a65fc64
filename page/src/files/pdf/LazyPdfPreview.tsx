import { lazy, Suspense, type ReactNode } from 'react';

// The PDF renderer weighs more than the rest of the page.
const PdfPreview = lazy(() => import('./pdfPreview'));

interface LazyPdfPreviewProps {
  file: Blob;
  /** Shown while the renderer itself is loaded. */
  loading: ReactNode;
}

export const LazyPdfPreview = ({ file, loading }: LazyPdfPreviewProps) => (
  <Suspense fallback={loading}>
    <PdfPreview file={file} />
  </Suspense>
);
