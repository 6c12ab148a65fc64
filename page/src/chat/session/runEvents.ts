import { runHttpRequest, transformHttpEventStream } from '@ag-ui/client';
import { EventType, type BaseEvent } from '@ag-ui/core';
import { concat, defer, EMPTY, retry, skip, tap, throwError, timer, type Observable } from 'rxjs';
import { ChatError, RunStreamEndedError } from './chatErrors';
import { wholeEvents } from './wholeEvents';

/** Events of this kind are counted, not numbered. */
const BINARY_EVENTS = 'application/vnd.ag-ui.event+proto';
const FROM_THE_START = '-1';
const MAX_REJOINS = 3;
const REJOIN_DELAY_MS = 250;

interface RunSource {
  /** The events themselves, where the run was begun here. */
  response?: Response;
  rejoin(offset: string): Promise<Response>;
  signal: AbortSignal;
}

/** A run's events in one stream, however often the connection breaks on the way. */
export function runEvents({ response, rejoin, signal }: RunSource): Observable<BaseEvent> {
  let atHand = response;
  let offset = FROM_THE_START;
  let received = 0;
  let hasEnded = false;

  async function connect() {
    const stream = atHand ?? (await rejoin(offset));
    atHand = undefined;
    if (stream.headers.get('content-type') === BINARY_EVENTS) return stream;
    return wholeEvents(stream, (id) => {
      offset = id;
    });
  }

  const untilItCloses = defer(() =>
    transformHttpEventStream(runHttpRequest(connect)).pipe(
      // Without ids, a rejoined run begins again with what is known already.
      skip(offset === FROM_THE_START ? received : 0),
      tap(({ type }) => {
        received += 1;
        hasEnded ||= type === EventType.RUN_FINISHED || type === EventType.RUN_ERROR;
      }),
    ),
  );
  const unlessItHasEnded = defer(() =>
    hasEnded || signal.aborted ? EMPTY : throwError(() => new RunStreamEndedError()),
  );
  return concat(untilItCloses, unlessItHasEnded).pipe(
    retry({
      count: MAX_REJOINS,
      delay(error, attempt) {
        if (hasEnded) return EMPTY;
        if (error instanceof ChatError || signal.aborted) return throwError(() => error);
        return timer(attempt * REJOIN_DELAY_MS);
      },
    }),
  );
}
