import { expect, test } from 'vitest';
import { NEW_TOPIC_COMMAND } from './palette/paletteRows';
import { isSendKey, submitDraft } from './submitDraft';

const IDLE = {
  hasFiles: false,
  isBotWorking: false,
  isQueueing: false,
  commands: [NEW_TOPIC_COMMAND],
};
const FILE = { hasFiles: true };

test.each([
  ['  Hello \n', {}, { kind: 'send', text: 'Hello' }],
  ['  ', {}, null],
  ['', FILE, { kind: 'send', text: '' }],
  ['Next', { isBotWorking: true, isQueueing: true }, { kind: 'queue', text: 'Next' }],
  ['', { isBotWorking: true, isQueueing: true }, null],
  ['Behind the others', { isQueueing: true }, { kind: 'queue' }],
  ['Nowhere to wait', { isBotWorking: true }, null],
  [' /new ', {}, { kind: 'command', command: NEW_TOPIC_COMMAND }],
  ['/new', FILE, { kind: 'send', text: '/new' }],
  ['/new', { commands: [] }, { kind: 'send', text: '/new' }],
  ['/newer', {}, { kind: 'send', text: '/newer' }],
])('%j with %j gives %j', (text, situation, expected) => {
  expect([submitDraft({ text, ...IDLE, ...situation })]).toMatchObject([expected]);
});

test.each([
  ['Enter', {}, {}, true],
  ['Enter', { shiftKey: true }, {}, false],
  ['Enter', {}, { isComposing: true }, false],
  ['Enter', {}, { keyCode: 229 }, false],
  ['a', {}, {}, false],
])('%s, held with %j, in a composition %j: sends %s', (key, held, composition, sends) => {
  const nativeEvent = { isComposing: false, keyCode: 13, ...composition };
  expect(isSendKey({ key, shiftKey: false, ...held, nativeEvent })).toBe(sends);
});
