import RFB from '@novnc/novnc';
import type { ScreenInput } from '../seat/createScreenInput';
import { isFramebufferUpdate, LocalRfbEndpoint } from './LocalRfbEndpoint';
import type { ScreenStreamEnding } from './ScreenStreamClient';
import type { OpenScreenStream } from './useOpenScreenStream';

interface ShowScreenOptions {
  element: HTMLElement;
  botId: string;
  widthPx: number;
  heightPx: number;
  name: string;
  quality: number;
  input: ScreenInput;
  openScreenStream: OpenScreenStream;
  onPicture(): void;
  onEnded(ending: ScreenStreamEnding): void;
  onDisconnected(): void;
}

export type ShownScreen = ReturnType<typeof showScreen>;

/** Draws a bot's screen into the element, and passes on what a person does there. */
export function showScreen({ element, input, ...options }: ShowScreenOptions) {
  const { botId, widthPx, heightPx, name, quality } = options;
  let isInteractive = false;
  let hasPicture = false;

  const endpoint = new LocalRfbEndpoint({
    widthPx,
    heightPx,
    name,
    onProtocolError: (message) => options.onEnded({ kind: 'lost', message }),
    onInput: (message) => {
      if (isInteractive) input.pass(message);
    },
  });
  const viewer = new RFB(element, endpoint);
  viewer.viewOnly = true;
  viewer.scaleViewport = true;
  viewer.resizeSession = false;
  viewer.showDotCursor = true;
  viewer.background = 'transparent';

  function disconnected() {
    stream.close();
    options.onDisconnected();
  }
  viewer.addEventListener('disconnect', disconnected);
  endpoint.start();

  const stream = options.openScreenStream({
    botId,
    quality,
    onRfb(bytes) {
      endpoint.deliver(bytes);
      if (hasPicture || !endpoint.isStreaming || !isFramebufferUpdate(bytes)) return;
      hasPicture = true;
      options.onPicture();
    },
    onEnded: options.onEnded,
  });

  const restore = () => {
    viewer.viewOnly = !isInteractive;
  };
  function letGo() {
    viewer.viewOnly = true;
    // The viewer still thinks that the mouse is pressed, and would drag on.
    if (input.releaseHeldInput()) window.dispatchEvent(new MouseEvent('mouseup', { buttons: 0 }));
  }

  const watchers = new AbortController();
  const watch = { signal: watchers.signal };
  element.addEventListener('focusin', restore, watch);
  element.addEventListener(
    'focusout',
    () => {
      letGo();
      if (document.hasFocus()) restore();
    },
    watch,
  );
  window.addEventListener('focus', restore, watch);
  window.addEventListener('blur', letGo, watch);

  return {
    setQuality: (next: number) => stream.setQuality(next),
    setInteractive(next: boolean): void {
      isInteractive = next;
      if (!next) return letGo();
      restore();
      viewer.focus({ preventScroll: true });
    },
    letGo,
    close(): void {
      letGo();
      stream.close();
      watchers.abort();
      viewer.removeEventListener('disconnect', disconnected);
      endpoint.close(); // the viewer goes with its server
    },
  };
}
