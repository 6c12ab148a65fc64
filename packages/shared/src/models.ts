// The records of the crew and of what it works with.
export * from './models/computers';
export * from './models/conversations';
export * from './models/crew';
export * from './models/plugins';
export * from './models/routines';
export * from './models/skills';
