import { isRetryableCode, toApiFailure } from '../api/apiFailure';
import type { AskAgain } from '../store/createLoader';
import type { Store } from '../store/store';
import {
  reconnectDelayMs,
  waitFor,
  type LiveConnectionState,
  type WsClientOptions,
} from './WsClient';

/**
 * For what the room relies on and nobody would ask for again: after what can pass, in growing
 * pauses, and only while there is a connection. A new one ends the pause. Whoever signs in again gets
 * one, too, and before that no question would help.
 */
export function createAskAgain(
  connection: Store<LiveConnectionState>,
  wait: WsClientOptions['wait'] = waitFor,
): AskAgain {
  const isConnected = () => connection.get().status === 'connected';

  return async (error, refusals) => {
    const { code } = toApiFailure(error);
    const isSignedOut = code === 'UNAUTHORIZED';
    if (!isSignedOut && !isRetryableCode(code)) return false;
    const pause = new AbortController();
    const { signal } = pause;
    const unfollow = connection.subscribe(() => {
      if (isConnected()) pause.abort();
    });
    if (!isSignedOut) await wait(reconnectDelayMs(refusals), signal);
    if ((isSignedOut || !isConnected()) && !signal.aborted) {
      await new Promise((resolve) => signal.addEventListener('abort', resolve));
    }
    unfollow();
    return true;
  };
}
