import { figure } from '@tovrane/tools/figures';
import { measuredPage } from './measuredPage';

const KEYS = 40;
const NEWS = 300;

const { page, orchestrator, workOf } = await measuredPage();
const field = page.getByRole('textbox', { name: /^Message / });

figure('a key typed into a message', {}, async () => {
  await field.focus();
  const type = () => page.keyboard.type('Well '.repeat(KEYS / 5), { delay: 10 });
  const { all } = await workOf(type, { undo: () => field.fill('') });
  return all / KEYS;
});

figure('one of 300 frames of news in a burst', {}, async () => {
  const bots = orchestrator.state.bots.all;
  const { all } = await workOf(async () => {
    for (let index = 0; index < NEWS; index += 1) {
      const isThinking = Math.floor(index / bots.length) % 2 === 0;
      orchestrator.crew.setStatus(bots[index % bots.length]!.id, isThinking ? 'THINKING' : 'IDLE');
    }
    await page.waitForTimeout(500);
  });
  return all / NEWS;
});
