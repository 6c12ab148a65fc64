// The board of the tasks, with far more than fit on it.
import { addManyTasks } from '@tovrane/orchestrator/sample/manyTasks';
import { figure } from '@tovrane/tools/figures';
import { beforeAll, describe } from 'vitest';
import { measuredPage, scrollThrough } from './measuredPage';

const FRAMES = 100;

const { page, orchestrator, workOf } = await measuredPage();
const { tasks } = orchestrator.state;
const open = async () => {
  await page.getByRole('tab', { name: 'Tasks' }).click();
  await page.locator('[data-task-card]').first().waitFor();
};
const leave = () => page.getByRole('tab', { name: 'Crew' }).click();

describe.each([2000, 10_000])('%i tasks', (count) => {
  beforeAll(async () => {
    await leave();
    addManyTasks(orchestrator.state, count - tasks.all.length);
    await open();
  });

  figure(`${count} tasks: the longest task when the board opens`, { goal: 100 }, async () => {
    await leave();
    const { longest } = await workOf(open, { undo: leave });
    await open();
    return longest;
  });

  figure(`${count} tasks: a frame of scrolling the board`, { goal: 8 }, async () => {
    const board = page.locator('[data-work-view] > :last-child');
    const { all } = await workOf(() => board.evaluate(scrollThrough, FRAMES), {
      undo: () => board.evaluate((element) => element.scrollTo(0, 0)),
    });
    return all / FRAMES;
  });

  figure(`${count} tasks: one of them changes`, { goal: 10 }, async () => {
    const { id } = tasks.all.find(({ status }) => status === 'TODO')!;
    const idle = await workOf(() => page.waitForTimeout(1000));
    const changing = await workOf((turn) => {
      tasks.change(id, { title: `Renamed ${turn}` });
      orchestrator.socket.push('task.changed', { taskId: id });
      return page.waitForTimeout(1000);
    });
    return changing.all - idle.all;
  });
});
