import { describe, expect, test } from 'vitest';
import { CalendarDateSchema } from './primitives';
import {
  CreateDeliverableBodySchema,
  CreateTaskBodySchema,
  DeliverableSchema,
  GoalDetailResponseSchema,
  ListDeliverablesQuerySchema,
  ListDeliverablesResponseSchema,
  ListTasksQuerySchema,
  NO_USAGE,
  SearchQuerySchema,
  TaskEventSchema,
  UpdateGoalBodySchema,
  UpdateTaskBodySchema,
} from './work';

const at = '2026-03-01T10:00:00Z';

test.each([{}, { colour: '#aabbcc' }, { title: undefined }])(
  'a change of nothing we know is refused: %j',
  (body) => {
    expect(UpdateTaskBodySchema.safeParse(body).error?.issues).toMatchObject([
      { message: 'at least one field must be provided', path: [] },
    ]);
  },
);

test('null is a change: it clears the field', () => {
  expect(UpdateGoalBodySchema.parse({ projectId: null })).toEqual({ projectId: null });
});

test('a title is trimmed before it is measured', () => {
  const title = 'x'.repeat(200);
  expect(CreateTaskBodySchema.parse({ title: ` ${title}\n` })).toEqual({ title });
  expect(CreateTaskBodySchema.safeParse({ title: '   ' }).success).toBe(false);
});

test('a day is checked by its form alone', () => {
  expect(CalendarDateSchema.parse('2026-02-30')).toBe('2026-02-30');
  expect(CalendarDateSchema.safeParse('2026-2-3').error?.issues[0]?.message).toBe(
    'must be YYYY-MM-DD',
  );
});

describe('queries', () => {
  test('are read from texts', () => {
    expect(
      ListTasksQuerySchema.parse({ status: 'TODO,,DONE', inbox: 'false', doneSince: at }),
    ).toEqual({ status: ['TODO', 'DONE'], inbox: false, doneSince: new Date(at) });
    expect(ListDeliverablesQuerySchema.parse({ limit: '100' })).toEqual({ limit: 100 });
    expect(ListDeliverablesQuerySchema.parse({})).toEqual({ limit: 50 });
    expect(SearchQuerySchema.parse({ q: ' plan ', types: 'task,goal' })).toEqual({
      q: 'plan',
      types: ['task', 'goal'],
      limit: 5,
    });
  });

  test.each([
    [ListTasksQuerySchema, { status: '' }],
    [ListTasksQuerySchema, { status: ',' }],
    [ListTasksQuerySchema, { status: 'todo' }],
    [ListTasksQuerySchema, { inbox: '1' }],
    [ListDeliverablesQuerySchema, { limit: '' }],
    [ListDeliverablesQuerySchema, { limit: '101' }],
    [ListDeliverablesQuerySchema, { limit: 'ten' }],
    [SearchQuerySchema, { q: 'plan', limit: '21' }],
  ])('%# refuses %j', (schema, query) => {
    expect(schema.safeParse(query).success).toBe(false);
  });
});

test('records of an older orchestrator are filled up', () => {
  const goal = {
    id: 'g1',
    userId: 'u1',
    projectId: null,
    title: 'Ship',
    outcome: null,
    targetOn: null,
    status: 'ACTIVE',
    closedAt: null,
    createdAt: at,
    updatedAt: at,
    progress: { done: 0, total: 0 },
    series: [],
    routineCount: 0,
    tasks: [],
    routines: [],
    deliverables: [],
  };
  const deliverable = {
    id: 'd1',
    userId: 'u1',
    kind: 'LINK',
    title: 'Plan',
    summary: null,
    botId: null,
    attachmentId: null,
    messageId: null,
    url: 'https://example.com',
    sourcePath: null,
    taskId: null,
    goalId: null,
    projectId: null,
    createdAt: at,
  };
  expect(GoalDetailResponseSchema.parse(goal).usage).toEqual(NO_USAGE);
  expect(DeliverableSchema.parse(deliverable)).toMatchObject({
    reviewState: 'READY',
    supersededById: null,
  });
  expect(ListDeliverablesResponseSchema.parse({ items: [], nextCursor: null }).total).toBe(0);
});

test.each([
  [{ kind: 'LINK', title: 'Plan', url: 'https://example.com/plan' }, true],
  [{ kind: 'LINK', title: 'Plan', url: 'ftp://example.com/plan' }, false],
  [{ kind: 'LINK', title: 'Plan', url: 'javascript:alert(1)' }, false],
  [{ kind: 'MESSAGE', title: 'Plan', messageId: 'm1' }, true],
  [{ kind: 'FILE', title: 'Plan', attachmentId: 'a1' }, false],
])('whether the person may file %j: %s', (body, admitted) => {
  expect(CreateDeliverableBodySchema.safeParse(body).success).toBe(admitted);
});

test.each([
  ['UNASSIGNED', { botId: 'b1', botName: 'Ada', reason: 'BOT_DELETED' }, true],
  ['UNASSIGNED', { botId: 'b1', botName: 'Ada', reason: 'REPLACED' }, false],
  ['STATUS_CHANGED', { from: 'TODO', to: 'BLOCKED', blockedReason: 'No key' }, true],
  ['NOTE', { botId: 'b1', botName: 'Ada' }, false],
  ['EDITED', { fields: [] }, false],
])('whether the event %s may carry %j: %s', (type, payload, admitted) => {
  const event = {
    id: 'e1',
    taskId: 't1',
    userId: 'u1',
    actor: 'BOT',
    actorBotId: null,
    actorLabel: 'Ada',
    startKey: null,
    messageId: null,
    createdAt: at,
    type,
    payload,
  };
  expect(TaskEventSchema.safeParse(event).success).toBe(admitted);
});
