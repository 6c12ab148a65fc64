/** The longest line that can hold an id; events themselves are far longer. */
const MAX_LINE_LENGTH = 512;

/** Reports the id of each server-sent event that has arrived whole, so that reading can go on after it. */
export function tapEventIds(response: Response, onId: (id: string) => void): Response {
  if (!response.body) return response;
  const decoder = new TextDecoder();
  let line = '';
  let pendingId: string | null = null;

  function endLine() {
    if (line.endsWith('\r')) line = line.slice(0, -1);
    if (line.startsWith('id:')) pendingId = line.slice('id:'.length).trim() || null;
    if (line === '' && pendingId !== null) {
      onId(pendingId);
      pendingId = null;
    }
    line = '';
  }

  const tap = new TransformStream<Uint8Array, Uint8Array>({
    transform(bytes, controller) {
      const [first = '', ...others] = decoder.decode(bytes, { stream: true }).split('\n');
      collect(first);
      for (const text of others) {
        endLine();
        collect(text);
      }
      controller.enqueue(bytes);
    },
  });

  function collect(text: string) {
    line += text.slice(0, MAX_LINE_LENGTH - line.length);
  }

  return new Response(response.body.pipeThrough(tap), response);
}
