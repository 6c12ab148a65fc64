// What tools are called in front of people.
import type { CodingTaskProgress } from '../../messages/codingTaskProgress';
import type { Translate } from '../../text/createTranslation';
import { nativeTool } from './nativeTools';

/** `GMAIL_SEND_EMAIL` reads “Gmail send email”. */
export function humanizeToolName(name: string): string {
  const words = name.replace(/[_-]+/g, ' ').trim().toLowerCase();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

/** What a coding task is doing in its present step. */
export function toolTitle(
  { toolName, action, target }: CodingTaskProgress,
  translate: Translate,
): string | undefined {
  if (!toolName) return action;
  const key = toolName === 'finish_task' ? 'tools.coding.wrappingUp' : nativeTool(toolName)?.title;
  const title = key ? translate(key) : humanizeToolName(toolName);
  return target ? `${title} · ${target}` : title;
}
