/*
 * Runs each schema for Git input over texts it must admit and texts it must refuse, and checks the
 * message of each refusal. Every row of the table becomes its own group of tests.
 */
import { describe, expect, test } from 'vitest';
import { GitBranchSchema, GitHubRepositorySchema, GitRelativeDirectorySchema } from './github-git';

/**
 * Stands for the message of a regex check, which has no wording of its own in the schemas.
 */
const standardWording = expect.any(String);

describe.each([
  [
    'repository',
    GitHubRepositorySchema,
    ['owner/my.repo_name', 'owner/..name'],
    ['owner/.', 'owner/..', 'owner/name/more', '-owner/name'],
    standardWording,
  ],
  [
    'branch',
    GitBranchSchema,
    ['feature/new-ui', 'v1.2'],
    ['feature/../x', 'a//b', 'main.lock', 'release/', 'v1.'],
    'Invalid Git branch',
  ],
  ['branch pattern', GitBranchSchema, [], ['-x', '.hidden', 'a b'], standardWording],
  [
    'directory',
    GitRelativeDirectorySchema,
    ['src/app', '.github/..hidden'],
    ['/abs', 'a//b', 'a/./b', 'a/../b', '..', 'a\\b', 'a/', 'a\tb', 'a\u007f'],
    'A relative workspace directory is required',
  ],
])('%s', (_name, schema, admitted, refused, message) => {
  test.each(admitted)('admits %j', (text) => {
    expect(schema.safeParse(text).success).toBe(true);
  });
  test.each(refused)('refuses %j', (text) => {
    // The list must hold exactly one issue, so a refused sample may break only one rule.
    expect(schema.safeParse(text).error?.issues).toEqual([expect.objectContaining({ message })]);
  });
});
