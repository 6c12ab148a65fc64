import { expect, test } from 'vitest';
import { launch } from './launch';

test('what is written to a busy bot waits for it, through a reload and a look at another', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const open = (name: string) => page.getByText(name, { exact: true }).first().click();
  const queue = page.locator('[data-message-queue]');
  const transcript = page.locator('[data-transcript-content]');
  const write = async (text: string) => {
    const field = page.getByRole('textbox', { name: 'Message Ada' });
    await field.fill(text);
    await field.press('Enter');
  };
  let finish: (() => void) | undefined;
  const isFinished = new Promise<void>((resolve) => {
    finish = resolve;
  });
  orchestrator.chat.pace(0);
  orchestrator.chat.next('bot-ada', async (stage) => {
    await stage.say('One moment.');
    await isFinished;
    await stage.say('There it is.');
  });

  await open('Ada');
  await write('Where is the invoice?');
  await transcript.getByText('One moment.').waitFor();
  await write('Thank you');
  await write('Good night');
  await queue.getByText('Good night').waitFor();

  const edit = (text: string) => page.getByRole('button', { name: `Edit "${text}"` });
  const edited = queue.getByRole('textbox');
  await edit('Thank you').click();
  await edited.fill('Thank you!');
  await edited.press('Enter');
  await edit('Thank you!').and(page.locator(':focus')).waitFor();

  const chosen = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Attach files' }).click();
  const buffer = Buffer.from('€ 86.20');
  await (await chosen).setFiles({ name: 'receipt.txt', mimeType: 'text/plain', buffer });
  await page.getByText('9 B').waitFor();
  await page.getByRole('textbox', { name: 'Message Ada' }).press('Enter');
  await edit('receipt.txt').click();
  await edited.waitFor();
  await transcript.click({ position: { x: 5, y: 5 } });

  await page.reload();
  await queue.getByText('Thank you!').waitFor();
  await queue.getByText('receipt.txt').waitFor();
  await transcript.getByText('One moment.').waitFor();

  await open('Iris');
  await queue.waitFor({ state: 'detached' });
  finish?.();
  const sent = () => orchestrator.chat.received.map(({ messages }) => messages[0]?.content);
  await expect
    .poll(() => orchestrator.crew.threadOf('bot-ada').messages.at(-1)?.content)
    .toBe('There it is.');
  expect(sent()).toEqual(['Where is the invoice?']);

  await open('Ada');
  await transcript.getByText('receipt.txt').waitFor();
  await queue.waitFor({ state: 'detached' });
  expect(sent()).toEqual(['Where is the invoice?', 'Thank you!', 'Good night', '']);
});
