/*
 * Checks the request and response schemas at their edges: which values are refused, with which
 * message, and what parsing does to those that pass. Most cases go through `complaint`, which
 * reduces a parse to the message of its first issue, so undefined means that the value passed.
 * Exact messages are compared where the schemas set their own; elsewhere any message will do.
 * Where the parsed value matters, as with defaults, dropped keys or kept blanks, the tests call
 * `parse` and compare its output.
 */
import { describe, expect, test } from 'vitest';
import type { z } from '../zod';
import { MemoryQuerySchema } from './memory';
import { InstallMcpServerBodySchema, McpServerSummarySchema, PluginAccessSchema } from './plugins';
import {
  CreateProviderConnectionBodySchema,
  CreateProviderModelBodySchema,
  ProviderApiKeySchema,
  UpdateProviderConnectionBodySchema,
} from './providers';
import { CreateRoutineBodySchema, UpdateRoutineBodySchema } from './routines';
import { UpdateUserSettingsBodySchema } from './settings';
import { ReviseSkillBodySchema } from './skills';
import { ListTurnsQuerySchema } from './turns';

/** What is said of a refused value, or undefined for one that passes. */
const complaint = (schema: z.ZodType, value: unknown) =>
  schema.safeParse(value).error?.issues[0]?.message;

const endpoint = 'https://models.example/v1';
const endpointMessage =
  'endpoint is required for a custom connection and not accepted for a built-in one';

// The four rows are all the pairings of a custom or built-in kind with and without an endpoint.
test.each([
  [{ kind: 'custom', endpoint }, undefined],
  [{ kind: 'openai' }, undefined],
  [{ kind: 'custom' }, endpointMessage],
  [{ kind: 'openai', endpoint }, endpointMessage],
])('a new connection %o: %s', (body, message) => {
  expect(complaint(CreateProviderConnectionBodySchema, { name: 'Mine', ...body })).toBe(message);
});

// The same schema accepts another state, so the second refusal comes from the excluded value and
// not from sending `state` alone.
test('no client marks a key as missing or makes a connection of the orchestrator', () => {
  expect(complaint(UpdateProviderConnectionBodySchema, { state: 'DISABLED' })).toBeUndefined();
  expect(complaint(UpdateProviderConnectionBodySchema, { state: 'NEEDS_CREDENTIAL' })).toBeTruthy();
  const own = { kind: 'tovrane', name: 'Mine' };
  expect(complaint(CreateProviderConnectionBodySchema, own)).toBeTruthy();
});

// The first key is 9 characters long, so it gets past the minimum of 8 and only the check on its
// trimmed length can refuse it. 513 is one more than the maximum.
test('a key of blanks is none, and another is kept as it was typed', () => {
  expect(complaint(ProviderApiKeySchema, `${' '.repeat(8)}k`)).toBe('must not be blank');
  expect(complaint(ProviderApiKeySchema, 'k'.repeat(513))).toBeTruthy();
  expect(ProviderApiKeySchema.parse(' key-12345 ')).toBe(' key-12345 ');
});

// The upper bound is inclusive, so one more fails, and zero is refused because the window must be
// positive.
test.each([
  [100_000_000, true],
  [100_000_001, false],
  [0, false],
])('a context window of %d passes: %s', (contextWindow, passes) => {
  const capabilities = { tools: true, vision: false, reasoning: false };
  const model = { upstreamModelId: 'lab/m-1', label: 'M 1', contextWindow, capabilities };
  expect(CreateProviderModelBodySchema.safeParse(model).success).toBe(passes);
});

// The two bad timezones fail at different steps: 'Oslo' lacks the form of a name, while
// 'Moon/Tranquility' has it but is not known. Null is a value, so { timezone: null } counts as a
// change where {} does not.
test.each([
  [{ timezone: 'UTC' }, undefined],
  [{ timezone: null }, undefined],
  [{ systemTimezone: 'Moon/Tranquility' }, 'unknown timezone'],
  [{ timezone: 'Oslo' }, 'must be an IANA timezone'],
  [{}, 'at least one field must be provided'],
])('settings %o: %s', (body, message) => {
  expect(complaint(UpdateUserSettingsBodySchema, body)).toBe(message);
});

