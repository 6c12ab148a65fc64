import { expect, test } from 'vitest';
import { railCollapsed, startingPlace, steps, workDetailOpen } from './roomPlace';

const start = (railPreference: boolean | null = null) =>
  startingPlace({ selectedId: 'ada', railCollapsed: railPreference, welcoming: false });

test('the rail opens by itself for a bot with a running computer, once per bot', () => {
  let place = steps.settleRail(start(), 'ada', 'STOPPED', false);
  expect(railCollapsed(place)).toBe(true);
  place = steps.settleRail(place, 'ada', 'RUNNING', false);
  expect(railCollapsed(place)).toBe(true);
  place = steps.settleRail(place, 'bo', 'RUNNING', false);
  expect(railCollapsed(place)).toBe(false);
});

test('something opened shows the rail without changing what the person prefers', () => {
  const opened = steps.openTask(start(true), 'task');
  expect(railCollapsed(opened)).toBe(false);
  expect(railCollapsed(steps.closeWorkDetail(opened))).toBe(true);
  expect(steps.toggleRail(opened).rail.collapsedPreference).toBe(true);
});

test('a goal counts as an open detail only in the goals view', () => {
  const goal = steps.openGoal(steps.openWorkView(start(), 'goals'), 'goal');
  expect(workDetailOpen(goal)).toBe(true);
  expect(workDetailOpen(steps.selectBot(goal, 'bo'))).toBe(false);
});

test('what the search has found takes the place of an open deliverable', () => {
  const open = steps.openDeliverable(start(), { id: 'report' } as never);
  expect(steps.goTo(open, { kind: 'goal', id: 'g' })).toMatchObject({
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
  expect(workDetailOpen(steps.goTo(open, other))).toBe(false);
});

test('a computer is shown in place of what was open in the rail', () => {
  const busy = steps.setProfileBotId(steps.openTask(start(true), 'task'), 'ada');
  const place = steps.viewComputer(busy);
  expect(place).toMatchObject({ screenExpanded: true, profileBotId: null });
  expect(workDetailOpen(place) || railCollapsed(place)).toBe(false);
});

test('an opened exchange leads back to the message it was opened from', () => {
  const exchange = { botId: 'bo', chainId: null, timestamp: 0, excerpt: '' };
  const back = { botId: 'ada', botName: 'Ada', messageId: 'm1' };
  const away = steps.openPeerExchange(steps.openConversation(start(), 'ada', 'm0'), exchange, back);
  expect(away).toMatchObject({ selectedId: 'bo', focus: null });
  expect(steps.returnToPrevious(away)).toMatchObject({
    selectedId: 'ada',
    focus: { botId: 'ada', messageId: 'm1' },
    exchangeFocus: null,
    returnBack: null,
  });
  expect(steps.returnToPrevious(start())).toEqual(start());
});
