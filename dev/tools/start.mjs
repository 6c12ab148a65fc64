// npm start: the application, open on a crew, on a fresh clone too.
import { installPackages, run } from './install.mjs';

installPackages();
run(process.execPath, [
  '--import',
  'tsx',
  'dev/tools/startApplication.ts',
  ...process.argv.slice(2),
]);
