// The REST contract: the table of routes and what each takes and answers.
export * from './rest/bots';
export * from './rest/computer';
export * from './rest/errors';
export * from './rest/groups';
export * from './rest/health';
export * from './rest/memory';
export * from './rest/onboarding';
export * from './rest/plugins';
export * from './rest/providers';
export * from './rest/recordings';
export * from './rest/routes';
export * from './rest/routines';
export * from './rest/settings';
export * from './rest/skills';
export * from './rest/tools';
export * from './rest/turns';
export * from './rest/workflows';
