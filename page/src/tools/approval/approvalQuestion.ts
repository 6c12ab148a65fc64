// How a bot asks for a yes, in its own voice.
import { asPlainObject } from '../../messages/jsonValues';
import { summarizeToolInput } from '../../messages/toolText';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';
import { nativeTool } from '../model/nativeTools';
import { isScalar, type ToolField } from '../toolFields';
import { wholeInputFields } from './wholeInputFields';

export interface ApprovalQuestion {
  question: string;
  /** What exactly would be said, opened, changed. */
  detail: string | undefined;
  /** What a program would run or read. */
  code?: string | undefined;
  caption?: MessageKey | undefined;
  /** What else the call is given. */
  fields: ToolField[];
}

export function approvalQuestion(toolName: string, input: unknown): ApprovalQuestion {
  const wording = nativeTool(toolName)?.question;
  const args = asPlainObject(input);
  if (!wording) {
    const tool = toolName.replace(/[_-]+/g, ' ').trim();
    return {
      question: translate('tools.ask.fallback', { tool }),
      detail: args ? undefined : summarizeToolInput(input, Infinity),
      fields: wholeInputFields(input, new Set()),
    };
  }

  const told = new Set<string>();
  const read = (...names: string[]) => {
    for (const name of names) {
      const value = args?.[name];
      if (!isScalar(value) || value === '') continue;
      told.add(name);
      return String(value);
    }
    return undefined;
  };
  const { ask, caption } = wording;
  const question = typeof ask === 'string' ? translate(ask) : ask(read);
  const detail = wording.detail?.(read);
  const code = wording.code?.(read);
  return { question, detail, code, caption, fields: wholeInputFields(input, told) };
}
