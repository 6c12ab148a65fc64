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

const RFB_BELL = Uint8Array.of(2);

/** Draws a bot's screen into the element, and passes on what a person does there. */
export function showScreen({ element, input, ...options }: ShowScreenOptions) {
  const { botId, widthPx, heightPx, name, quality } = options;
  let isInteractive = false;
  let current = openViewer();
  /** Its picture stays until there is a new one above it. */
  let former: ReturnType<typeof openViewer> | undefined;

  function openViewer() {
    let isOn = true;
    const place = element.appendChild(document.createElement('div'));
    place.className = 'absolute inset-0';
    const endpoint = new LocalRfbEndpoint({
      widthPx,
      heightPx,
      name,
      onProtocolError(message) {
        if (isOn) options.onEnded({ kind: 'lost', message });
      },
      onInput(message) {
        if (isInteractive) input.pass(message);
      },
    });
    const rfb = new RFB(place, endpoint);
    rfb.viewOnly = !isInteractive;
    rfb.scaleViewport = true;
    rfb.resizeSession = false;
    rfb.showDotCursor = true;
    rfb.background = 'transparent';
    rfb.addEventListener('disconnect', () => {
      if (!isOn) return;
      stream.close();
      options.onDisconnected();
    });
    endpoint.start();
    return {
      rfb,
      endpoint,
      place,
      pictures: 0,
      /** From now on it may fail without a word. */
      turnOff: () => (isOn = false),
      turnOn: () => (isOn = true),
      close() {
        isOn = false;
        endpoint.close(); // the viewer goes with its server
        place.remove();
      },
    };
  }

  /** A viewer in the middle of a picture would take the next one for the rest of it, and fail. */
  function restart(): void {
    const viewer = current;
    viewer.turnOff();
    let isReady = false;
    viewer.rfb.addEventListener('bell', () => (isReady = true), { once: true });
    viewer.endpoint.deliver(RFB_BELL);
    queueMicrotask(() => {
      if (isReady) return void viewer.turnOn();
      former?.close();
      former = viewer;
      current = openViewer();
      if (viewer.place.contains(document.activeElement)) current.rfb.focus({ preventScroll: true });
    });
  }

  const stream = options.openScreenStream({
    botId,
    quality,
    onRfb(bytes) {
      const { endpoint } = current;
      endpoint.deliver(bytes);
      if (!endpoint.isStreaming || !isFramebufferUpdate(bytes)) return;
      current.pictures += 1;
      if (current.pictures === 1) options.onPicture();
      // A viewer begins with a picture once it has drawn the one before.
      if (current.pictures !== 2) return;
      former?.close();
      former = undefined;
    },
    onRestart: restart,
    onEnded: options.onEnded,
  });

  const restore = () => {
    current.rfb.viewOnly = !isInteractive;
  };
  function letGo() {
    current.rfb.viewOnly = true;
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
      current.rfb.focus({ preventScroll: true });
    },
    letGo,
    close(): void {
      letGo();
      stream.close();
      watchers.abort();
      former?.close();
      current.close();
    },
  };
}
