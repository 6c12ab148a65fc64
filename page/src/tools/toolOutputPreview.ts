import { asPlainObject, parseJsonString } from '../messages/jsonValues';
import { safeStringify, truncateWithCount } from '../messages/toolText';

/** What a tool answered, as short as it can be told. */
export function toolOutputPreview(output: string | undefined): string {
  return truncateWithCount(answerText(parseJsonString(output)), 800);
}

function answerText(answer: unknown): string {
  if (answer === undefined) return '';
  if (typeof answer === 'string') return answer;
  const record = asPlainObject(answer);
  const text = asPlainObject(record?.output)?.text;
  if (typeof text === 'string') return text;
  if (typeof record?.text === 'string') return record.text;
  if (Array.isArray(record?.content)) return blockTexts(record.content);
  return safeStringify(answer, 2);
}

const blockTexts = (blocks: readonly unknown[]): string =>
  blocks
    .slice(0, 3)
    .map(asPlainObject)
    .flatMap((block) =>
      block?.type === 'text' && typeof block.text === 'string' ? [block.text] : [],
    )
    .join('\n');
