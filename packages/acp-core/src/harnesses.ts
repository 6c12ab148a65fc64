// The coding agents that a connector can run, and which of them this computer has.
import path from 'node:path';
import type { LocalConnectorHarnessId } from '@tovrane/shared/connectors';
import { findExecutableOnPath, type SearchOptions } from './executables';
import { parseCommandLine } from './parseCommandLine';

export type BuiltinHarnessId = Exclude<LocalConnectorHarnessId, 'custom'>;

export interface HarnessCommand<Id = LocalConnectorHarnessId> {
  id: Id;
  label: string;
  command: string;
  args: readonly string[];
}

interface InstalledHarness extends HarnessCommand<BuiltinHarnessId> {
  resolvedPath: string;
}

export const BUILTIN_ACP_HARNESSES: readonly HarnessCommand<BuiltinHarnessId>[] = [
  { id: 'claude-code', label: 'Claude Code', command: 'claude-agent-acp', args: [] },
  { id: 'codex', label: 'Codex', command: 'codex-acp', args: [] },
  { id: 'opencode', label: 'OpenCode', command: 'opencode', args: ['acp'] },
  { id: 'antigravity', label: 'Antigravity', command: 'agy', args: ['acp'] },
];

export function resolveHarnessCommand(
  id: LocalConnectorHarnessId,
  customCommand?: string,
): HarnessCommand {
  const builtin = BUILTIN_ACP_HARNESSES.find((harness) => harness.id === id);
  if (builtin) return builtin;
  if (!customCommand?.trim()) throw new Error('Custom harness requires a non-empty command.');
  const [command = '', ...args] = parseCommandLine(customCommand);
  return { id: 'custom', label: path.basename(command), command, args };
}

/** In the order of the table, whatever the order of the search path. */
export function detectInstalledHarnesses(options?: SearchOptions): InstalledHarness[] {
  return BUILTIN_ACP_HARNESSES.flatMap((harness) => {
    const resolvedPath = findExecutableOnPath(harness.command, options);
    return resolvedPath === undefined ? [] : [{ ...harness, resolvedPath }];
  });
}
