// Which edition this build is, and what the page learns of it.
import type { AppInfo } from '@tovrane/shared/bridge';
import { EDITIONS, type Edition } from '@tovrane/shared/enums';
import { z } from '@tovrane/shared/zod';
import { APP_INFO_CHANNEL } from '../ipc/channels';
import { guardedIpc, type ChannelOptions } from '../ipc/guardedIpc';

export type DesktopEdition =
  | { edition: 'selfhosted' }
  /** The orchestrator's origin, without a path or a trailing slash. */
  | { edition: 'cloud'; orchestratorUrl: string };

/** Under which the packages install this edition. */
export const applicationId = (edition: Edition): string => `com.tovrane.${edition}`;

interface EditionSource {
  packaged: boolean;
  /** The package description; an unpackaged build has none. */
  packageJson?: unknown;
  env: Record<string, string | undefined>;
}

const PackageSchema = z.object({ tovrane: z.looseObject({}) });

/** Throws rather than assume an edition: a wrongly built release must stop at its first launch. */
export function readDesktopEdition({ packaged, packageJson, env }: EditionSource): DesktopEdition {
  const settings = packaged
    ? packagedSettings(packageJson)
    : {
        edition: env['TOVRANE_EDITION']?.trim() || 'selfhosted',
        orchestratorUrl: env['TOVRANE_ORCHESTRATOR_URL'],
      };
  const { edition, orchestratorUrl } = settings;
  if (!isEdition(edition)) {
    throw new Error(`Unknown edition ${JSON.stringify(edition)}; expected "cloud" or "selfhosted"`);
  }
  if (edition === 'selfhosted') return { edition };

  const address = typeof orchestratorUrl === 'string' ? orchestratorUrl.trim() : '';
  if (!URL.canParse(address)) {
    throw new Error(
      packaged
        ? 'A cloud build needs its orchestrator URL (tovrane.orchestratorUrl in package.json)'
        : 'TOVRANE_EDITION=cloud needs TOVRANE_ORCHESTRATOR_URL',
    );
  }
  // The session token travels there with every request. Only a developer's own
  // machine may take it in clear.
  const { protocol, origin } = new URL(address);
  if (protocol !== 'https:' && (packaged || protocol !== 'http:')) {
    throw new Error(`The cloud orchestrator URL must be https://, got ${JSON.stringify(address)}`);
  }
  return { edition, orchestratorUrl: origin };
}

function isEdition(value: unknown): value is Edition {
  return (EDITIONS as readonly unknown[]).includes(value);
}

function packagedSettings(packageJson: unknown): Record<string, unknown> {
  const settings = settingsBlock(packageJson);
  if (settings) return settings;
  throw new Error(
    'This build has no edition: package.json carries no "tovrane" block. ' +
      'Package it with app/packaging/cloud.mjs or app/packaging/selfhosted.mjs.',
  );
}

/** Whether a release of this build was signed for macOS, which updates only signed apps. */
export function isMacSigned(packageJson: unknown): boolean {
  return settingsBlock(packageJson)?.['macSigned'] === true;
}

/** What the packaging wrote into the package description. */
function settingsBlock(packageJson: unknown): Record<string, unknown> | undefined {
  return PackageSchema.safeParse(packageJson).data?.tovrane;
}

interface AppInfoOptions extends ChannelOptions {
  info: { edition: Edition; version: string };
}

export function registerAppInfoIpc({ info, ...channels }: AppInfoOptions): void {
  const answer: AppInfo = { status: 'ok', ...info };
  guardedIpc(channels)(APP_INFO_CHANNEL, () => answer);
}
