// A person's work as the orchestrator keeps it: projects, goals, tasks that may
// repeat, and the deliverables that came of them.
export * from './work/deliverables';
export * from './work/errors';
export * from './work/fields';
export * from './work/goals';
export * from './work/projects';
export * from './work/ranks';
export * from './work/search';
export * from './work/series';
export * from './work/task-events';
export * from './work/task-routes';
export * from './work/tasks';
