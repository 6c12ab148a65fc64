import { expect, test } from 'vitest';
import { launch } from './launch';
import { answerCall } from './voiceAgent';

test('a person dictates, sends a voice message, and is answered aloud', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  await page.getByText('Iris', { exact: true }).first().click();
  const field = page.getByRole('textbox', { name: 'Message Iris' });
  await field.fill('Note Thanks.');
  await field.press('Home');
  await field.press('ControlOrMeta+ArrowRight');
  await page.getByRole('button', { name: 'Dictate' }).click();
  await field.hover();
  const stop = page.getByRole('button', { name: 'Stop dictating' });
  await stop.hover();
  await page.getByText(/^Listening 0:0[1-9]/).waitFor();
  await stop.click();
  await expect
    .poll(() => field.inputValue())
    .toBe('Note Heard a reed bunting by the pond, twice. Thanks.');

  await field.fill('');
  await page.getByRole('button', { name: 'Record a voice message' }).click();
  await page.getByText(/^0:0[1-9]$/).waitFor();
  orchestrator.calls.refuse('POST /voice/notes', 500, 'BROKEN');
  await page.getByRole('button', { name: 'Send voice message' }).click();
  await page.getByText('The recording couldn’t be sent. Try again.').waitFor();
  await page.getByRole('button', { name: 'Retry voice message' }).click();

  await page.locator('[data-message-voice=user]').waitFor();
  await expect.poll(() => page.locator('[data-pending-voice-note]').count()).toBe(0);
  const reply = page.locator('[data-message-voice=bot]');
  await reply.getByRole('button', { name: 'Pause voice note' }).waitFor();
  await reply.getByRole('button', { name: 'Play voice note' }).waitFor();
});

test('a call carries requests to the bot and its answers back, and ends with another bot', async () => {
  const { page, orchestrator } = await launch({ signedIn: true });
  orchestrator.chat.pace(0);
  const { answered } = await answerCall(page);
  await page.reload();
  await page.getByText('Iris', { exact: true }).first().click();
  await page.getByRole('textbox', { name: 'Message Iris' }).waitFor();
  await page.getByRole('button', { name: 'Call Iris' }).click();
  const agent = await answered;
  await page.getByText('On a call with Iris').waitFor();
  await page.getByText('Hello, this is Iris.').waitFor();
  await agent.hearsMicrophone;

  orchestrator.chat.next('bot-iris', async (stage) => stage.say('It was a **reed bunting**.'));
  agent.ask('Which bird was that?');
  await expect
    .poll(() => agent.heard)
    .toEqual([
      'Sent.',
      'Work status: working on "Which bird was that?".',
      'Work status: finished "Which bird was that?". The answer follows.',
      'Read this answer to the user as Iris: It was a reed bunting.',
    ]);

  await page.getByText('Ada', { exact: true }).first().click();
  await agent.hungUp;
  await page.getByRole('button', { name: 'Call Ada' }).waitFor();
});
