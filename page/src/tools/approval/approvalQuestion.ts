// How a bot asks for a yes, in its own voice.
import { asPlainObject } from '../../messages/jsonValues';
import { safeStringify } from '../../messages/toolText';
import type { MessageKey } from '../../text/messages';
import { showHiddenCharacters } from '../../text/showHiddenCharacters';
import { translate } from '../../text/translation';
import { nativeTool } from '../model/nativeTools';
import { durationText, type Read } from '../model/questionWording';
import { isScalar, type ToolField } from '../model/toolFields';
import { requestFields, type BotNames } from '../model/requestFields';

export interface ApprovalQuestion {
  question: string;
  /** What exactly would be said, opened, changed. */
  detail?: string | undefined;
  /** What the words above name in short: the whole path of a file. */
  named: ToolField[];
  /** What a program would run or read. */
  code?: string | undefined;
  caption?: MessageKey | undefined;
  /** What else the call is given. */
  fields: ToolField[];
}

/** Tells all that a call is given: what the tool's own words don't say whole has a row. */
export function approvalQuestion(
  toolName: string,
  input: unknown,
  bots?: BotNames,
): ApprovalQuestion {
  const wording = nativeTool(toolName)?.question;
  const given = asPlainObject(input ?? {});
  const args = { ...(wording?.needs && { [wording.needs]: null }), ...given };
  const told = new Set<string>();
  const shortened = new Set<string>();

  function say(words: ((read: Read) => string | undefined) | undefined, names?: BotNames) {
    const used = new Set<string>();
    const text = words?.((...wanted) => {
      const name = wanted.find((name) => isScalar(args[name]) && /\S/.test(`${args[name]}`));
      if (name === undefined) return undefined;
      used.add(name);
      const value = String(args[name]);
      return showHiddenCharacters(names?.get(value) ?? value);
    });
    for (const name of used) (isSaid(args[name], text) ? told : shortened).add(name);
    return text;
  }

  const ask = wording?.ask ?? (() => fallbackApprovalQuestion(toolName));
  const question = typeof ask === 'string' ? translate(ask) : (say(ask, bots) ?? '');
  const detail = say(wording?.detail);
  const code = say(wording?.code);
  const named = Object.fromEntries([...shortened].map((name) => [name, args[name]]));
  return {
    question,
    detail: given ? detail : plainText(input),
    named: requestFields(named, told, bots),
    code,
    caption: wording?.caption,
    fields: requestFields(args, new Set([...told, ...shortened]), bots),
  };
}

const fallbackApprovalQuestion = (toolName: string) =>
  translate('tools.ask.fallback', {
    tool: showHiddenCharacters(toolName.replace(/[_-]+/g, ' ').trim()),
  });

const plainText = (input: unknown) => (typeof input === 'string' ? input : safeStringify(input, 2));

/** A folder's last name, or a message's beginning, doesn't tell which one it is. */
function isSaid(value: unknown, text = ''): boolean {
  // Each line of a change has a sign before it.
  const lines = text.replaceAll(/^[-+] /gm, '');
  const whole = showHiddenCharacters(String(value));
  return (
    text.includes(whole) ||
    lines.includes(whole) ||
    (Number.isInteger(value) && text.includes(durationText(Number(value))))
  );
}
