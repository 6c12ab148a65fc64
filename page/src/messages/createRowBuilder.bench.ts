import type { Message } from '@ag-ui/core';
import { figure, workOf } from '@tovrane/tools/figures';
import { createRowBuilder } from './createRowBuilder';
import { DEFAULT_MESSAGE_METADATA } from './messageMetadata';
import { visibleRows } from './visibleRows';

const words = 'The tiles load in the right order again, and the cache holds **nothing** stale. ';

function message(index: number): Message {
  const id = `message-${index}`;
  const metadata = {
    tanstack: { createdAt: 1_700_000_000_000 + index * 60_000 },
    tovrane: { ...DEFAULT_MESSAGE_METADATA, sequence: index },
  };
  switch (index % 4) {
    case 0:
      return { id, role: 'user', content: words, metadata: { tanstack: metadata.tanstack } };
    case 1:
      return {
        id,
        role: 'assistant',
        content: words,
        toolCalls: [
          { id: `call-${index}`, type: 'function', function: { name: 'shell', arguments: '{}' } },
        ],
        metadata,
      };
    case 2:
      return { id, role: 'tool', toolCallId: `call-${index - 1}`, content: words, metadata };
    default:
      return { id, role: 'assistant', content: words.repeat(8), metadata };
  }
}

const history = Array.from({ length: 2000 }, (_, index) => message(index));
const show = { showWork: true, isPartAlwaysShown: () => false, soughtId: null };

figure('2,000 messages: opened', {}, () =>
  workOf(() => visibleRows(createRowBuilder('ada')(structuredClone(history), null), show)),
);

const build = createRowBuilder('ada');
let text = '';
figure('2,000 messages: another few words of an answer', {}, () =>
  workOf(() => {
    text = text.length > 4000 ? '' : `${text}few more words `;
    const answer: Message = { id: 'answer', role: 'assistant', content: text };
    visibleRows(build([...history, answer], 'run'), show);
  }),
);

const rows = build(history, null);
figure('2,000 messages: to decide what to show', {}, () => workOf(() => visibleRows(rows, show)));

figure('2,000 messages: another run, with new objects for all of them', {}, () =>
  workOf(() => visibleRows(build(structuredClone(history), 'run'), show)),
);
figure('2,000 messages: (of which copying them)', {}, () => workOf(() => structuredClone(history)));
