import { TASK_ID_LINE_PREFIX } from '@tovrane/shared/work';

const TITLE_LABEL = 'Task: ';
const CONTEXT_LABELS = ['Project: ', 'Goal: ', 'Due: '];

interface TaskBrief {
  title: string;
  /** Where the task belongs, or by when it is due. */
  context: string | null;
  body: string;
}

/** Takes apart the message that a task is handed to a bot with. */
export function parseTaskBrief(text: string): TaskBrief {
  const idAt = text.lastIndexOf(`\n\n${TASK_ID_LINE_PREFIX}`);
  const brief = idAt < 0 ? text : text.slice(0, idAt);
  const [first = '', second = '', ...rest] = brief.split('\n');
  if (!first.startsWith(TITLE_LABEL)) return { title: '', context: null, body: brief };
  const hasContext = CONTEXT_LABELS.some((label) => second.startsWith(label));
  return {
    title: first.slice(TITLE_LABEL.length).trim(),
    context: hasContext ? second : null,
    body: (hasContext ? rest : [second, ...rest]).join('\n').trim(),
  };
}
