// What `npm start` does once the packages are there: builds, starts the
// development orchestrator in this process, and opens the application on it.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { installAgent } from '@tovrane/agent/installAgent';
import { startOrchestrator } from '@tovrane/orchestrator/start';
import type { CredentialBag } from '@tovrane/shared/bridge';
import { applicationProcess } from './applicationProcess';
import { build } from './build';
import { requireChromium } from './chromium.mjs';
import { ownRuntime } from './macRuntime';

const root = path.resolve(import.meta.dirname, '../..');
const folder = path.join(root, 'dist');
const { values: wishes } = parseArgs({ options: { 'signed-out': { type: 'boolean' } } });

const [credentials] = await Promise.all([openOrchestrator(), build({ folder })]);
const electron = findElectron();
const agents = path.join(folder, 'development/agents');
installAgent(agents);
const start = applicationProcess({ folder, profile: path.join(folder, 'profile'), credentials });
const application = spawn(
  electron ?? process.execPath,
  [...start.runtimeArguments, start.application, ...start.applicationArguments],
  {
    stdio: 'inherit',
    env: {
      ...process.env,
      PATH: agents + path.delimiter + process.env['PATH'],
      // A login shell would set the search path anew, without the test agent.
      SHELL: '/bin/false',
      ...start.env,
      ...(!electron && { TOVRANE_CHROMIUM: requireChromium() }),
    },
  },
);
console.log(
  `Tovrane opens in ${electron ? 'Electron' : 'Chromium'}, on ${credentials.orchestratorBaseUrl}`,
);
application.on('exit', (code) => process.exit(code ?? 0));
// The terminal interrupts both; the orchestrator stays until the application has ended.
process.on('SIGINT', () => {});
process.on('SIGTERM', () => application.kill());

async function openOrchestrator(): Promise<CredentialBag> {
  const known = process.env['TOVRANE_ORCHESTRATOR_URL'];
  if (known) return { orchestratorBaseUrl: known };
  const { url, account } = await startOrchestrator();
  return {
    orchestratorBaseUrl: url,
    ...(!wishes['signed-out'] && { orchestratorToken: account.signIn() }),
  };
}

/** Electron's program, fetched when it isn't there yet; without a screen it would not start. */
function findElectron(): string | undefined {
  const hasScreen =
    process.platform !== 'linux' || process.env['DISPLAY'] || process.env['WAYLAND_DISPLAY'];
  if (!hasScreen) return undefined;
  const electron = path.join(root, 'node_modules/electron');
  const program = (): string | undefined => {
    const named = path.join(electron, 'path.txt');
    if (!existsSync(named)) return undefined;
    const file = path.join(electron, 'dist', readFileSync(named, 'utf8'));
    return existsSync(file) ? file : undefined;
  };
  if (!program()) spawnSync(process.execPath, [path.join(electron, 'install.js')]);
  const found = program();
  if (!found || process.platform !== 'darwin') return found;
  const { version } = JSON.parse(readFileSync(path.join(electron, 'package.json'), 'utf8'));
  try {
    return ownRuntime(found, path.join(folder, 'development/electron', version));
  } catch (error) {
    console.warn('The browser may return to the application of another clone.', error);
    return found;
  }
}
