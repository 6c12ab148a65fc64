import { expect, test } from 'vitest';
import { createVoicePreview } from './createVoicePreview';

const linden = { id: 'linden', name: 'Linden', previewUrl: 'https://voices.example/linden' };
const marlo = { id: 'marlo', name: 'Marlo', previewUrl: 'https://voices.example/marlo' };

/** A player whose samples arrive when the test says so. */
function startPreview() {
  const played: string[] = [];
  const player = {
    src: '',
    async play() {
      const sample = await fetch(player.src);
      played.push((await sample.blob()).type);
    },
    pause() {},
    load() {},
    removeAttribute: () => void (player.src = ''),
  };
  const arrivals = new Map<string, (answer: Response) => void>();
  const preview = createVoicePreview(
    player,
    (url) => new Promise((resolve) => arrivals.set(String(url), resolve)),
  );
  return {
    ...preview,
    played,
    player,
    arrive: (voice: typeof linden, answer = new Response('sound')) =>
      arrivals.get(voice.previewUrl)!(answer),
  };
}

test('a sample that arrives after another voice was asked for is never heard', async () => {
  const { play, arrive, played, state } = startPreview();
  const first = play(linden);
  const second = play(marlo);
  arrive(marlo);
  await second;
  arrive(linden);
  await first;
  expect(played).toHaveLength(1);
  expect(state.get()).toEqual({
    current: { voiceId: 'marlo', isLoading: false },
    hasFailed: false,
  });
});

test('asking for the voice that plays stops it', async () => {
  const { play, arrive, player, state } = startPreview();
  const playing = play(linden);
  arrive(linden);
  await playing;
  await play(linden);
  expect(player.src).toBe('');
  expect(state.get()).toEqual({ current: null, hasFailed: false });
});

test('a sample of no known type plays as MP3', async () => {
  const { play, arrive, played } = startPreview();
  const playing = play(linden);
  arrive(linden, new Response('sound', { headers: { 'content-type': 'text/plain' } }));
  await playing;
  expect(played).toEqual(['audio/mpeg']);
});

test('a refused sample is told of until the next one starts', async () => {
  const { play, arrive, state } = startPreview();
  const refused = play(linden);
  arrive(linden, new Response('', { status: 404 }));
  await refused;
  expect(state.get()).toEqual({ current: null, hasFailed: true });
  void play(marlo);
  expect(state.get().hasFailed).toBe(false);
});
