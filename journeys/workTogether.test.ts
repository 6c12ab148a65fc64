import { expect, test } from 'vitest';
import { anotherSignIn } from './anotherSignIn';
import { createHold } from './createHold';
import { launch } from './launch';

test('an edit undoes nothing that somebody else has changed meanwhile', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  const changeElsewhere = anotherSignIn(orchestrator);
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
  const title = details.getByRole('textbox', { name: 'Title' });
  await expect.poll(() => title.inputValue()).toBe('Offline map');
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

test('no text that is written about a task is lost when it could not be saved at once', async () => {
  const { page, orchestrator } = await launch({ signedIn: true, ownFailures: true });
  const changeElsewhere = anotherSignIn(orchestrator);
  const stored = () => orchestrator.state.tasks.get('task-map');
  await page.getByRole('tab', { name: 'Tasks' }).click();
  const card = (name: RegExp) => page.getByRole('main').getByRole('button', { name });
  const details = page.getByRole('complementary', { name: 'Task details' });
  const field = (name: string) => details.getByRole('textbox', { name });
  const press = (name: string) => details.getByRole('button', { name, exact: true }).click();

  orchestrator.calls.refuse('GET /tasks/:id', 503, 'DOWN');
  await card(/Offline map/).click();
  await press('Try again');
  // The next key must not change what has come.
  await expect.poll(() => page.locator(':focus').textContent()).toBe('Task');
  // The person is elsewhere already when the title is refused.
  await field('Add a note').fill('Half a note');
  await field('Title').fill('Offline map of the moor');
  orchestrator.calls.refuse('PATCH /tasks/:id', 503, 'DOWN');
  await card(/Write the release notes/).click();
  await details.getByText('Iris').first().waitFor();
  expect(await field('Add a note').inputValue()).toBe('');
  await card(/Offline map/).click();
  await details.locator('[aria-invalid=true]').click();
  await page.keyboard.press('Enter');
  await expect.poll(() => stored().title).toBe('Offline map of the moor');
  expect(await field('Add a note').inputValue()).toBe('Half a note');

  await field('Title').fill('Mine');
  await changeElsewhere('/tasks/task-map', { title: 'By a bot' });
  await details.getByText('changed the title').nth(1).waitFor();
  await page.keyboard.press('Enter');
  await details.getByText('That changed in the meantime').waitFor();
  expect(stored().title).toBe('By a bot');
  await field('Title').press('Escape');
  await expect.poll(() => field('Title').inputValue()).toBe('By a bot');

  // Its answer is lost, but it was stored: there is nothing left to mend, and nobody else to blame.
  orchestrator.calls.cut('PATCH /tasks/:id');
  await field('Title').fill('Mine again');
  await page.keyboard.press('Enter');
  await details.getByText('changed the title').nth(2).waitFor();
  await details.locator('[aria-invalid=true]').waitFor({ state: 'detached' });
  expect(await details.getByText('That changed in the meantime').count()).toBe(0);

  await press('Edit brief');
  await field('Brief').fill('First');
  const answer = createHold();
  orchestrator.calls.delay('PATCH /tasks/:id', answer.released);
  await press('Save');
  await field('Brief').fill('First, and second');
  answer.release();
  await details.getByText('changed the brief').waitFor();
  expect(await field('Brief').inputValue()).toBe('First, and second');
  await press('Save');
  await expect.poll(() => stored().brief).toBe('First, and second');

  // A bot makes it repeat, and whoever writes about it meanwhile goes on writing.
  await field('Add a note').fill('Not ');
  const series = createHold();
  orchestrator.calls.delay('GET /task-series/:id', series.released);
  stored().seriesId = orchestrator.state.series.all[0]!.id;
  await changeElsewhere('/tasks/task-map', { title: 'Weekly map' });
  await details.getByText('changed the title').nth(3).waitFor();
  await page.keyboard.type('in June');
  expect(await field('Add a note').inputValue()).toBe('Not in June');
  series.release();
});
