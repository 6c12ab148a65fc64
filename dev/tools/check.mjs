// npm run check: formatting, lint and types. Everything runs before the script
// fails, so that one run shows all there is to mend.
import { spawn } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import path from 'node:path';
import { need, root } from './install.mjs';

need('packages');

const projects = ['.', 'packages', 'dev']
  .flatMap((folder) => readdirSync(path.join(root, folder)).map((name) => path.join(folder, name)))
  .filter((folder) => existsSync(path.join(root, folder, 'tsconfig.json')))
  .concat('dev/desktop/tsconfig.app.json');

console.log('Checking formatting, lint and types…');
const told = new Set();
const results = await Promise.all([
  check('oxfmt', '--check'),
  check('oxlint', '--deny-warnings'),
  ...projects.map((project) => check('tsc', '--project', project)),
]);
const isWell = results.every(Boolean);
if (isWell) console.log('Formatting, lint and types are in order.');
process.exit(isWell ? 0 : 1);

function check(program, ...args) {
  return new Promise((resolve) => {
    const child = spawn(process.execPath, [binary(program), ...args], { cwd: root });
    let output = '';
    child.stdout.on('data', (chunk) => (output += chunk));
    child.stderr.on('data', (chunk) => (output += chunk));
    child.on('close', (code) => {
      // Each project checks what it imports, too: a fault in a shared package comes from them all.
      const news = output.split(/\n(?!\s)/).filter((part) => part.trim() && !told.has(part));
      for (const part of news) told.add(part);
      if (code !== 0 && news.length > 0) {
        console.log(`\n${program} ${args.join(' ')}\n${news.join('\n')}`);
      }
      resolve(code === 0);
    });
  });
}

function binary(program) {
  const folder = path.join(root, 'node_modules', program === 'tsc' ? 'typescript' : program);
  return path.join(folder, 'bin', program);
}
