// npm run bench: figures beside their goals, never judged by a test.
import { need, run } from './install.mjs';

need('folder', 'packages');
run(process.execPath, [
  'node_modules/vitest/vitest.mjs',
  'run',
  '--config=dev/tools/bench.config.ts',
  ...process.argv.slice(2),
]);
