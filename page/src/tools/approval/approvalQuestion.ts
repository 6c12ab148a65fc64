// How a bot asks for a yes, in its own voice.
import { summarizeToolInput } from '../../messages/toolText';
import { translate } from '../../text/translation';
import { nativeTool } from '../model/nativeTools';
import { inputString } from '../model/questionWording';

export interface ApprovalQuestion {
  question: string;
  /** What exactly would be done, said, opened. Whole: the person answers for all of it. */
  detail: string | null;
  detailIsCode: boolean;
}

export function approvalQuestion(toolName: string, args: unknown): ApprovalQuestion {
  const wording = nativeTool(toolName)?.question;
  if (!wording) {
    const tool = toolName.replace(/[_-]+/g, ' ').trim();
    return {
      question: translate('tools.ask.fallback', { tool }),
      detail: summarizeToolInput(args, Infinity) || null,
      detailIsCode: false,
    };
  }
  const { ask } = wording;
  const read = (...names: string[]) => inputString(args, ...names);
  const code = wording.code?.(read);
  return {
    question: typeof ask === 'string' ? translate(ask) : ask(read, args),
    detail: code ?? wording.detail?.(read) ?? null,
    detailIsCode: code !== undefined,
  };
}
