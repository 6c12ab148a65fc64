import type { ApprovalBinding } from '@tovrane/shared/tool-policy';
import { asPlainObject } from '../../messages/jsonValues';

/** What a coding agent on the person's own computer would be given. */
export interface LocalTaskReview {
  connector: string;
  /** `.` is the whole lent folder. */
  folder: string;
  /** Null leaves the choice to the connector. */
  harness: string | null;
  verifyCommand: string | null;
  /** The beginning of the digest that binds the approval to exactly this task. */
  hashPrefix: string | null;
  fullPrompt: string;
}

export function localCodeTaskReview(
  toolName: string,
  input: unknown,
  /** What the approval is bound to, unless the person has changed it. */
  commit: ApprovalBinding['commit'],
): LocalTaskReview | null {
  const args = toolName === 'local_code_task' ? asPlainObject(input) : undefined;
  const read = (name: string) => {
    const value = args?.[name];
    return typeof value === 'string' ? value.trim() : '';
  };
  const goal = read('goal');
  if (!goal) return null;
  const context = read('context');
  const destination = commit?.destinations[0] ?? '';
  const colon = destination.indexOf(':');
  return {
    connector: commit?.account ?? (read('connectorId') || 'local'),
    folder: (colon < 0 ? read('relativeCwd') : destination.slice(colon + 1)) || '.',
    harness: read('harness') || null,
    verifyCommand: read('verifyCommand') || null,
    hashPrefix: commit?.contentRevision.slice(0, 12) ?? null,
    fullPrompt: context ? `${goal}\n\n${context}` : goal,
  };
}
