/*
 * Parses sample frames against the two unions, one for each direction of the connector socket, and
 * checks how a new connector's name is cleaned. Variants spread a valid base frame and change one
 * field, so a refusal points to that field.
 */
import { expect, test } from 'vitest';
import {
  ConnectorClientFrameSchema,
  ConnectorServerFrameSchema,
  CreateConnectorBodySchema,
} from './connectors';

const dispatch = {
  type: 'task.dispatch',
  sessionId: 't1',
  payloadHash: 'a'.repeat(64),
  botId: 'scout',
  botName: 'Scout',
  relativeCwd: '.',
  harness: 'codex',
  prompt: 'Fix the tests',
  maxDurationMs: 60_000,
};
/**
 * Zero counts and an empty summary are valid; the summary has only a maximum length.
 */
const result = {
  type: 'task.result',
  sessionId: 't1',
  status: 'failed',
  acpSessionId: null,
  reportMode: 'summary',
  summary: '',
  filesChanged: [],
  commandsRun: [],
  steps: 0,
  durationMs: 0,
};
const progress = { type: 'task.progress', sessionId: 't1', kind: 'started' };

// The digest must be lowercase hex, and a dispatch takes only listed harness ids.
test.each([
  [dispatch, true],
  // An empty command would be run as one.
  [{ ...dispatch, verifyCommand: '' }, false],
  [{ ...dispatch, payloadHash: 'A'.repeat(64) }, false],
  [{ ...dispatch, harness: 'my-agent' }, false],
  [{ type: 'task.cancel', sessionId: 't1', reason: '' }, true],
  [{ type: 'connector.error', code: 'CONNECTOR_BUSY', message: '' }, true],
  [progress, false],
])('the orchestrator may send %j: %j', (frame, admitted) => {
  expect(ConnectorServerFrameSchema.safeParse(frame).success).toBe(admitted);
});

// Progress reports the harness as free text, so "my-agent" passes here though a dispatch refuses
// it.
test.each([
  [result, true],
  // Null says that the task never began; leaving it out says nothing.
  [{ ...result, acpSessionId: undefined }, false],
  [{ ...result, gitBranch: '' }, false],
  [{ ...progress, harness: 'my-agent' }, true],
  [dispatch, false],
])('a connector may send %j: %j', (frame, admitted) => {
  expect(ConnectorClientFrameSchema.safeParse(frame).success).toBe(admitted);
});

test('a connector is named without the spaces around its name', () => {
  expect(CreateConnectorBodySchema.parse({ name: '  Laptop ' })).toEqual({ name: 'Laptop' });
  // Trimming runs before the length check, so three spaces become an empty name.
  expect(CreateConnectorBodySchema.safeParse({ name: '   ' }).success).toBe(false);
});
