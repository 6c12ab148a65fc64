import { describe, expect, it } from 'vitest';
import { readDesktopEdition } from './edition';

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
