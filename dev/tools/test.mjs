// npm test: every test, on a fresh clone too.
import { need, run } from './install.mjs';

need('folder', 'packages');
run(process.execPath, ['node_modules/vitest/vitest.mjs', 'run', ...process.argv.slice(2)]);
