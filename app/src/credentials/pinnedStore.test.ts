import type { TokenReadResult } from '@tovrane/shared/bridge';
import { describe, expect, it } from 'vitest';
import { pinnedSignInStore, pinOrchestrator } from './pinnedStore';
import type { TokenStore } from './tokenStore';

describe('the credentials of a cloud build', () => {
  const address = 'https://crew.example';
  const invalid = { status: 'invalid', code: 'INVALID_CREDENTIALS' };

  function openStore(read: TokenReadResult = { status: 'missing' }) {
    const written: unknown[] = [];
    const file: TokenStore = {
      get: () => read,
      set(value) {
        written.push(value);
        return { status: JSON.stringify(value) === '{}' ? 'cleared' : 'saved' };
      },
    };
    return { written, store: pinOrchestrator(file, `${address}/`) };
  }

  it('always carry the pinned address', () => {
    const pinned = { status: 'configured', credentials: { orchestratorBaseUrl: address } };
    expect(openStore().store.get()).toEqual(pinned);
    const elsewhere = { orchestratorBaseUrl: 'https://other.example', orchestratorToken: 't' };
    expect(openStore({ status: 'configured', credentials: elsewhere }).store.get()).toEqual({
      status: 'configured',
      credentials: { orchestratorBaseUrl: address, orchestratorToken: 't' },
    });
  });

  it.each([
    [{ orchestratorBaseUrl: `${address}/`, orchestratorToken: 't' }, { status: 'saved' }, ['t']],
    [{ orchestratorBaseUrl: address }, { status: 'saved' }, [undefined]],
    [{}, { status: 'cleared' }, [undefined]],
    [{ orchestratorBaseUrl: 'https://other.example', orchestratorToken: 't' }, invalid, []],
    [{ orchestratorBaseUrl: 7 }, invalid, []],
  ])('written as %j answer %j', (value, answer, tokens) => {
    const { store, written } = openStore();
    expect(store.set(value)).toEqual(answer);
    expect(written).toEqual(tokens.map((token) => (token ? { orchestratorToken: token } : {})));
  });

  it('do not lock the person out when their file can no longer be decrypted', () => {
    const { store } = openStore({ status: 'error', code: 'STORAGE_ERROR' });
    expect(store.get()).toEqual({ status: 'error', code: 'STORAGE_ERROR' });
    expect(pinnedSignInStore(store, address).get()).toEqual({
      status: 'configured',
      credentials: { orchestratorBaseUrl: address },
    });
  });
});
