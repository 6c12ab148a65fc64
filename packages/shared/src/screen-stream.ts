// Watching the screen of a bot's computer: the right to open the stream, and the
// small messages that travel on it beside the picture.
import { CuidSchema } from './primitives';
import { PortSchema } from './models';
import { z } from './zod';

export const SCREEN_STREAM_PATH = '/ws/screen';
export const SCREEN_TICKET_QUERY_KEY = 'ticket';
export const SCREEN_QUALITY_QUERY_KEY = 'quality';

/** Which bot sits at which screen of a computer. */
export const ScreenSeatBindingSchema = z.object({
  seatId: z.string().min(1).max(64),
  botId: CuidSchema,
  rfbPort: z.int().min(5901).max(5916),
});
export type ScreenSeatBinding = z.infer<typeof ScreenSeatBindingSchema>;

/** The higher, the better the picture. */
export const ScreenQualitySchema = z.int().min(0).max(9);

export const ScreenStreamEndpointSchema = z.discriminatedUnion('kind', [
  z.strictObject({ kind: z.literal('orchestrator') }),
  z.strictObject({ kind: z.literal('direct'), url: z.url({ protocol: /^wss$/ }) }),
]);
export type ScreenStreamEndpoint = z.infer<typeof ScreenStreamEndpointSchema>;

export const ScreenGrantResponseSchema = z.strictObject({
  endpoint: ScreenStreamEndpointSchema,
  /** Opens one stream once: every connection needs a grant of its own. */
  ticket: z.string().min(1).max(4096),
  expiresAt: z.iso.datetime(),
});
export type ScreenGrantResponse = z.infer<typeof ScreenGrantResponseSchema>;

/** What a ticket asserts to the endpoint that receives it. */
export const ScreenTicketClaimsSchema = z.strictObject({
  v: z.literal(1),
  aud: z.literal('tovrane-screen'),
  /** The computer's session: the ticket lapses with that very machine. */
  session: z.string().min(1).max(128),
  botId: CuidSchema,
  port: PortSchema,
  exp: z.int().positive(),
  /** Held against a second use. */
  jti: z.string().min(8).max(64),
});
export type ScreenTicketClaims = z.infer<typeof ScreenTicketClaimsSchema>;

export const ScreenStreamErrorCodeSchema = z.enum(['SCREEN_STREAM_LOST', 'SCREEN_NOT_RUNNING']);
export type ScreenStreamErrorCode = z.infer<typeof ScreenStreamErrorCodeSchema>;

const MarkNumberSchema = z.int().positive();

export const ScreenStreamServerMessageSchema = z.discriminatedUnion('t', [
  /** Answered at once with an "ack" of the same number. */
  z.strictObject({ t: z.literal('mark'), seq: MarkNumberSchema }),
  z.strictObject({
    t: z.literal('error'),
    code: ScreenStreamErrorCodeSchema,
    message: z.string().min(1).max(500),
  }),
]);
export type ScreenStreamServerMessage = z.infer<typeof ScreenStreamServerMessageSchema>;

export const ScreenStreamClientMessageSchema = z.discriminatedUnion('t', [
  z.strictObject({ t: z.literal('ack'), seq: MarkNumberSchema }),
  z.strictObject({ t: z.literal('quality'), quality: ScreenQualitySchema }),
]);
export type ScreenStreamClientMessage = z.infer<typeof ScreenStreamClientMessageSchema>;
