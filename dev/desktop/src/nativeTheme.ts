/*
 * Holds the theme that the application chose and the system's preference as last reported, and
 * derives from both whether colours are dark. Choosing a theme passes it to every open page, and
 * 'updated' is emitted only when the derived answer changes.
 */
import type { NativeTheme } from './api';
import { emitterOf } from './emitter';
import { openContents, type PageContents } from './pageContents';

class HostTheme extends emitterOf<{ updated: [] }>() implements NativeTheme {
  #source: NativeTheme['themeSource'] = 'system';
  /** Light until a page has told what the system prefers. */
  #systemIsDark = false;

  get shouldUseDarkColors(): boolean {
    return this.#source === 'system' ? this.#systemIsDark : this.#source === 'dark';
  }

  get themeSource(): NativeTheme['themeSource'] {
    return this.#source;
  }

  set themeSource(source: NativeTheme['themeSource']) {
    // Taken before the change: on a dark system, going from 'system' to 'dark' emits nothing,
    // going to 'light' does.
    const wasDark = this.shouldUseDarkColors;
    this.#source = source;
    for (const contents of openContents) showTheme(contents).catch(() => {});
    if (this.shouldUseDarkColors !== wasDark) this.emit('updated');
  }

  /** A page sees the system's choice only while it isn't told another. */
  reportSystem(dark: boolean): void {
    if (this.#source !== 'system' || dark === this.#systemIsDark) return;
    this.#systemIsDark = dark;
    this.emit('updated');
  }
}

export const nativeTheme = new HostTheme();

export async function showTheme(contents: PageContents): Promise<void> {
  const { themeSource } = nativeTheme;
  const value = themeSource === 'system' ? '' : themeSource;
  // Contents without a page attached have no session yet, and nothing is sent.
  await contents.session?.send('Emulation.setEmulatedMedia', {
    features: [{ name: 'prefers-color-scheme', value }],
  });
}
