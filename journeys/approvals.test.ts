import type { ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import { expect, test } from 'vitest';
import { launch } from './launch';

test('a bot does what the person allows, as they changed it, and leaves the rest alone', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const answers: (ToolApprovalAnswer | undefined)[] = [];
  orchestrator.chat.next('bot-ada', async (stage) => {
    const wishes = ['rm -r books', 'rm -r notes'].map((command) => ({
      tool: 'shell',
      input: { command },
      output: '',
    }));
    answers.push(...(await stage.ask(...wishes)));
    await stage.say('That’s settled.');
  });

  await page.getByText('Ada', { exact: true }).first().click();
  await page.getByRole('textbox', { name: 'Message Ada' }).fill('Tidy up, please');
  await page.keyboard.press('Enter');
  const asked = (command: string) =>
    page.getByRole('group', { name: 'Approval request: shell' }).filter({ hasText: command });

  const books = asked('rm -r books');
  const approve = books.getByRole('button', { name: 'Approve shell' });
  await books.getByRole('button', { name: 'Details' }).click();
  await books.getByText('Edit arguments before approving').click();
  const field = books.getByRole('textbox', { name: 'Approval arguments as JSON' });
  await field.fill('{"command": "rm -r books/2019"');
  await books.getByText('Enter valid JSON before approving.').waitFor();
  expect(await approve.isDisabled()).toBe(true);
  await field.fill('{"command": "rm -r books/2019"}');
  await approve.click();
  await books.getByText('You approved this.').waitFor();

  // The answer waits for the second one, wherever the person looks meanwhile.
  await page.getByText('Iris', { exact: true }).first().click();
  await books.waitFor({ state: 'detached' });
  await page.getByText('Ada', { exact: true }).first().click();
  await books.getByText('You approved this.').waitFor();
  await page.reload();
  await books.getByText('You approved this.').waitFor();
  await asked('rm -r notes').getByRole('button', { name: 'Decline shell' }).click();

  await page.getByText('That’s settled.').last().waitFor();
  expect(answers).toEqual([
    { approved: true, editedArgs: { command: 'rm -r books/2019' } },
    { approved: false },
  ]);
});

test('an answer that did not get through is never sent against the person’s last word', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const answers: (ToolApprovalAnswer | undefined)[] = [];
  orchestrator.chat.next('bot-ada', async (stage) => {
    const ask = (...commands: string[]) =>
      stage.ask(...commands.map((command) => ({ tool: 'shell', input: { command }, output: '' })));
    answers.push(...(await ask('rm -r books', 'rm -r notes')));
    answers.push(...(await ask('ls')));
    await stage.say('That’s settled.');
  });
  const asked = (command: string) =>
    page.getByRole('group', { name: 'Approval request: shell' }).filter({ hasText: command });
  const approve = (command: string) =>
    asked(command).getByRole('button', { name: 'Approve shell' }).click();
  const tryAgain = page.getByRole('button', { name: 'Try again' });

  await page.getByText('Ada', { exact: true }).first().click();
  await page.getByRole('textbox', { name: 'Message Ada' }).fill('Tidy up, please');
  await page.keyboard.press('Enter');
  await asked('rm -r books').waitFor();
  orchestrator.calls.refuse('POST /bots/:id/chat', 503, 'UNKNOWN');
  await approve('rm -r books');
  await approve('rm -r notes');
  await tryAgain.waitFor();
  await asked('rm -r books').getByRole('button', { name: 'Decline shell' }).click();
  await asked('rm -r books').getByText('You declined this.').waitFor();
  expect(await tryAgain.isVisible()).toBe(false);
  await approve('rm -r notes');

  await asked('ls').waitFor();
  orchestrator.calls.refuse('POST /bots/:id/chat', 503, 'UNKNOWN');
  await approve('ls');
  await tryAgain.waitFor();
  await asked('ls').getByRole('button', { name: 'Details' }).click();
  await asked('ls').getByText('Edit arguments before approving').click();
  await asked('ls').getByRole('textbox').fill('{"command": "pwd"}');
  await tryAgain.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Approve shell' }).click();

  await page.getByText('That’s settled.').last().waitFor();
  expect(answers).toEqual([
    { approved: false },
    { approved: true },
    { approved: true, editedArgs: { command: 'pwd' } },
  ]);
});
