/*
 * Turns the raw input of a call into labelled fields for the person who has to approve it. Known
 * names are looked up first, in the order of the label map, then whatever else the input holds, so
 * an argument nobody foresaw is still shown. Names in the told set, names that match the secret
 * pattern and empty values give no field. What is left becomes plain text when all its values are
 * scalar, else indented JSON.
 */
import { asPlainObject } from '../../messages/jsonValues';
import { safeStringify } from '../../messages/toolText';
import type { MessageKey } from '../../text/messages';
import { translate } from '../../text/translation';
import { humanizeToolName } from '../model/toolNames';
import { isScalar, SECRET_KEY, type ToolField } from '../toolFields';

/** In the order in which they are told, before all others. */
const LABELS: ReadonlyMap<string, MessageKey> = new Map([
  ['from_email', 'tools.email.from'],
  ['sender', 'tools.email.from'],
  ['recipient_email', 'tools.email.to'],
  ['to', 'tools.email.to'],
  ['extra_recipients', 'tools.email.alsoTo'],
  ['cc', 'tools.email.cc'],
  ['bcc', 'tools.email.bcc'],
  ['attachment', 'tools.source.file'],
  ['attachments', 'tools.source.file'],
  ['range', 'tools.resource.range'],
  ['botId', 'work.tasksView.bot'],
  ['taskId', 'work.deliverablePane.task'],
  ['projectId', 'work.deliverablePane.project'],
  ['goalId', 'work.deliverablePane.goal'],
  ['name', 'bots.botFields.name'],
  ['title', 'work.messageWorkDialogs.title'],
  ['description', 'bots.botFields.description'],
  ['brief', 'work.newTaskDialog.brief'],
  ['status', 'work.taskDetailsPane.status'],
  ['assignee', 'work.newTaskDialog.assignee'],
  ['timezone', 'settings.timezone.label'],
  ['params', 'skills.skillReviewBody.parameters'],
  ['cwd', 'tools.approval.localTask.folder'],
  ['verifyCommand', 'tools.approval.localTask.verify'],
]);

/**
 * Matched against the whole name, so a short value under one of these names is still shown as
 * code, while a longer name such as codeName is not.
 */
const CODE_NAME =
  /^(?:base64|script|code|command|verifyCommand|query|sql|html|raw|payload|content)$/;

/** All that a call is given, whole, but for what is told already: somebody answers for it. */
export function wholeInputFields(input: unknown, told: ReadonlySet<string>): ToolField[] {
  // Input that is no plain object counts as having no arguments, which gives an empty list.
  const args = asPlainObject(input) ?? {};
  // A Set keeps the place where a name first came in: input with foo, cc and to is told as to, cc,
  // foo, and no name comes twice.
  const names = new Set([...LABELS.keys(), ...Object.keys(args)]);
  return [...names].flatMap((name): ToolField[] => {
    // Wrapping and flattening lets a single value and a list take the same path. Only null,
    // undefined and the empty string are dropped; 0 and false are answers and stay.
    const values = [args[name]].flat().filter((value) => (value ?? '') !== '');
    if (told.has(name) || SECRET_KEY.test(name) || values.length === 0) return [];
    // A file given as an object is told by its name. One without a name stays an object, so the
    // field below falls back to JSON.
    const texts = /^attachments?$/.test(name) ? values.map(fileName) : values;
    // A single value that isn't scalar turns the whole argument into JSON, taken from the input
    // itself and not from the filtered values.
    const isPlain = texts.every(isScalar);
    const label = LABELS.get(name);
    return [
      {
        label: label ? translate(label) : humanizeToolName(name.replace(/\B[A-Z]/g, ' $&')),
        value: isPlain ? texts.join(', ') : safeStringify(args[name], 2),
        ...((!isPlain || CODE_NAME.test(name)) && { isCode: true }),
      },
    ];
  });
}

const fileName = (file: unknown) => asPlainObject(file)?.name ?? file;
