/*
 * Hands a title and a body to the desktop and turns its callbacks into the events click, close and
 * failed.
 */
import type { Notification, NotificationEvents } from './api';
import { desktop } from './desktop';
import { emitterOf } from './emitter';

export class HostNotification extends emitterOf<NotificationEvents>() implements Notification {
  static isSupported = (): boolean => true;
  readonly #title: string;
  readonly #body: string;

  constructor({ title = '', body = '' }: { title?: string; body?: string } = {}) {
    super();
    this.#title = title;
    this.#body = body;
  }

  show(): void {
    // Nothing is shown before this call, so listeners can be added first.
    desktop.notify(this.#title, this.#body, {
      onClick: () => this.emit('click'),
      onClose: () => this.emit('close'),
      onFailure: () => this.emit('failed'),
    });
  }
}
