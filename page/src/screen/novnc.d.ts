declare module '@novnc/novnc' {
  /** What the screen uses of the viewer. It removes what it drew when its channel closes. */
  export default class RFB extends EventTarget {
    constructor(target: HTMLElement, channel: object);
    viewOnly: boolean;
    scaleViewport: boolean;
    resizeSession: boolean;
    showDotCursor: boolean;
    background: string;
    focus(options?: FocusOptions): void;
  }
}
