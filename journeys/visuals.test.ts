import { expect, test } from 'vitest';
import { launch } from './launch';

test('figures from a file can be looked up in a table, and an answer to a hand-off is only drafted', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  orchestrator.chat.pace(0);
  orchestrator.chat.next('bot-ada', (stage) =>
    stage.use({
      tool: 'present_visual',
      input: {
        title: 'Spring',
        blocks: [
          { kind: 'chart', chartType: 'bar', source: { file: 'books.csv', x: 'month', y: ['in'] } },
          {
            kind: 'handoff',
            outcome: 'All matched.',
            readyToReview: [{ label: 'The books', attachmentId: 'file-books' }],
            waitingOnYou: [
              {
                id: 'close',
                question: 'Close the quarter?',
                options: [{ label: 'Close it', replyText: 'Please close the quarter.' }],
              },
            ],
          },
        ],
      },
      output: JSON.stringify({
        version: 1,
        resolved: {
          0: {
            kind: 'chart',
            chartType: 'bar',
            unit: 'kg',
            x: ['March', 'April', 'May'],
            series: [{ name: 'In', y: [950, 1200, null] }],
          },
        },
        sources: ['books.csv'],
      }),
    }),
  );

  await page.getByText('Ada', { exact: true }).first().click();
  const field = page.getByRole('textbox', { name: 'Message Ada' });
  await field.fill('How was spring?');
  await field.press('Enter');

  const visual = page.getByRole('article').filter({ hasText: 'Source: books.csv' });
  await visual.getByRole('img', { name: 'bar chart', exact: true }).waitFor();
  await visual.getByText('Table', { exact: true }).click();
  const sortByIn = visual.getByRole('button', { name: 'Sort by In' });
  await sortByIn.click();
  await sortByIn.click();
  expect(await visual.locator('tbody tr').allInnerTexts()).toEqual([
    'May\t—',
    'April\t1,200 kg',
    'March\t950 kg',
  ]);

  const said = () => orchestrator.crew.threadOf('bot-ada').messages.length;
  const before = said();
  await field.fill('Well done. ');
  await visual.getByRole('button', { name: 'Close it' }).click();
  await expect.poll(() => field.inputValue()).toBe('Well done.\n\nPlease close the quarter.');
  expect(said()).toBe(before);

  await visual.getByRole('button', { name: 'Open', exact: true }).click();
  await page.getByRole('heading', { name: 'March, matched' }).waitFor();
});
