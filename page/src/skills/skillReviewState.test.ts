import { expect, test } from 'vitest';
import { translate } from '../text/translation';
import { revisionInstructionProblem, skillParamRows, skillPatch } from './skillReviewState';

test('parameters are read from whatever schema there is', () => {
  const schema = {
    properties: {
      city: { type: 'string', description: 'Where to look.' },
      radius: { type: ['number', 'null'] },
      odd: 7,
    },
    required: ['city', 'nowhere', 3],
  };
  expect(skillParamRows(schema)).toEqual([
    { name: 'city', type: 'string', description: 'Where to look.', isRequired: true },
    { name: 'radius', type: null, description: null, isRequired: false },
    { name: 'odd', type: null, description: null, isRequired: false },
  ]);
  for (const unreadable of [null, 'none', {}, { properties: ['city'] }]) {
    expect(skillParamRows(unreadable)).toEqual([]);
  }
});

test('only what was edited is saved', () => {
  const skill = { description: 'Cuts tiles.', script: 'cut()' };
  expect(skillPatch({ ...skill }, skill)).toBeNull();
  expect(skillPatch({ ...skill, description: '' }, skill)).toEqual({ description: '' });
});

test('a change can be asked for in up to 2,000 characters', () => {
  const problem = (instruction: string) => revisionInstructionProblem(instruction, translate);
  expect(problem(' \n')).toBe('Say what should change.');
  expect(problem(` ${'x'.repeat(2000)} `)).toBeNull();
  expect(problem('x'.repeat(2001))).toBe('Keep the change under 2,000 characters.');
});
