import { AnnotationMode, type PDFDocumentProxy, type RenderTask } from 'pdfjs-dist';
import { useEffect, useRef, useState } from 'react';
import { useT } from '../../text/translation';
import { PdfPreviewLoading } from './PdfPreviewLoading';

/** A poster or a ribbon of a page would need a canvas larger than there can be. */
const MOST_PIXELS = 2 ** 25;

interface PdfPageProps {
  document: PDFDocumentProxy;
  page: number;
}

export function PdfPage({ document, page: number }: PdfPageProps) {
  const t = useT();
  const canvas = useRef<HTMLCanvasElement>(null);
  const [isDrawn, setDrawn] = useState(false);

  useEffect(() => {
    let drawing: RenderTask | undefined;
    let isShown = true;
    async function draw(target: HTMLCanvasElement) {
      const page = await document.getPage(number);
      if (!isShown) return;
      const { width, height } = page.getViewport({ scale: 1 });
      const room = target.parentElement?.clientWidth ?? width;
      const scale = Math.min(
        (room * devicePixelRatio) / width,
        Math.sqrt(MOST_PIXELS / (width * height)),
      );
      const viewport = page.getViewport({ scale });
      target.width = viewport.width;
      target.height = viewport.height;
      drawing = page.render({
        canvas: target,
        viewport,
        annotationMode: AnnotationMode.DISABLE,
      });
      await drawing.promise;
      if (isShown) setDrawn(true);
    }
    // A page that can't be drawn stays as far as it came; the others may be fine.
    if (canvas.current) draw(canvas.current).catch(() => isShown && setDrawn(true));
    return () => {
      isShown = false;
      drawing?.cancel();
    };
  }, [document, number]);

  return (
    <div>
      {!isDrawn && (
        <PdfPreviewLoading tone="page" label={t('attachments.pdf.loadingPage', { page: number })} />
      )}
      <canvas ref={canvas} className={`w-full ${isDrawn ? 'block' : 'hidden'}`} />
    </div>
  );
}
