/*
 * Checks the three steps that an address goes through: its text as typed, the probe over an
 * injected fetch, and the sentence made from what the probe found. Null from either text function
 * means there is nothing to complain of, so the tables write it as 'accepted'.
 */
import { expect, test } from 'vitest';
import {
  addressProbeText,
  probeOrchestratorAddress,
  validateOrchestratorAddress,
} from './orchestratorAddress';

test.each([
  [' ', 'Enter the address'],
  ['localhost:3000', 'Include the scheme'],
  ['192.168.1.5:3000', 'Include the scheme'],
  ['my server', 'Include the scheme'],
  ['ftp://example.org', 'has to be http'],
  [' https://example.org/crew ', 'accepted'],
])('the address "%s" as typed: %s', (typed, answer) => {
  expect(validateOrchestratorAddress(typed) ?? 'accepted').toContain(answer);
});

test.each([
  ['unreachable', 'https://localhost:3000/', 'try http://localhost:3000'],
  ['unreachable', 'https://[::1]:3000', 'try http://[::1]:3000'],
  ['unreachable', 'https://example.org', 'Nothing answered at that address'],
  ['unreachable', 'http://localhost:3000', 'Nothing answered at that address'],
  [404, 'http://localhost:3000', 'no orchestrator is served'],
  [502, 'http://localhost:3000', 'answered with an error'],
  [401, 'http://localhost:3000', 'accepted'],
] as const)('a probe that finds %s at %s: %s', (probe, address, answer) => {
  expect(addressProbeText(probe, address) ?? 'accepted').toContain(answer);
});

/**
 * Answers 401 at exactly one URL and 404 elsewhere, so a probe that gives 401 proves both that the
 * two slashes at the end of the address were dropped and that /crew was kept.
 */
const onlyBelowCrew: typeof fetch = async (url) =>
  new Response(null, { status: url === 'https://host/crew/api/v1/auth/get-session' ? 401 : 404 });
const dead: typeof fetch = () => Promise.reject(new TypeError('Failed to fetch'));

test('a probe asks the sign-in route below the path of the address', async () => {
  expect(await probeOrchestratorAddress('https://host/crew//', onlyBelowCrew)).toBe(401);
  expect(await probeOrchestratorAddress('https://host', dead)).toBe('unreachable');
});
