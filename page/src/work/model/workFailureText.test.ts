import { expect, test } from 'vitest';
import type { ApiFailureCode } from '../../api/apiFailure';
import { workFailureText } from './workFailureText';

const NOT_STARTABLE = 'Only a task in To do can be started.';

test.each<[ApiFailureCode, unknown, string]>([
  ['CONFLICT', { code: 'TASK_NOT_STARTABLE', message: 'No.' }, NOT_STARTABLE],
  ['UNKNOWN', { code: 'TASK_NOT_STARTABLE' }, NOT_STARTABLE],
  ['CONFLICT', { code: 'SOMETHING_ELSE', message: 'It is full.' }, 'It is full.'],
  ['INVALID_REQUEST', { message: 'Request payload failed schema validation' }, 'Own words'],
  ['NOT_FOUND', { message: 'No such task.' }, 'Own words'],
  ['CONFLICT', { message: 4 }, 'Own words'],
  ['CONFLICT', null, 'Own words'],
  ['CONFLICT', 'text', 'Own words'],
])('%s with %j reads “%s”', (code, body, text) => {
  expect(workFailureText({ code, message: 'Own words', detail: JSON.stringify(body) })).toBe(text);
});

test.each([undefined, '<html>'])('the detail %j says nothing', (detail) => {
  expect(workFailureText({ code: 'CONFLICT', message: 'Own words', detail })).toBe('Own words');
});
