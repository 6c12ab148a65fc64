const BOT_ID_MAX_BYTES = 64;

/**
 * One message of a person's keyboard or pointer for a bot's screen: the period of control in
 * which it was made, and the bytes for the screen's server.
 */
export function screenInputFrame(
  botId: string,
  epoch: number,
  rfb: Uint8Array,
): Uint8Array<ArrayBuffer> {
  if (rfb.length === 0) throw new RangeError('an RFB message is at least one byte');
  if (!Number.isSafeInteger(epoch) || epoch < 1) {
    throw new RangeError('a seat epoch must be a positive safe integer');
  }
  const payload = new Uint8Array(8 + rfb.length);
  new DataView(payload.buffer).setBigUint64(0, BigInt(epoch));
  payload.set(rfb, 8);
  return botPrefixedFrame(botId, payload);
}

/** Says for which bot the payload is: its id, after the id's length. */
function botPrefixedFrame(botId: string, payload: Uint8Array): Uint8Array<ArrayBuffer> {
  const id = new TextEncoder().encode(botId);
  if (id.length < 1 || id.length > BOT_ID_MAX_BYTES) {
    throw new RangeError(`botId must be 1..64 bytes, got ${id.length}`);
  }
  const frame = new Uint8Array(1 + id.length + payload.length);
  frame[0] = id.length;
  frame.set(id, 1);
  frame.set(payload, 1 + id.length);
  return frame;
}
