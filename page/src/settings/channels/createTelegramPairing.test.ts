import { expect, test } from 'vitest';
import { fakeOrchestrator } from '../../api/fakeOrchestrator';
import { createTelegramPairing } from './createTelegramPairing';
import { telegramStep } from './telegramStep';

const expiresAt = '2026-01-01T00:10:00.000Z';
const CODE = 'K7QM4WXZ';
const pending = { botUsername: 'RobinsBot', telegramName: null, expiresAt };
const connection = {
  botUsername: 'RobinsBot',
  displayName: 'Robin',
  selectedBotId: null,
  connectedAt: expiresAt,
};
const channel = { configured: true, canCreateBots: true, connection: null, pending: null };
const link = {
  code: CODE,
  expiresAt,
  createUrl: 'https://t.me/newbot/ManagerBot/RobinsBot',
};
const registered = {
  botUsername: 'RobinsBot',
  code: CODE,
  expiresAt,
  openUrl: `https://t.me/RobinsBot?start=${CODE}`,
};

/** An orchestrator whose answers are given one after another, a number being a refusal. */
function pair(...answers: (object | number | Promise<object>)[]) {
  const opened: string[] = [];
  const { client, requests } = fakeOrchestrator(async () => {
    const answer = await answers.shift()!;
    return typeof answer === 'number'
      ? new Response(null, { status: answer })
      : Response.json(answer);
  });
  const pairing = createTelegramPairing(client, {
    async open(url) {
      opened.push(url);
      return { status: 'failed' };
    },
  });
  const { view } = pairing;
  return {
    ...pairing,
    opened,
    requests,
    step: () => telegramStep(view.get()),
    problem: () => view.get().actionProblem ?? view.get().checkProblem,
  };
}

test('a bot made from the code in the picture is linked once the person says it was them', async () => {
  const claimed = { ...pending, telegramName: 'Robin' };
  const pairing = pair(
    channel,
    link,
    { ...channel, pending },
    { ...channel, pending: claimed },
    { connected: true },
    503,
    { ...channel, connection },
  );
  await pairing.check();
  await pairing.connect();
  expect(pairing.step()).toMatchObject({ kind: 'create', code: CODE });
  await pairing.check();
  expect(pairing.step()).toMatchObject({ kind: 'code', code: { openUrl: registered.openUrl } });
  await pairing.check();
  expect(pairing.step()).toEqual({ kind: 'claimed', bot: 'RobinsBot', person: 'Robin' });
  pairing.expire();
  expect(pairing.problem()).toBeNull();
  await pairing.confirm();
  expect(pairing.problem()).toBe('channels.checkFailed');
  await pairing.check();
  expect(pairing.problem()).toBeNull();
  expect(pairing.step()).toEqual({ kind: 'connected', bot: 'RobinsBot', person: 'Robin' });
});

test('a token leads to the person’s own bot, and a code that ran out to a new one', async () => {
  const pairing = pair({ ...channel, canCreateBots: false }, 400, registered, link);
  await pairing.check();
  await pairing.connect();
  expect(pairing.step()).toEqual({ kind: 'token' });
  await pairing.submitToken('1:wrong');
  expect(pairing.problem()).toBe('channels.token.rejected');
  await pairing.submitToken('1:right');
  expect(pairing.opened).toEqual([registered.openUrl]);
  expect(pairing.problem()).toBe('channels.openFailed');
  pairing.expire();
  expect(pairing.problem()).toBe('channels.codeExpired');
  expect(pairing.step()).toEqual({ kind: 'code', bot: 'RobinsBot', code: null });
  await pairing.startLink();
  expect(pairing.step()).toMatchObject({ kind: 'code', code: { openUrl: registered.openUrl } });
});

test('a code is over once the orchestrator waits for it no more, whatever this clock says', async () => {
  const pairing = pair(channel, registered, { ...channel, pending }, channel);
  await pairing.check();
  await pairing.submitToken('1:right');
  await pairing.check();
  expect(pairing.step()).toMatchObject({ kind: 'code', code: { text: CODE } });
  await pairing.check();
  expect(pairing.step()).toEqual({ kind: 'idle' });
  expect(pairing.problem()).toBe('channels.codeExpired');
});

test('a disconnected bot stays so when an older look at it comes back late', async () => {
  let answerLate = (_channel: object) => {};
  const late = new Promise<object>((resolve) => (answerLate = resolve));
  const pairing = pair({ ...channel, connection }, late, { disconnected: true });
  await pairing.check();
  const check = pairing.check();
  await expect.poll(() => pairing.requests.length).toBe(2);
  await pairing.disconnect();
  answerLate({ ...channel, connection });
  await check;
  expect(pairing.step()).toEqual({ kind: 'idle' });
});

test('going back tells the orchestrator only of a pairing that it knows', async () => {
  const pairing = pair(channel, link, { disconnected: true });
  await pairing.check();
  pairing.showTokenForm(true);
  pairing.cancel();
  expect(pairing.requests).toHaveLength(1);
  await pairing.connect();
  pairing.showTokenForm(true);
  pairing.cancel();
  await expect.poll(() => pairing.requests.at(-1)?.method).toBe('DELETE');
  await expect.poll(pairing.step).toEqual({ kind: 'idle' });
});
