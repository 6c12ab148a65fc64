import { expect, test } from 'vitest';
import { createHold } from './createHold';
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
  const answer = createHold();
  orchestrator.chat.pace(0);
  orchestrator.chat.next('bot-ada', async (stage) => {
    await stage.say('One moment.');
    await answer.released;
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
  const upload = createHold();
  orchestrator.calls.delay('POST /attachments', upload.released);
  await (await chosen).setFiles({ name: 'receipt.txt', mimeType: 'text/plain', buffer });
  await page.getByText('Uploading…').waitFor();
  await page.getByRole('textbox', { name: 'Message Ada' }).press('Enter');
  await queue.getByText('Uploading…').waitFor();
  upload.release();
  await queue.getByText('Uploading…').waitFor({ state: 'detached' });
  await edit('receipt.txt').click();
  await edited.waitFor();
  await transcript.click({ position: { x: 5, y: 5 } });

  await write('Never mind');
  await page.getByRole('button', { name: 'Remove "Never mind"' }).click();
  await page.getByRole('textbox', { name: 'Message Ada' }).and(page.locator(':focus')).waitFor();

  const field = page.getByRole('textbox', { name: 'Message Ada' });
  await field.fill('Half a thought');
  await page.reload();
  await queue.getByText('Thank you!').waitFor();
  expect(await field.inputValue()).toBe('Half a thought');
  await queue.getByText('receipt.txt').waitFor();
  await transcript.getByText('One moment.').waitFor();

  await edit('Good night').click();
  await edited.fill('Sleep well');
  await open('Iris');
  await queue.waitFor({ state: 'detached' });
  answer.release();
  const sent = () => orchestrator.chat.received.map(({ messages }) => messages[0]?.content);
  await expect
    .poll(() => orchestrator.crew.threadOf('bot-ada').messages.at(-1)?.content)
    .toBe('There it is.');
  expect(sent()).toEqual(['Where is the invoice?']);

  await open('Ada');
  await transcript.getByText('receipt.txt').waitFor();
  await queue.waitFor({ state: 'detached' });
  // The page shows a message before it has arrived.
  await expect.poll(sent).toEqual(['Where is the invoice?', 'Thank you!', 'Sleep well', '']);
});

test('nothing is sent after an answer whose connection was lost until all of it is there', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const transcript = page.locator('[data-transcript-content]');
  const lost = page.getByText('Lost the connection to this reply.');
  const secondHalf = createHold();
  orchestrator.chat.next('bot-ada', async (stage) => {
    await stage.say('The first half.');
    await secondHalf.released;
    await stage.say('The second half.');
  });

  await page.getByText('Ada', { exact: true }).first().click();
  const field = page.getByRole('textbox', { name: 'Message Ada' });
  await field.fill('Tell me');
  await field.press('Enter');
  await transcript.getByText('The first half.').waitFor();
  await field.fill('Thank you');
  await field.press('Enter');
  while (!(await lost.isVisible())) {
    orchestrator.chat.breakStreams();
    await page.waitForTimeout(100);
  }
  secondHalf.release();
  await transcript.getByText('Thank you').waitFor();
  const said = await transcript.innerText();
  expect(said.indexOf('The second half.')).toBeGreaterThan(said.indexOf('The first half.'));
  expect(said.indexOf('Thank you')).toBeGreaterThan(said.indexOf('The second half.'));
  expect(await lost.isVisible()).toBe(false);
});
