import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { PageSettings } from './messages';

/** The script of a page, ready to run, with the bridge script inside. */
export function pageScript(settings: PageSettings, bridgePath: string | undefined): string {
  // Beside the host's own bundle: both are built together.
  const runtime = readFileSync(path.join(__dirname, 'page.js'), 'utf8');
  const bridge = bridgePath ? readFileSync(bridgePath, 'utf8') : '';
  return `(() => {
${runtime}
pageRuntime.runInPage(${JSON.stringify(settings)}, (require, process) => {
const module = { exports: {} };
const exports = module.exports;
${bridge}
});
})();`;
}
