// What must not compile: an answer that isn't the one of its channel's method.
import { TOKEN_GET_CHANNEL, UPDATE_GET_CHANNEL, WINDOW_THEME_CHANNEL } from './channels';
import type { guardedIpc } from './guardedIpc';

declare const register: ReturnType<typeof guardedIpc>;

// @ts-expect-error -- no credentials
register(TOKEN_GET_CHANNEL, () => 42);
// @ts-expect-error -- what another area tells
register(UPDATE_GET_CHANNEL, () => ({ status: 'signed-out' }) as const);
// @ts-expect-error -- to this method's callers the usual failures would read as a yes
register(WINDOW_THEME_CHANNEL, () => true);
