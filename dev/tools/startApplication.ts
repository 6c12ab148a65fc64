// What `npm start` does once the packages are there: builds, starts the
// development orchestrator in this process, and opens the application on it.
import { spawn } from 'node:child_process';
import path from 'node:path';
import { parseArgs } from 'node:util';
import { installAgent } from '@tovrane/agent/installAgent';
import { startOrchestrator } from '@tovrane/orchestrator/start';
import type { CredentialBag } from '@tovrane/shared/bridge';
import { applicationProcess } from './applicationProcess';
import { build } from './build';
import { findChromium } from './chromium.mjs';
import { findElectron } from './findElectron';
import { need } from './install.mjs';

const USAGE = `npm start -- [options]
  --signed-out   what a new person sees
  --inspect      lets a debugger attach to the main process`;

const root = path.resolve(import.meta.dirname, '../..');
const folder = path.join(root, 'dist');
const wishes = givenWishes();
const known = knownOrchestrator();
const electron = await findElectron(path.join(folder, 'development/electron'));
if (!electron) need('browser');
const [credentials] = await Promise.all([openOrchestrator(), build({ folder })]);
const agents = path.join(folder, 'development/agents');
installAgent(agents);
const start = applicationProcess({ folder, profile: path.join(folder, 'profile'), credentials });
const application = spawn(
  electron ?? process.execPath,
  [
    ...(wishes.inspect ? ['--inspect'] : []),
    ...start.runtimeArguments,
    start.application,
    ...start.applicationArguments,
  ],
  {
    stdio: 'inherit',
    env: {
      ...process.env,
      PATH: agents + path.delimiter + process.env['PATH'],
      // A login shell would set the search path anew, without the test agent.
      SHELL: '/bin/false',
      ...start.env,
      ...(!electron && { TOVRANE_CHROMIUM: findChromium() }),
      TOVRANE_GREETING: `Tovrane opens in ${electron ? 'Electron' : 'Chromium'}, on ${credentials.orchestratorBaseUrl}`,
    },
  },
);
application.on('exit', (code) => process.exit(code ?? 0));
// The terminal interrupts both; the orchestrator stays until the application has ended.
process.on('SIGINT', () => {});
process.on('SIGTERM', () => application.kill());

async function openOrchestrator(): Promise<CredentialBag> {
  if (known) return { orchestratorBaseUrl: known };
  const { url, account } = await startOrchestrator();
  return {
    orchestratorBaseUrl: url,
    ...(!wishes['signed-out'] && { orchestratorToken: account.signIn() }),
  };
}

function givenWishes() {
  try {
    return parseArgs({
      options: { 'signed-out': { type: 'boolean' }, inspect: { type: 'boolean' } },
    }).values;
  } catch (error) {
    return end(`${(error as Error).message}\n\n${USAGE}`);
  }
}

function knownOrchestrator(): string | undefined {
  const address = process.env['TOVRANE_ORCHESTRATOR_URL'];
  if (!address || (/^https?:\/\//.test(address) && URL.canParse(address))) return address;
  return end(
    `TOVRANE_ORCHESTRATOR_URL has to be an address with http:// or https://; it is ${address}`,
  );
}

function end(problem: string): never {
  console.error(problem);
  process.exit(1);
}
