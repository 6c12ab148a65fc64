// The REST contract: the table of routes and what each takes and answers.
export * from './rest/errors';
export * from './rest/health';
export * from './rest/routes';
