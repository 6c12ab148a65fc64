import { AbstractAgent } from '@ag-ui/client';
import type { BaseEvent, RunAgentInput } from '@ag-ui/core';
import { throwError, type Observable } from 'rxjs';

/** Applies the events of whatever run it is given to the thread's messages. */
export class RunReaderAgent extends AbstractAgent {
  source?: () => Observable<BaseEvent>;

  override run(): Observable<BaseEvent> {
    return this.source?.() ?? throwError(() => new Error('No run reader'));
  }

  override connect(): Observable<BaseEvent> {
    return this.run();
  }

  /** Whoever reads the run decides what its end means; nothing goes to the console. */
  protected override onError(_input: RunAgentInput, error: Error) {
    return throwError(() => error);
  }
}
