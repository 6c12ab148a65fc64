// npm run bench: figures, printed and never judged by a test.
import { installPackages, run } from './install.mjs';

installPackages();
run(process.execPath, [
  'node_modules/vitest/vitest.mjs',
  'bench',
  '--run',
  ...process.argv.slice(2),
]);
