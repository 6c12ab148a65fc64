import type { BotStatus } from '@tovrane/shared/enums';
import type { ToolInfo } from '@tovrane/shared/rest';
import type { CodingTaskProgress } from '../messages/codingTaskProgress';
import { rowToolCalls } from '../messages/findExchangeMessage';
import type { TranscriptRowModel } from '../messages/transcriptRow';
import type { Translate } from '../text/createTranslation';
import { nativeTool } from '../tools/model/nativeTools';
import { humanizeToolName, toolTitle } from '../tools/model/toolNames';

interface Work {
  rows: readonly TranscriptRowModel[];
  status: BotStatus | undefined;
  tools: ReadonlyMap<string, ToolInfo>;
  codingProgress: ReadonlyMap<string, CodingTaskProgress>;
}

/** What the bot is doing right now, in a few words. */
export function workingPhase(
  { rows, status, tools, codingProgress }: Work,
  translate: Translate,
): string {
  const growing = rows.findLast(({ live }) => live);
  const calls = growing ? rowToolCalls(growing) : [];
  const running = calls.findLast((call) => call.status === 'running');
  const progress = running && codingProgress.get(running.toolCallId);
  const call = running ?? (status === 'ACTING' ? calls.at(-1) : undefined);
  const codingText = progress && codingPhase(progress, translate);
  if (codingText) return codingText;
  return call
    ? toolWorkingPhase(call.toolName, tools, translate)
    : statusWorkingText(status, translate);
}

const statusWorkingText = (status: BotStatus | undefined, translate: Translate) =>
  translate(status === 'THINKING' ? 'working.thinking' : 'working.working');

function codingPhase(progress: CodingTaskProgress, translate: Translate): string | undefined {
  const { kind, connectorName: connector, step, maxSteps: max } = progress;
  if (kind === 'waiting_local_permission') {
    return connector
      ? translate('working.waitingLocalPermission', { connector })
      : translate('working.waitingLocalPermissionGeneric');
  }
  const action = kind === 'step' ? toolTitle(progress, translate) : undefined;
  if (!action) return undefined;
  return max > 0
    ? translate('working.codingStep', { step, max, action })
    : translate('working.localCodingStep', { step, action });
}

function toolWorkingPhase(
  name: string,
  tools: ReadonlyMap<string, ToolInfo>,
  translate: Translate,
): string {
  const sourceEnd = name.indexOf('__');
  if (sourceEnd > 0) {
    return translate('working.usingTool', { source: humanizeToolName(name.slice(0, sourceEnd)) });
  }
  const phase = nativeTool(name)?.phase;
  return phase ? translate(phase) : (tools.get(name)?.label ?? translate('working.working'));
}
