import { desktopAuthScheme } from '@tovrane/shared/auth';
import { EDITIONS } from '@tovrane/shared/enums';
import { BUILT_FILES } from '@tovrane/tools/build';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { applicationId, readDesktopEdition } from './edition';

const orchestratorUrl = 'https://crew.example';
const outside = process.env['TOVRANE_ORCHESTRATOR_URL'];
beforeAll(() => {
  process.env['TOVRANE_ORCHESTRATOR_URL'] = orchestratorUrl;
});
afterAll(() => {
  if (outside === undefined) delete process.env['TOVRANE_ORCHESTRATOR_URL'];
  else process.env['TOVRANE_ORCHESTRATOR_URL'] = outside;
});

it.each(EDITIONS)(
  'the %s package starts as its edition, with every built file',
  async (edition) => {
    const { default: configuration } = await import(`../../packaging/${edition}.mjs`);
    const packageJson = configuration.extraMetadata;
    expect(readDesktopEdition({ packaged: true, packageJson, env: {} })).toEqual(
      edition === 'cloud' ? { edition, orchestratorUrl } : { edition },
    );
    expect(configuration.appId).toBe(applicationId(edition));
    expect(configuration.protocols[0].schemes).toEqual([desktopAuthScheme(edition)]);

    const folders = configuration.files.map((pattern: string) => pattern.replace('**/*', ''));
    const left = BUILT_FILES.filter(
      (file) => !folders.some((folder: string) => file.startsWith(folder)),
    );
    expect(left).toEqual([]);
  },
);
