// npm test: every test, on a fresh clone too.
import { installPackages, run } from './install.mjs';

installPackages();
run(process.execPath, ['node_modules/vitest/vitest.mjs', 'run', ...process.argv.slice(2)]);
