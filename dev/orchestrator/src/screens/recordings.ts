// A person shows a bot a task: what they do is counted, and a draft of a skill comes of it.
import type { Skill } from '@tovrane/shared/models';
import type { RecordingStatusResponse } from '@tovrane/shared/rest';
import type { Services } from '../areas/area';
import { serve } from '../http/endpoint';
import { conflict } from '../http/refusal';
import { newId } from '../state/newId';
import { Table } from '../state/table';

/**
 * How long a stopped recording waits before its draft is made.
 */
const COMPILING_MS = 2500;

type Recording = RecordingStatusResponse & { botId: string };

/**
 * A recording goes from RECORDING to COMPILING to READY, and can be discarded at any point. A bot
 * has at most one in the state RECORDING, which is how `capture` knows where to count.
 */
export function createRecordings({ state, announce }: Services) {
  const recordings = new Table<Recording>('recording');
  const runningOf = (botId: string) =>
    recordings.all.find(
      (recording) => recording.botId === botId && recording.state === 'RECORDING',
    );

  // The change is stored before it is announced. With no changes it just announces the present
  // state, as the start of a recording does.
  function enter(id: string, changes: Partial<Recording>): Recording {
    const recording = recordings.change(id, changes);
    announce('recording.state', { recordingId: id, state: recording.state }, recording.botId);
    return recording;
  }

  function compile(id: string) {
    const { botId, counts, intent, state: stage } = recordings.get(id);
    // The recording may have been discarded while the timer ran, and then no skill may come of it.
    if (stage !== 'COMPILING') return;
    // Nothing was done, so the recording is ready without a skill and `skillId` stays null.
    if (counts.x11 === 0) return void enter(id, { state: 'READY' });
    const skill: Skill = {
      id: newId('skill'),
      botId,
      name: 'shown_task',
      description: intent ?? 'A task that you have shown once.',
      paramsSchema: { type: 'object', properties: {} },
      steps: ['Open the list of sightings.', 'Confirm those with a photo.', 'Write a short note.'],
      script: '',
      version: 1,
      status: 'DRAFT',
      sourceRecordingId: id,
      createdAt: new Date(),
    };
    // The skill is stored before either announcement, so whoever hears its id can look it up.
    state.skills.add(skill);
    announce('skill.compiled', { recordingId: id, skillId: skill.id, name: skill.name }, botId);
    enter(id, { state: 'READY', skillId: skill.id });
  }

  const endpoints = [
    serve('POST /bots/:id/recordings', ({ parameters, body }) => {
      const botId = state.bots.get(parameters.id).id;
      if (runningOf(botId)) throw conflict('A recording is running.');
      const id = newId('recording');
      recordings.add({
        id,
        botId,
        state: 'RECORDING',
        intent: body.intent ?? null,
        cdpAvailable: false,
        warning: null,
        error: null,
        counts: { x11: 0, cdp: 0, atspi: 0 },
        skillId: null,
      });
      enter(id, {});
      return { recordingId: id };
    }),
    serve('GET /recordings/:id', ({ parameters }) => recordings.get(parameters.id)),
    serve('POST /recordings/:id/stop', ({ parameters: { id } }) => {
      // Stopping again returns the recording as it is and starts no second timer.
      if (recordings.get(id).state !== 'RECORDING') return recordings.get(id);
      // The timer cannot fire before this handler ends, so `compile` finds the state COMPILING.
      // `unref` lets the process exit without waiting for it.
      setTimeout(() => compile(id), COMPILING_MS).unref();
      return enter(id, { state: 'COMPILING' });
    }),
    serve('POST /recordings/:id/discard', ({ parameters: { id } }) => {
      const { skillId } = recordings.get(id);
      // A skill that is no longer a draft outlives its recording.
      if (skillId && state.skills.find(skillId)?.status === 'DRAFT') state.skills.remove(skillId);
      return enter(id, { state: 'DISCARDED', skillId: null });
    }),
  ];

  return {
    endpoints,
    // Input without a running recording is ignored. Only `x11` counts up, in a new object, and the
    // same sum is stored and announced.
    capture(botId: string, type: 'pointer' | 'key') {
      const recording = runningOf(botId);
      if (!recording) return;
      const { x11, cdp, atspi } = recording.counts;
      recordings.change(recording.id, { counts: { x11: x11 + 1, cdp, atspi } });
      const captured = { recordingId: recording.id, layer: 'X11', type } as const;
      announce('recording.event', { ...captured, counts: { x11: x11 + 1, cdp } }, botId);
    },
  };
}
