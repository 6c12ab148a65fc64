/*
 * Starts voice calls and records how they went. The POST answers with what a page needs to
 * connect, in one of two shapes chosen by state.voiceProvider, and the PATCH later adds the
 * conversation and the end. Both find the call by its id in one map.
 */
import type { VoiceCall } from '@tovrane/shared/rest';
import { serve } from '../http/endpoint';
import { notFound } from '../http/refusal';
import { newId } from '../state/newId';
import type { Area, Services } from './area';

/** Nobody answers there: a journey that calls stands in for the speech provider. */
const PROVIDER_URL = 'wss://voice.tovrane.test';

export function calls({ state }: Services): Area {
  // Held by this closure alone, so after a restart an earlier call's id is answered with notFound.
  const records = new Map<string, VoiceCall>();
  const endpoints = [
    serve('POST /bots/:id/calls', ({ parameters: { id = '' } }) => {
      const bot = state.bots.get(id);
      const callId = newId('call');
      records.set(callId, {
        id: callId,
        botId: bot.id,
        conversationId: null,
        startedAt: new Date().toISOString(),
        endedAt: null,
        durationSeconds: null,
      });
      const maxDurationSeconds = 600;
      if (state.voiceProvider === 'fish') {
        // The session expires when the longest call would: 600 seconds times 1000 is 600,000 ms
        // from now, which matches max_duration_seconds.
        const session = {
          session_id: `session-${callId}`,
          livekit_url: `${PROVIDER_URL}/room`,
          token: `token-${callId}`,
          expires_at: new Date(Date.now() + maxDurationSeconds * 1000).toISOString(),
          max_duration_seconds: maxDurationSeconds,
          transport: 'livekit' as const,
        };
        return { callId, maxDurationSeconds, line: { provider: 'fish' as const, session } };
      }
      const prompt = `You speak for ${bot.name}. Hand whatever the user asks for to ask_bot.`;
      const overrides = {
        prompt,
        firstMessage: `Hello, this is ${bot.name}.`,
        voiceId: bot.voiceId ?? 'voice-linden',
        maxDurationSeconds,
      };
      const signedUrl = `${PROVIDER_URL}/line?call=${callId}`;
      return {
        callId,
        maxDurationSeconds,
        line: { provider: 'elevenlabs' as const, signedUrl, overrides },
      };
    }),
    serve('PATCH /calls/:callId', ({ parameters: { callId = '' }, body }) => {
      const call = records.get(callId);
      if (!call) throw notFound('call');
      if (body.conversationId) call.conversationId = body.conversationId;
      // Only the first report of an end counts. A repeated one leaves endedAt and the duration as
      // they are.
      if (body.ended && !call.endedAt) {
        // One reading of the clock serves both fields, so they agree. A call that ran 65,600 ms
        // gets 66 seconds.
        const now = Date.now();
        call.endedAt = new Date(now).toISOString();
        call.durationSeconds = Math.round((now - Date.parse(call.startedAt)) / 1000);
      }
      return { call };
    }),
  ];
  return { endpoints };
}
