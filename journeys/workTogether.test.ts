import { expect, test } from 'vitest';
import { launch } from './launch';

test('an edit undoes nothing that somebody else has changed meanwhile', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const token = orchestrator.account.signIn();
  const changeElsewhere = (path: string, changes: object | null) =>
    fetch(`${orchestrator.url}/api/v1${path}`, {
      method: changes ? 'PATCH' : 'DELETE',
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: changes && JSON.stringify(changes),
    });
  await page.getByRole('tab', { name: 'Tasks' }).click();
  const card = (name: RegExp) => page.getByRole('main').getByRole('button', { name });
  const details = page.getByRole('complementary', { name: 'Task details' });
  const press = (name: string) => details.getByRole('button', { name, exact: true }).click();
  const brief = details.getByRole('textbox', { name: 'Brief' });

  const task = orchestrator.state.tasks.all.find(({ seriesId }) => seriesId)!;
  const stored = () => orchestrator.state.tasks.get(task.id).brief;
  await card(new RegExp(task.title)).click();
  await press('Edit brief');
  await brief.fill('Mine');
  await press('Cancel');
  await changeElsewhere(`/tasks/${task.id}`, { brief: 'By a bot' });
  await details.getByText('By a bot').waitFor();
  await press('Edit brief');
  expect(await brief.inputValue()).toBe('By a bot');

  // What is being typed is kept, wherever the person looks meanwhile.
  await brief.fill('By a bot and me');
  await card(/Offline map/).click();
  await details.getByText('Offline map').waitFor();
  await changeElsewhere(`/tasks/${task.id}`, { brief: 'By another bot' });
  await card(new RegExp(task.title)).click();
  await details.getByText('That changed in the meantime').waitFor();
  expect(await brief.inputValue()).toBe('By a bot and me');
  await press('Cancel');
  await details.getByText('By another bot').waitFor();
  expect(stored()).toBe('By another bot');

  await press('Edit schedule');
  await press('Cancel');
  const daily = { cron: '15 6 * * *' };
  await changeElsewhere(`/task-series/${task.seriesId}`, daily);
  await details.getByText('Daily at 06:15').waitFor();
  await press('Edit schedule');
  await press('Save');
  await details.getByRole('button', { name: 'Edit schedule' }).waitFor();
  expect(orchestrator.state.series.get(task.seriesId!)).toMatchObject(daily);

  await changeElsewhere(`/tasks/${task.id}`, null);
  await details.getByRole('alert').waitFor();
  expect(await details.getByRole('textbox').count()).toBe(0);
});
