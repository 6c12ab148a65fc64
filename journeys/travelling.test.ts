import { expect, test } from 'vitest';
import { launch } from './launch';
import { travelTo } from './travelTo';

test('who flies from London to Tokyo over New Year reads the hours and days of where they are', async () => {
  const { page, orchestrator } = await launch({ signedIn: true, languages: 'en_GB:en' });
  const { crew, state } = orchestrator;
  crew.post('bot-iris', {
    content: 'Have a good flight!',
    createdAt: new Date('2030-12-31T12:31:00Z'),
  });
  await travelTo(page, 'Europe/London', '2030-12-31T12:40:00Z');
  await expect.poll(() => state.settings.systemTimezone).toBe('Europe/London');

  await page.getByText('Iris', { exact: true }).first().click();
  const transcript = page.locator('[data-transcript-content]');
  await transcript.getByText('Today 12:31 PM').waitFor();

  await page.getByRole('tab', { name: 'Tasks' }).click();
  await page.getByRole('textbox', { name: 'Add a task' }).fill('Call Mother');
  await page.keyboard.press('Enter');
  await page.getByRole('main').getByText('Call Mother').click();
  const details = page.getByRole('complementary', { name: 'Task details' });
  await details.getByRole('spinbutton').first().click();
  // The day comes first, as in all of Britain.
  await page.keyboard.type('31122030');
  await page.keyboard.press('Enter');
  await page.getByRole('main').getByText('Due Dec 31').waitFor();

  await travelTo(page, 'Asia/Tokyo', '2031-01-01T01:00:00Z');
  await page.getByRole('main').getByText('Overdue · Dec 31, 2030').waitFor();
  await expect.poll(() => state.settings.systemTimezone).toBe('Asia/Tokyo');
  await page.getByRole('tab', { name: 'Crew' }).click();
  await transcript.getByText('Yesterday 9:31 PM').waitFor();
});
