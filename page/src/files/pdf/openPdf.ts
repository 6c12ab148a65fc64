import { getDocument, PDFWorker, type PDFDocumentLoadingTask } from 'pdfjs-dist';
// oxlint-disable-next-line import/default -- ?raw gives the text of the module
import workerSource from 'pdfjs-dist/build/pdf.worker.min.mjs?raw';
import scanSource from 'pdfjs-dist/wasm/jbig2_nowasm_fallback.js?raw';
import jpeg2000Source from 'pdfjs-dist/wasm/openjpeg_nowasm_fallback.js?raw';

// The page is opened from a file, and such a page can fetch nothing that lies beside it. So
// all that the renderer would load while it works comes along in the page's own code.

const scriptAddress = (...source: string[]) =>
  URL.createObjectURL(new Blob(source, { type: 'text/javascript' }));

let worker: PDFWorker | undefined;
let decoderFolder: string | undefined;

/** Installs the one worker that reads every PDF of this window. */
function ensurePdfWorker(): PDFWorker {
  if (worker) return worker;
  const address = scriptAddress('URL.revokeObjectURL(import.meta.url);\n', workerSource);
  const port = new Worker(address, { type: 'module' });
  port.addEventListener('error', () => URL.revokeObjectURL(address));
  worker = PDFWorker.create({ port });
  return worker;
}

/**
 * The address of a “folder” of picture decoders. The renderer adds a file name, which ends up
 * behind the #, and by which the one script there gives what that file would.
 */
function createDecoderFolder(): string {
  const addresses = {
    'jbig2_nowasm_fallback.js': scriptAddress(scanSource),
    'openjpeg_nowasm_fallback.js': scriptAddress(jpeg2000Source),
  };
  const script = `
    const name = import.meta.url.split('#/')[1];
    export default (await import(${JSON.stringify(addresses)}[name])).default;`;
  return `${scriptAddress(script)}#/`;
}

export function openPdf(data: ArrayBuffer): PDFDocumentLoadingTask {
  decoderFolder ??= createDecoderFolder();
  return getDocument({
    data,
    worker: ensurePdfWorker(),
    wasmUrl: decoderFolder,
    // The page's policy refuses compiled code.
    useWasm: false,
    useWorkerFetch: false,
    cMapUrl: './',
    BinaryDataFactory: CharacterMaps,
  });
}

class CharacterMaps {
  async fetch({ filename }: { filename: string }) {
    const { characterMap } = await import('./characterMap');
    return characterMap(filename);
  }
}
