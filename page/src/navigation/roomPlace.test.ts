import { expect, test } from 'vitest';
import {
  railCollapsed,
  startingPlace,
  placeSteps,
  workDetailOpen,
  type RoomPlace,
} from './roomPlace';

const start = (railPreference: boolean | null = null) =>
  startingPlace({ selectedId: 'ada', railCollapsed: railPreference });

test('the rail opens by itself for a bot with a running computer, once per bot', () => {
  let place = placeSteps.settleRail(start(), 'ada', 'STOPPED', false);
  expect(railCollapsed(place)).toBe(true);
  place = placeSteps.settleRail(place, 'ada', 'RUNNING', false);
  expect(railCollapsed(place)).toBe(true);
  place = placeSteps.settleRail(place, 'bo', 'RUNNING', false);
  expect(railCollapsed(place)).toBe(false);
});

test('something opened shows the rail without changing what the person prefers', () => {
  const opened = placeSteps.openTask(start(true), 'task');
  expect(railCollapsed(opened)).toBe(false);
  expect(railCollapsed(placeSteps.closeWorkDetail(opened))).toBe(true);
  expect(placeSteps.toggleRail(opened).rail.collapsedPreference).toBe(true);
});

const { layRail, toggleRail, openRail, openTask, closeTask, closeWorkDetail } = placeSteps;
const { setProfileBotId, openWorkView, selectBot, goTo } = placeSteps;
const narrow = (place: RoomPlace) => layRail(place, true, false);
const wide = (place: RoomPlace) => layRail(place, false, false);
const task = (place: RoomPlace) => openTask(place, 'task');
const closed = (place: RoomPlace) => closeTask(place, 'task');
const profile = (place: RoomPlace) => setProfileBotId(place, 'ada');
const bo = (place: RoomPlace) => selectBot(place, 'bo');
const found = (place: RoomPlace) => goTo(place, { kind: 'message', id: 'm1', botId: 'bo' });
const tasks = (place: RoomPlace) => openWorkView(place, 'tasks');
const crew = (place: RoomPlace) => openWorkView(place, null);

test.each([
  ['by itself', [narrow], false],
  ['opened by the person', [narrow, toggleRail], true],
  ['and closed again', [narrow, toggleRail, toggleRail], false],
  ['which says nothing of a wide window', [narrow, toggleRail, toggleRail, wide], true],
  ['for a task', [narrow, task], true],
  ['which ends with Escape', [narrow, task, closeWorkDetail], false],
  ['or by its own button', [narrow, task, closed], false],
  ['a task in the open rail, left with Escape', [narrow, toggleRail, task, closeWorkDetail], true],
  ['or by its own button', [narrow, toggleRail, task, closed], true],
  ['for the computer, then a task', [narrow, openRail, task, closeWorkDetail], true],
  ['for the computer, below an old task', [task, narrow, bo, openRail, closed], true],
  ['for the profile, then a task', [narrow, profile, task, closeWorkDetail], true],
  ['another bot', [narrow, toggleRail, bo], false],
  ['a message of another bot', [narrow, toggleRail, found], false],
  ['another view, and back', [narrow, toggleRail, tasks, crew], false],
  ['a wide window, and a narrow one again', [narrow, toggleRail, wide, narrow], false],
  ['narrowed with a task open', [task, narrow], true],
  ['which is then closed', [task, narrow, closeWorkDetail], false],
  ['narrowed once the task is closed', [task, closed, narrow], false],
])('where the rail would cover the conversation, it is open: %s', (_, steps, isOpen) => {
  const place = steps.reduce((before, step) => step(before), start(false));
  expect(railCollapsed(place)).toBe(!isOpen);
});

test('a form that was opened from the rail keeps it open in a window that gets narrow', () => {
  expect(railCollapsed(layRail(start(false), true, true))).toBe(false);
  expect(railCollapsed(layRail(start(true), true, true))).toBe(true);
});

test('a goal counts as an open detail only in the goals view', () => {
  const goal = placeSteps.openGoal(placeSteps.openWorkView(start(), 'goals'), 'goal');
  expect(workDetailOpen(goal)).toBe(true);
  expect(workDetailOpen(placeSteps.selectBot(goal, 'bo'))).toBe(false);
});

test('what the search has found takes the place of an open deliverable', () => {
  const open = placeSteps.openDeliverable(start(), { id: 'report' } as never);
  expect(placeSteps.goTo(open, { kind: 'goal', id: 'g' })).toMatchObject({
    selectedDeliverable: null,
    selectedGoalId: 'g',
  });
  const other = {
    kind: 'deliverable',
    id: 'plan',
    botId: null,
    taskId: null,
    goalId: null,
  } as const;
  expect(workDetailOpen(placeSteps.goTo(open, other))).toBe(false);
});

test('a late answer leaves alone what was opened since', () => {
  const task = placeSteps.openTask(placeSteps.openWorkView(start(), 'tasks'), 'new');
  expect(placeSteps.closeTask(task, 'old')).toBe(task);
  expect(placeSteps.closeTask(task, 'new').selectedTaskId).toBe(null);

  const report = { id: 'report' } as never;
  const asked = placeSteps.openWorkView(start(), 'deliverables');
  expect(placeSteps.openFoundDeliverable(asked, asked, report).selectedDeliverable).toBe(report);
  expect(placeSteps.openFoundDeliverable(task, asked, report)).toBe(task);
});

test('a search shows the tasks of all bots again', () => {
  const ofAda = placeSteps.seeAllBotTasks(start(), 'ada');
  expect(placeSteps.goTo(ofAda, { kind: 'task', id: 't' }).tasksBotFilter).toBe(null);
});

test('a computer is shown in place of what was open in the rail', () => {
  const busy = placeSteps.setProfileBotId(placeSteps.openTask(start(true), 'task'), 'ada');
  const place = placeSteps.viewComputer(busy);
  expect(place).toMatchObject({ screenExpanded: true, profileBotId: null });
  expect(workDetailOpen(place) || railCollapsed(place)).toBe(false);
});

test('an opened exchange leads back to the message it was opened from', () => {
  const exchange = { botId: 'bo', chainId: null, timestamp: 0, excerpt: '' };
  const back = { botId: 'ada', botName: 'Ada', messageId: 'm1' };
  const away = placeSteps.openPeerExchange(
    placeSteps.openConversation(start(), 'ada', 'm0'),
    exchange,
    back,
  );
  expect(away).toMatchObject({ selectedId: 'bo', focus: null });
  expect(placeSteps.returnToPrevious(away)).toMatchObject({
    selectedId: 'ada',
    focus: { botId: 'ada', messageId: 'm1' },
    exchangeFocus: null,
    returnBack: null,
  });
  expect(placeSteps.returnToPrevious(start())).toEqual(start());
});
