import { asPlainObject, asRecord, type PlainObject } from '../../messages/jsonValues';
import { safeStringify } from '../../messages/toolText';
import type { MessageKey } from '../../text/messages';
import { showHiddenCharacters } from '../../text/showHiddenCharacters';
import { translate } from '../../text/translation';
import { humanizeToolName } from './toolNames';
import { isScalar, SECRET_KEY, type ToolField } from './toolFields';

/** In the order in which they are told, before all others. */
const LABELS: ReadonlyMap<string, MessageKey> = new Map([
  ['from_email', 'tools.email.from'],
  ['sender', 'tools.email.from'],
  ['recipient_email', 'tools.email.to'],
  ['to', 'tools.email.to'],
  ['toBot', 'tools.email.to'],
  ['extra_recipients', 'tools.email.alsoTo'],
  ['cc', 'tools.email.cc'],
  ['bcc', 'tools.email.bcc'],
  ['attachment', 'tools.source.file'],
  ['attachments', 'tools.source.file'],
  ['path', 'tools.path'],
  ['range', 'tools.resource.range'],
  ['botId', 'work.tasksView.bot'],
  ['taskId', 'work.deliverablePane.task'],
  ['projectId', 'work.deliverablePane.project'],
  ['goalId', 'work.deliverablePane.goal'],
  ['name', 'bots.botFields.name'],
  ['title', 'work.messageWorkDialogs.title'],
  ['description', 'bots.botFields.description'],
  ['systemPrompt', 'bots.groupDialog.instructions'],
  ['brief', 'work.newTaskDialog.brief'],
  ['status', 'work.taskDetailsPane.status'],
  ['assignee', 'work.newTaskDialog.assignee'],
  ['repeat', 'work.newTaskDialog.repeat'],
  ['timezone', 'settings.timezone.label'],
  ['params', 'skills.skillReviewBody.parameters'],
  ['cwd', 'tools.approval.localTask.folder'],
  ['verifyCommand', 'tools.approval.localTask.verify'],
]);

const CODE_NAME =
  /^(?:base64|script|code|command|verifyCommand|query|sql|html|raw|payload|content)$/;

/** The bots' names by their ids. */
export type BotNames = ReadonlyMap<string, string>;

/** A row for each argument that isn't told yet, whatever it holds: somebody answers for it. */
export function requestFields(
  args: PlainObject,
  told: ReadonlySet<string>,
  bots: BotNames = new Map(),
): ToolField[] {
  const names = new Set([...LABELS.keys(), ...Object.keys(args)]);
  return [...names].flatMap((name) =>
    told.has(name) || args[name] === undefined ? [] : fieldsOf(name, args[name], bots),
  );
}

function fieldsOf(name: string, given: unknown, bots: BotNames): ToolField[] {
  const value = withoutSecrets(name, given);
  const values = [value].flat();
  if (/^attachments?$/.test(name) && values.length > 0 && values.every(isFilled)) {
    return values.flatMap((file) =>
      Object.entries(file).flatMap(([part, content]) =>
        fieldsOf(part === 'name' ? 'attachment' : part, content, bots),
      ),
    );
  }
  const key = LABELS.get(name);
  const label = key ? translate(key) : argumentWords(name);
  if (values.every(isEmpty)) return [{ label, value: translate('tools.emptied'), isQuiet: true }];

  const bot = typeof value === 'string' ? bots.get(value) : undefined;
  if (bot !== undefined) return [{ label, value: bot, note: String(value) }];
  return [
    isReadable(values)
      ? { label, value: values.join(', '), ...(CODE_NAME.test(name) && { isCode: true }) }
      : { label, value: safeStringify(value, 2), isCode: true },
  ];
}

const argumentWords = (name: string) =>
  showHiddenCharacters(humanizeToolName(name.replace(/\B[A-Z]/g, ' $&')));

const isFilled = (value: unknown): value is PlainObject => Object.keys(asRecord(value)).length > 0;

const isEmpty = (value: unknown) =>
  (value ?? '') === '' || (typeof value === 'object' && Object.keys(value!).length === 0);

/** Not when it would look like nothing, or like more values than there are. */
const isReadable = (values: readonly unknown[]) =>
  values.every(
    (value) =>
      isScalar(value) &&
      /\S/.test(`${value}`) &&
      (values.length === 1 || !`${value}`.includes(',')),
  );

/** Keeps from view what would let somebody else sign in. */
function withoutSecrets(name: string, value: unknown, hide = hiderOf(name, value)): unknown {
  if (Array.isArray(value)) return value.map((part) => withoutSecrets(name, part, hide));
  const fields = asPlainObject(value);
  if (!fields) return hide ? hide(value) : value;
  // Some write each header as { name, value }.
  const isNamed = 'value' in fields;
  return Object.fromEntries(
    Object.entries(fields).map(([key, part]) => [
      key,
      isNamed && /^(?:name|key)$/.test(key) ? part : withoutSecrets(key, part, hide),
    ]),
  );
}

function hiderOf(name: string, value: unknown) {
  if (!SECRET_KEY.test(name)) return undefined;
  // “USDC” is a token as well, and a table has headers: their names, or just “yes”.
  const maySayElse = /^token$/i.test(name) || (/^headers$/i.test(name) && isOfTable(value));
  return maySayElse ? hideLongWords : hideLines;
}

const isOfTable = (headers: unknown) =>
  [headers].flat().every((part) => isScalar(part) && !`${part}`.includes(':'));

const hideLongWords = (value: unknown) =>
  typeof value === 'string' ? value.replaceAll(/\S{20,}/g, '•••') : value;
/** The name before a header stays. */
const hideLines = (value: unknown) =>
  isScalar(value) ? `${value}`.replaceAll(/^([\w-]+: )?.+/gm, '$1•••') : value;