const choiceMessage = 'exactly one of prompt or skillId must be set';

// An empty prompt counts as none: beside a skill it leaves exactly one choice, alone it leaves
// none. The last row has a valid choice, so the message about its one-digit month is the one that
// shows.
test.each([
  [{ prompt: 'Sum up the day' }, undefined],
  [{ prompt: '', skillId: 'skill-1' }, undefined],
  [{ prompt: 'Sum up the day', skillId: 'skill-1' }, choiceMessage],
  [{ prompt: '' }, choiceMessage],
  [{}, choiceMessage],
  [{ prompt: 'Sum up the day', endsOn: '2026-3-01' }, 'must be YYYY-MM-DD'],
])('a new routine %o: %s', (body, message) => {
  const routine = { botId: 'scout', name: 'Evening', cron: '0 18 * * *', ...body };
  expect(complaint(CreateRoutineBodySchema, routine)).toBe(message);
});

// The null must survive parsing, or the change would look like one that leaves the end day alone.
test('a change may take the end day off a routine', () => {
  expect(UpdateRoutineBodySchema.parse({ endsOn: null })).toEqual({ endsOn: null });
});

describe('a plugin', () => {
  // A summary that passes as it stands, so a test that alters one field knows what caused the
  // refusal.
  const direct = {
    id: 's1',
    name: 'Notes',
    slug: 'notes',
    category: null,
    iconUrl: null,
    access: { mode: 'ALL', excludedBotIds: [] },
    backend: 'DIRECT',
    transport: 'HTTP',
    url: 'https://notes.example/mcp',
    isPrivate: true,
    authType: 'NONE',
    status: 'CONNECTED',
    toolCount: 3,
    lastError: null,
  };

  test('is listed only with a transport that fits its backend', () => {
    expect(complaint(McpServerSummarySchema, direct)).toBeUndefined();
    expect(complaint(McpServerSummarySchema, { ...direct, transport: null })).toBe(
      'Plugin backend and transport do not match.',
    );
  });

  // The mode selects the 'ALL' variant, whose strict object does not know `selectedBotIds`.
  test('keeps to one way of saying who may use it', () => {
    const mixed = { mode: 'ALL', excludedBotIds: [], selectedBotIds: ['scout'] };
    expect(complaint(PluginAccessSchema, mixed)).toBeTruthy();
  });

  // The union tries the slug variant first, and that plain object drops the keys it does not know,
  // so name, url and transport are gone from the result. Without a slug or a transport neither
  // variant fits.
  test('comes from the directory when a body names both ways', () => {
    const { name, url, transport } = direct;
    const body = { slug: 'notes', name, url, transport };
    expect(InstallMcpServerBodySchema.parse(body)).toEqual({ slug: 'notes' });
    expect(complaint(InstallMcpServerBodySchema, { name, url })).toBeTruthy();
  });
});

// Blanks alone trim to nothing and fail. The second text is 2002 characters long but 2000 once
// trimmed, which is just allowed; the third has nothing to trim and is one too long.
test('an instruction for revising a skill is measured without the blanks around it', () => {
  const instructions = [' \n ', ` ${'a'.repeat(2000)} `, 'a'.repeat(2001)];
  expect(
    instructions.map((instruction) => ReviseSkillBodySchema.safeParse({ instruction }).success),
  ).toEqual([false, true, false]);
});

// Query values arrive as text, so '100' must become a number and 'false' the boolean, although a
// non-empty string is truthy in JavaScript. A missing limit becomes 20.
test('queries read their text', () => {
  expect(ListTurnsQuerySchema.parse({})).toEqual({ limit: 20 });
  expect(ListTurnsQuerySchema.parse({ limit: '100' })).toEqual({ limit: 100 });
  expect(complaint(ListTurnsQuerySchema, { limit: '0' })).toBeTruthy();
  expect(MemoryQuerySchema.parse({ includeInactive: 'false' })).toEqual({ includeInactive: false });
});
