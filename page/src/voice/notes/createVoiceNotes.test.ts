import { expect, test, vi } from 'vitest';
import { fakeOrchestrator } from '../../api/fakeOrchestrator';
import { createVoiceNotes, type PostVoiceNote } from './createVoiceNotes';

const clip = { blob: new Blob(['…'], { type: 'audio/webm' }), durationMs: 900 };
const attachment = {
  id: 'note-1',
  filename: 'recording.webm',
  mimeType: 'audio/webm',
  sizeBytes: 3,
  kind: 'VOICE_NOTE',
  durationMs: 900,
};

test('a voice message that fails stays to be tried again, and is stored only once', async () => {
  const answers = [
    new Response(null, { status: 413 }),
    Response.json({ attachment: { ...attachment, storageKey: 'k' }, transcript: 'Hello there' }),
  ];
  const { client, requests } = fakeOrchestrator(() => answers.shift()!);
  const { notes, send, retry, discard } = createVoiceNotes(client);
  const post = vi.fn<PostVoiceNote>().mockResolvedValueOnce(false).mockResolvedValue(true);
  const first = () => notes.get()[0]!;
  const settled = () => vi.waitFor(() => expect(notes.get()[0]?.status).not.toBe('sending'));

  const sending = send('ada', clip, post);
  discard(first().id);
  retry(first(), post);
  expect(notes.get()).toHaveLength(1);
  await sending;
  expect(first()).toMatchObject({ status: 'failed', error: 'That recording is too long.' });

  retry(first(), post);
  await settled();
  expect(first()).toMatchObject({
    status: 'failed',
    error: 'The recording couldn’t be sent. Try again.',
    attachmentId: 'note-1',
  });

  retry(first(), post);
  await settled();
  expect(notes.get()).toEqual([]);
  expect(requests).toHaveLength(2);
  expect(post).toHaveBeenCalledTimes(2);
  expect(post).toHaveBeenLastCalledWith('Hello there', attachment);
});
