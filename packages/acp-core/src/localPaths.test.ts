import { homedir } from 'node:os';
import { expect, test } from 'vitest';
import { failureText, withoutLocalPaths } from './localPaths';

const home = homedir();
const shop = `${home}/shop`;

test.each<[string, string, string[]?]>([
  [`Read file '${shop}/src/prices.txt'`, "Read file 'src/prices.txt'"],
  [`cd ${shop} && cat "${shop}"/*.txt`, 'cd . && cat "."/*.txt'],
  [`Edit /srv/bank/keys.pem`, 'Edit keys.pem', ['/srv/bank/keys.pem', '/srv/bank']],
  [`Edit /srv/bank/keys.pem`, 'Edit /srv/bank/keys.pem', ['/srv/bank']],
  [`${home}/notes.txt`, 'notes.txt', [`${home}/notes.txt`, home]],
  [`at file://${shop}/a.js:3, ${shop}-old/b.js`, 'at file://a.js:3, ~/shop-old/b.js'],
  [`PATH=/bin:${home}/bin -I${home}/include`, 'PATH=/bin:~/bin -I~/include'],
  [`cat /backup${shop}/a.txt ${home}er/b.txt`, `cat /backup${shop}/a.txt ${home}er/b.txt`],
  [`Nothing is in ${shop}.`, 'Nothing is in ..'],
])('%s', (text, told, locations) => {
  expect(withoutLocalPaths(shop, text, locations)).toBe(told);
});

test('a failure is told without its stack', () => {
  const text = [
    `file://${home}/.nvm/codex/index.js:5`,
    "import { glob } from 'node:fs';",
    "SyntaxError: 'node:fs' has no export named 'glob'",
    '    at ModuleJob._instantiate (node:internal/modules/esm/module_job:180:21)',
    `    at async ${home}/.nvm/codex/run.js:2:1`,
    '',
    'Node.js v18.20.8',
  ];
  expect(failureText(shop, text.join('\n'))).toBe(
    [`file://~/.nvm/codex/index.js:5`, text[1], text[2], '', text[6]].join('\n'),
  );
});
