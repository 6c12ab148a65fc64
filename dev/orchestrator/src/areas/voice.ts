/*
 * Imitates speech services: it offers a fixed choice of voices and answers every recording with
 * the same sentence. Transcribing only reads the upload, while a voice note is also stored as an
 * attachment.
 */
import { serve } from '../http/endpoint';
import { storeFile } from '../state/storeFile';
import type { Area, Services } from './area';
import { uploadedFile } from './attachments';

/** What every recording seems to say. */
const HEARD = 'Heard a reed bunting by the pond, twice.';

/** Of what a page records. */
const BYTES_PER_MS = 16;

export function voice({ state }: Services): Area {
  const endpoints = [
    serve('GET /voice/status', () => ({ configured: true, provider: state.voiceProvider })),
    serve('GET /voice/voices', () => ({
      voices: [
        { id: 'voice-linden', name: 'Linden' },
        { id: 'voice-marlo', name: 'Marlo' },
        { id: 'voice-sable', name: 'Sable' },
      ],
      defaultVoiceId: 'voice-linden',
    })),
    serve('POST /voice/transcriptions', async ({ request }) => {
      // The contents are not used, but awaiting the upload lets a failure in reading it reach the
      // caller in place of the fixed text.
      await uploadedFile(request);
      return { text: HEARD, languageCode: 'en' };
    }),
    serve('POST /voice/notes', async ({ request }) => {
      const file = await uploadedFile(request);
      const contents = new Uint8Array(await file.arrayBuffer());
      // The length is estimated from the size, as the audio is not decoded: 48,000 bytes at 16 per
      // millisecond make 3000 ms.
      const recording = {
        filename: file.name,
        mimeType: file.type,
        kind: 'VOICE_NOTE' as const,
        durationMs: Math.round(contents.length / BYTES_PER_MS),
      };
      return { attachment: storeFile(state, recording, contents), transcript: HEARD };
    }),
  ];
  return { endpoints };
}
