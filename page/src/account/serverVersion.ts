import { HealthResponseSchema } from '@tovrane/shared/rest';
import { askOrchestrator } from './orchestratorAddress';

/** Which release the orchestrator runs; null when it doesn't say. */
export async function fetchServerVersion(
  address: string,
  request?: typeof fetch,
): Promise<string | null> {
  try {
    const answer = await askOrchestrator(address, '/health', request);
    return answer.ok ? HealthResponseSchema.parse(await answer.json()).version : null;
  } catch {
    return null;
  }
}

const RELEASE = /^(\d+)\.(\d+)\.(\d+)$/;

/** False as well when one of them is no release, such as a build of somebody's own. */
export function isVersionOlder(version: string, other: string): boolean {
  const [one, two] = [version, other].map((text) => RELEASE.exec(text)?.slice(1).map(Number));
  if (!one || !two) return false;
  const differing = one.findIndex((number, place) => number !== two[place]);
  return differing >= 0 && one[differing]! < two[differing]!;
}
