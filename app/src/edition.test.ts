import type { TokenReadResult } from '@tovrane/shared/bridge';
import { describe, expect, it } from 'vitest';
import { readDesktopEdition } from './edition';
import { pinnedSignInStore, pinOrchestrator } from './pinnedStore';
import type { TokenStore } from './tokenStore';

const packaged = (tovrane?: unknown) => ({ packaged: true, packageJson: { tovrane }, env: {} });
const unpackaged = (edition?: string, url?: string) => ({
  packaged: false,
  env: { TOVRANE_EDITION: edition, TOVRANE_ORCHESTRATOR_URL: url },
});
const cloud = (orchestratorUrl: string) => ({ edition: 'cloud', orchestratorUrl });

describe('the edition of a build', () => {
  it.each([
    [unpackaged(), { edition: 'selfhosted' }],
    [unpackaged(' cloud ', ' http://localhost:3000/x '), cloud('http://localhost:3000')],
    [packaged(cloud('https://crew.example:8443/path/?q')), cloud('https://crew.example:8443')],
    [packaged({ ...cloud('https://a.example'), edition: 'selfhosted' }), { edition: 'selfhosted' }],
  ])('is read from %j', (source, edition) => {
    expect(readDesktopEdition(source)).toEqual(edition);
  });

  it.each([
    [packaged(), 'carries no "tovrane" block'],
    [packaged({ edition: 'Cloud' }), 'Unknown edition "Cloud"; expected "cloud" or "selfhosted"'],
    [packaged({}), 'Unknown edition undefined;'],
    [packaged(cloud('')), 'A cloud build needs its orchestrator URL'],
    [unpackaged('cloud'), 'TOVRANE_EDITION=cloud needs TOVRANE_ORCHESTRATOR_URL'],
    [packaged(cloud('http://a.example')), 'must be https://, got "http://a.example"'],
    [unpackaged('cloud', 'ftp://a.example'), 'must be https://, got "ftp://a.example"'],
  ])('stops the start when it is wrong: %j', (source, message) => {
    expect(() => readDesktopEdition(source)).toThrow(message);
  });
});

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
