const SAMPLES_PER_SECOND = 8000;
const SECONDS_PER_WORD = 0.2;
const LONGEST_SECONDS = 8;

/** A recording (WAV, eight bits) of a voice that knows the melody of a text but not its words. */
export function humWords(text: string): { recording: Uint8Array<ArrayBuffer>; durationMs: number } {
  const words = text.split(/\s+/).filter(Boolean);
  const seconds = Math.min(LONGEST_SECONDS, Math.max(1, words.length * SECONDS_PER_WORD));
  const samples = Math.round(seconds * SAMPLES_PER_SECOND);
  const recording = new Uint8Array(44 + samples);
  const header = new DataView(recording.buffer);
  const name = (offset: number, letters: string) =>
    recording.set(new TextEncoder().encode(letters), offset);
  name(0, 'RIFF');
  header.setUint32(4, 36 + samples, true);
  name(8, 'WAVEfmt ');
  header.setUint32(16, 16, true);
  header.setUint16(20, 1, true);
  header.setUint16(22, 1, true);
  header.setUint32(24, SAMPLES_PER_SECOND, true);
  header.setUint32(28, SAMPLES_PER_SECOND, true);
  header.setUint16(32, 1, true);
  header.setUint16(34, 8, true);
  name(36, 'data');
  header.setUint32(40, samples, true);
  for (let sample = 0; sample < samples; sample++) {
    const second = sample / SAMPLES_PER_SECOND;
    const place = second / SECONDS_PER_WORD;
    const pitch = 180 + 12 * ((words[Math.floor(place)]?.length ?? 0) % 8);
    const loudness = Math.sin(Math.PI * (place % 1));
    recording[44 + sample] = 128 + 30 * loudness * Math.sin(2 * Math.PI * pitch * second);
  }
  return { recording, durationMs: Math.round(seconds * 1000) };
}
