// Runs a program of this workspace, on a fresh clone too: node dev/tools/run.mjs FILE …
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { need, root } from './install.mjs';

need('packages');
const program = path.join(root, process.argv[2]);
process.argv.splice(1, 2, program);
const { register } = await import('tsx/esm/api');
register();
await import(pathToFileURL(program).href);
