/*
 * Asks the main process for the edition when the first listener subscribes and shares that answer
 * through one store. isAsked is never reset, so later subscribers cause no second call.
 */
import type { Edition } from '@tovrane/shared/enums';
import { appBridgeClient } from '../bridge/bridgeClients';
import { createStore, useStore } from '../store/store';

const edition = createStore<Edition | null>(null);
let isAsked = false;

function subscribe(listener: () => void): () => void {
  if (!isAsked) {
    isAsked = true;
    void appBridgeClient.edition().then(edition.set);
  }
  return edition.subscribe(listener);
}

const askedOnce = { get: edition.get, subscribe };

/** Null until the main process has told it. */
export const useEdition = (): Edition | null => useStore(askedOnce);
