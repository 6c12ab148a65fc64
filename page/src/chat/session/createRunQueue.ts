import type { ResumeEntry } from '@ag-ui/core';

export interface WaitingRun {
  runId: string;
  /** The run's events, where it was begun here. */
  response?: Response;
  /** The answers with which it goes on. */
  resume?: ResumeEntry[];
  /** Ends its reading. */
  controller: AbortController;
}

interface RunReading {
  read(run: WaitingRun): Promise<void>;
  onEnd(): void;
}

/** Reads the runs of a thread one after another, each of them once. */
export function createRunQueue({ read, onEnd }: RunReading) {
  const known = new Set<string>();
  /** Runs that are being begun here, and whether they were announced meanwhile. */
  const claims = new Map<string, boolean>();
  let waiting: WaitingRun[] = [];
  let current: WaitingRun | null = null;
  let isOpen = false;
  let isLooping = false;

  async function readWaiting() {
    if (isLooping) return;
    isLooping = true;
    for (let run = next(); run; run = next()) {
      current = run;
      await read(run);
      run.controller.abort();
      current = null;
      onEnd();
    }
    isLooping = false;
  }
  const next = () => (isOpen ? waiting.shift() : undefined);

  const queue = {
    /** The run that is read. */
    get current() {
      return current;
    },
    get activeRunId(): string | null {
      return (current ?? waiting[0])?.runId ?? null;
    },
    /** For a run that is about to be begun here: its events may come with the answer. */
    claim: (runId: string) => void claims.set(runId, false),
    /** Also since the thread has opened anew, and forgotten its claims. */
    isAnnounced: (runId: string) => claims.get(runId) === true || known.has(runId),
    /** No events came. If the run goes on all the same, it is followed like any other. */
    release(runId: string) {
      const isAnnounced = claims.get(runId);
      claims.delete(runId);
      if (isAnnounced) queue.follow(runId);
    },
    forget: (runId: string) => void known.delete(runId),
    add(run: WaitingRun) {
      claims.delete(run.runId);
      known.add(run.runId);
      waiting.push(run);
      void readWaiting();
    },
    /** A run that goes on somewhere else. */
    follow(runId: string) {
      if (claims.has(runId)) claims.set(runId, true);
      else if (!known.has(runId)) queue.add({ runId, controller: new AbortController() });
    },
    drop(isOver: (runId: string) => boolean) {
      for (const runId of claims.keys()) if (isOver(runId)) claims.set(runId, false);
      for (const run of waiting) if (isOver(run.runId)) run.controller.abort();
      waiting = waiting.filter(({ runId }) => !isOver(runId));
    },
    /** Ends the reading of the moment. If the run goes on all the same, it may be read again. */
    stop() {
      if (!current) return;
      known.delete(current.runId);
      current.controller.abort();
    },
    /** Reads nothing until it is open. */
    open() {
      isOpen = true;
      void readWaiting();
    },
    close() {
      isOpen = false;
      queue.stop();
    },
    clear() {
      queue.close();
      queue.drop(() => true);
      known.clear();
      claims.clear();
    },
  };
  return queue;
}
