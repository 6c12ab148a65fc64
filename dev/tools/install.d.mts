type Need = 'folder' | 'browser' | 'packages';
export function need(...names: Need[]): void;
