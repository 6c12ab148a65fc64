// How a built application is started from the outside, in Electron or on the host.
import path from 'node:path';
import type { CredentialBag } from '@tovrane/shared/bridge';

interface ApplicationStart {
  /** The folder that `build` wrote. */
  folder: string;
  profile: string;
  /** Left out, the profile stays as it is. */
  credentials?: CredentialBag;
}

/** The arguments for the program that runs it, and what the environment adds. */
export function applicationProcess({ folder, profile, credentials }: ApplicationStart) {
  return {
    runtimeArguments: ['--require', path.join(folder, 'development/credentials.cjs')],
    application: folder,
    applicationArguments: [`--user-data-dir=${profile}`],
    env: credentials ? { TOVRANE_CREDENTIALS: JSON.stringify(credentials) } : {},
  };
}
