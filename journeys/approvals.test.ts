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
  await books.getByText('Approval sent to Ada.').waitFor();
  await asked('rm -r notes').getByRole('button', { name: 'Decline shell' }).click();

  await page.getByText('That’s settled.').last().waitFor();
  expect(answers).toEqual([
    { approved: true, editedArgs: { command: 'rm -r books/2019' } },
    { approved: false },
  ]);
});
