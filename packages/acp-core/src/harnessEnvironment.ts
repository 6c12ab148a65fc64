import { environmentNames, type Environment } from './executables';

/** What only the connector may know. */
const CONNECTOR_ONLY_ENV = ['TOVRANE_CONNECTOR_TOKEN'];

/** The environment of a coding agent, which runs whatever its model thinks of. */
export function harnessEnvironment(env: Environment, platform?: NodeJS.Platform): Environment {
  const hidden = CONNECTOR_ONLY_ENV.flatMap((name) => environmentNames(env, name, platform));
  return Object.fromEntries(Object.entries(env).filter(([name]) => !hidden.includes(name)));
}
