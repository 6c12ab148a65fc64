/*
 * Serves skills as a chain of versions and records runs of them. An edit leaves the content of a
 * version alone and adds a DRAFT with the next number; approving a version archives the approved
 * one of the same name and bot. Only an APPROVED skill can run, and its run is recorded as
 * finished at once.
 */
import type { Skill, SkillRun } from '@tovrane/shared/models';
import { serve } from '../http/endpoint';
import { conflict } from '../http/refusal';
import { newId } from '../state/newId';
import { Table } from '../state/table';
import type { Area, Services } from './area';

export function skills({ state }: Services): Area {
  // Runs live in this closure and not in the state, so they are reached only through the endpoints
  // below.
  const runs = new Table<SkillRun>('run');

  /** Every change is a record of its own. The version before serves until it is approved. */
  function revise(skill: Skill, changes: Partial<Skill>): Skill {
    // The spread order matters: id, version, status and createdAt come after the changes, so a
    // request cannot set them. Editing version 3 gives version 4 as a DRAFT under a new id.
    const next: Skill = {
      ...skill,
      ...changes,
      id: newId('skill'),
      version: skill.version + 1,
      status: 'DRAFT',
      createdAt: new Date(),
    };
    // A draft is replaced by its successor at once. An approved skill keeps its status here, so it
    // can still be run while the new draft waits.
    if (skill.status === 'DRAFT') state.skills.change(skill.id, { status: 'ARCHIVED' });
    state.skills.add(next);
    return next;
  }

  function approve(skill: Skill): Skill {
    // Archiving comes before the approval: the other way round, the loop would meet the skill just
    // approved and archive it too. The bot is compared as well, so equal names under different
    // bots do not touch each other.
    for (const { id, name, botId, status } of state.skills.all) {
      if (name === skill.name && botId === skill.botId && status === 'APPROVED') {
        state.skills.change(id, { status: 'ARCHIVED' });
      }
    }
    return state.skills.change(skill.id, { status: 'APPROVED' });
  }

  const endpoints = [
    serve('GET /skills', ({ query }) =>
      state.skills.all.filter(
        ({ botId }) => !query.botId || botId === null || botId === query.botId,
      ),
    ),
    serve('GET /skills/:id', ({ parameters }) => state.skills.get(parameters.id)),
    serve('PATCH /skills/:id', ({ parameters, body }) =>
      revise(state.skills.get(parameters.id), body),
    ),
    serve('POST /skills/:id/revise', ({ parameters, body }) => {
      const skill = state.skills.get(parameters.id);
      return revise(skill, { steps: [...skill.steps, body.instruction].slice(0, 30) });
    }),
    serve('POST /skills/:id/approve', ({ parameters }) => approve(state.skills.get(parameters.id))),
    serve('DELETE /skills/:id', ({ parameters }) => {
      state.skills.remove(parameters.id);
    }),
    serve('POST /skills/:id/run', ({ parameters, body }) => {
      const skill = state.skills.get(parameters.id);
      if (skill.status !== 'APPROVED') throw conflict('Approve the skill first.');
      const now = new Date();
      // Nothing is executed, so start and end are the same moment. The caller gets just the id and
      // fetches the record by it.
      const run: SkillRun = {
        id: newId('run'),
        skillId: skill.id,
        params: body.params,
        status: 'SUCCEEDED',
        logs: 'Done.',
        error: null,
        startedAt: now,
        endedAt: now,
      };
      runs.add(run);
      return { runId: run.id };
    }),
    serve('GET /skills/:id/runs/:runId', ({ parameters }) => runs.get(parameters.runId)),
  ];
  return { endpoints };
}
