/*
 * Looks up each built-in agent's command on the search path and pairs the result with an install
 * command for the platform. Missing agents stay in the list with a null path, so callers can offer
 * to install them. Environment, platform and the test for executables can be passed in, which lets
 * a caller ask about another system than the current one.
 */
import {
  findExecutableOnPath,
  searchPathOf,
  type Environment,
  type SearchOptions,
} from '@tovrane/acp-core/executables';
import { BUILTIN_ACP_HARNESSES, type BuiltinHarnessId } from '@tovrane/acp-core/harnesses';
import type { DetectedHarness } from '@tovrane/shared/bridge';

interface InstallCommands {
  windows: string;
  elsewhere: string;
}

const everywhere = (command: string): InstallCommands => ({ windows: command, elsewhere: command });

/** As each agent's maker publishes them. */
const INSTALL_COMMANDS: Record<BuiltinHarnessId, InstallCommands> = {
  'claude-code': everywhere('npm install -g @agentclientprotocol/claude-agent-acp'),
  codex: everywhere('npm install -g @agentclientprotocol/codex-acp'),
  opencode: {
    windows: 'npm install -g opencode-ai',
    elsewhere: 'curl -fsSL https://opencode.ai/install | bash',
  },
  antigravity: {
    windows: 'irm https://antigravity.google/cli/install.ps1 | iex',
    elsewhere: 'curl -fsSL https://antigravity.google/cli/install.sh | bash',
  },
};

interface DetectionOptions extends Pick<SearchOptions, 'platform' | 'isExecutable'> {
  env?: Environment;
}

/** Every coding agent that a connector can run, with how to install the missing ones. */
export function detectLocalHarnesses({
  env = process.env,
  platform = process.platform,
  isExecutable,
}: DetectionOptions = {}): DetectedHarness[] {
  // Worked out once and shared by all lookups, so every agent is judged by the same path.
  const search = { ...searchPathOf(env, platform), platform, isExecutable };
  return BUILTIN_ACP_HARNESSES.map(({ id, label, command }) => {
    const resolvedPath = findExecutableOnPath(command, search) ?? null;
    // Only win32 takes the Windows command; darwin and linux both take the other. For opencode
    // that means npm on Windows and the curl script elsewhere.
    const installCommand = INSTALL_COMMANDS[id][platform === 'win32' ? 'windows' : 'elsewhere'];
    return {
      id,
      label,
      command,
      available: resolvedPath !== null,
      resolvedPath,
      installCommand,
      installHint: installCommand,
    };
  });
}
