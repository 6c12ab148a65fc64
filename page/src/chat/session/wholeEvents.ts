/** The longest line that can hold an id; events themselves are far longer. */
const MAX_LINE_LENGTH = 512;

/**
 * Server-sent events as the protocol's client reads them: with plain line ends, and failing where one
 * is cut off, which the client would take for a whole one and get again from the rejoined run. Reports
 * the id of each event that has arrived whole, so that reading can go on after it.
 */
export function wholeEvents(response: Response, onId: (id: string) => void): Response {
  if (!response.body) return response;
  const decoder = new TextDecoder();
  const encoder = new TextEncoder();
  let line = '';
  let isEventOpen = false;
  let pendingId: string | null = null;

  function endLine() {
    if (line.startsWith('id:')) pendingId = line.slice('id:'.length).trim() || null;
    isEventOpen = line !== '';
    if (!isEventOpen && pendingId !== null) {
      onId(pendingId);
      pendingId = null;
    }
    line = '';
  }

  function collect(text: string) {
    line += text.slice(0, MAX_LINE_LENGTH - line.length);
  }

  const events = new TransformStream<Uint8Array, Uint8Array>({
    transform(bytes, controller) {
      const text = decoder.decode(bytes, { stream: true }).replaceAll('\r', '');
      const [first = '', ...others] = text.split('\n');
      collect(first);
      for (const begun of others) {
        endLine();
        collect(begun);
      }
      controller.enqueue(encoder.encode(text));
    },
    flush(controller) {
      if (isEventOpen || line) controller.error(new Error('An event was cut off.'));
    },
  });
  return new Response(response.body.pipeThrough(events), response);
}
