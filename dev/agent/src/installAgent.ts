import { chmodSync, mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';

export const AGENT = path.join(import.meta.dirname, 'agent.mjs');

/** Puts the test agent into a folder for the search path, under a real one's name. */
export function installAgent(folder: string, name = 'claude-agent-acp'): void {
  mkdirSync(folder, { recursive: true });
  if (process.platform === 'win32') {
    writeFileSync(path.join(folder, `${name}.cmd`), `@"${process.execPath}" "${AGENT}" %*\r\n`);
    return;
  }
  const file = path.join(folder, name);
  writeFileSync(file, `#!/bin/sh\nexec "${process.execPath}" "${AGENT}" "$@"\n`);
  chmodSync(file, 0o755);
}
