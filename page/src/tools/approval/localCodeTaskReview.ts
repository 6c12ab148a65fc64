import type { ApprovalBinding } from '@tovrane/shared/tool-policy';
import { asPlainObject } from '../../messages/jsonValues';
import { translate } from '../../text/translation';
import type { ToolField } from '../model/toolFields';
import { requestFields } from '../model/requestFields';

/** What a coding agent on the person's own computer would be given. */
export interface LocalTaskReview {
  fullPrompt: string;
  fields: ToolField[];
}

export function localCodeTaskReview(
  toolName: string,
  input: unknown,
  /** What the approval is bound to, unless the person has changed it. */
  commit: ApprovalBinding['commit'],
): LocalTaskReview | null {
  const args = (toolName === 'local_code_task' && asPlainObject(input)) || {};
  const told = new Set<string>();
  const read = (name: string) => {
    const value = args[name];
    const text = typeof value === 'string' ? value.trim() : '';
    if (text) told.add(name);
    return text;
  };
  const goal = read('goal');
  if (!goal) return null;
  const context = read('context');
  const [destination = ''] = commit?.destinations ?? [];
  const colon = destination.indexOf(':');
  const relativeCwd = read('relativeCwd');
  const folder = (colon < 0 ? relativeCwd : destination.slice(colon + 1)) || '.';
  if (folder !== relativeCwd) told.delete('relativeCwd');
  const connector = read('connectorId');
  const harness = read('harness');
  const verifyCommand = read('verifyCommand');

  const fields = [
    row('connector', commit?.account ?? (connector || 'local')),
    folder === '.' ? row('folder', text('rootFolder'), { isQuiet: true }) : row('folder', folder),
    harness ? row('harness', harness) : row('harness', text('defaultHarness'), { isQuiet: true }),
  ];
  if (commit && connector) fields[0]!.note = connector;
  if (verifyCommand) fields.push(row('verify', verifyCommand, { isCode: true }));
  // The beginning of the digest that binds the approval to exactly this task.
  if (commit) fields.push(row('boundHash', commit.contentRevision.slice(0, 12)));
  return {
    fullPrompt: context ? `${goal}\n\n${context}` : goal,
    fields: [...fields, ...requestFields(args, told)],
  };
}

type Fact =
  | 'connector'
  | 'folder'
  | 'rootFolder'
  | 'harness'
  | 'defaultHarness'
  | 'verify'
  | 'boundHash';
const text = (fact: Fact) => translate(`tools.approval.localTask.${fact}`);
const row = (fact: Fact, value: string, more?: Partial<ToolField>): ToolField => ({
  label: text(fact),
  value,
  ...more,
});
