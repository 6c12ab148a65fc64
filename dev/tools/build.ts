// npm run build: everything that runs, into dist. What hasn't changed since the
// last build is left as it is. The journeys call `build` themselves.
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import type { BuildOptions } from 'rolldown';

const root = path.resolve(import.meta.dirname, '../..');
const dist = path.join(root, 'dist');

const parts = {
  app: {
    sources: ['app', 'packages/shared', 'packages/acp-core'],
    result: 'app/main.js',
    run: () => {
      rmSync(path.join(dist, 'app'), { recursive: true, force: true });
      return bundle([mainProcess, bridge]);
    },
  },
  connector: {
    sources: ['connector', 'packages/shared', 'packages/acp-core'],
    result: 'connector/worker.js',
    run: () => bundle(connectorWorker),
  },
  page: {
    sources: ['page', 'packages/shared', 'packages/brand', 'locales'],
    result: 'page/index.html',
    run: buildPage,
  },
} satisfies Record<string, { sources: string[]; result: string; run: () => Promise<unknown> }>;

export type BuildPart = keyof typeof parts;

/** Within dist. */
export const BUILT_FILES = Object.values(parts).map(({ result }) => result);

const nodeModule: BuildOptions = { platform: 'node', cwd: root, logLevel: 'warn' };

const mainProcess: BuildOptions = {
  ...nodeModule,
  input: { main: 'app/src/main.ts' },
  external: ['electron'],
  output: {
    dir: path.join(dist, 'app'),
    format: 'esm',
    chunkFileNames: '[name].js',
    sourcemap: true,
  },
};

/** A sandboxed script can't load modules, so this must stay one CommonJS file. */
const bridge: BuildOptions = {
  ...nodeModule,
  input: 'app/src/bridge.ts',
  external: ['electron'],
  output: { file: path.join(dist, 'app/bridge.cjs'), format: 'cjs' },
};

const connectorWorker: BuildOptions = {
  ...nodeModule,
  input: 'connector/src/desktop-worker.ts',
  output: { file: path.join(dist, 'connector/worker.js'), format: 'esm', sourcemap: true },
};

// The bundlers are loaded only when there is something to build.
async function bundle(options: BuildOptions | BuildOptions[]): Promise<void> {
  const rolldown = await import('rolldown');
  await rolldown.build(options as BuildOptions[]);
}

async function buildPage(): Promise<void> {
  const vite = await import('vite');
  await vite.build({ configFile: path.join(root, 'page/vite.config.ts'), logLevel: 'warn' });
}

/** Builds what changed; left alone, everything. */
export async function build(names = Object.keys(parts) as BuildPart[]): Promise<void> {
  await Promise.all(names.map(buildPart));
  writeFileSync(path.join(dist, 'package.json'), JSON.stringify(applicationDescription(), null, 2));
}

/** Makes dist the folder of an application, which Electron and the packaging take as it is. */
function applicationDescription(): Record<string, string> {
  const { version } = JSON.parse(readFileSync(path.join(root, 'package.json'), 'utf8')) as {
    version: string;
  };
  return {
    name: 'tovrane',
    productName: 'Tovrane',
    version,
    description: "Tovrane's desktop client",
    type: 'module',
    main: 'app/main.js',
  };
}

async function buildPart(name: BuildPart): Promise<void> {
  const { sources, result, run } = parts[name];
  if (name === 'connector' && !existsSync(path.join(root, connectorWorker.input as string))) return;
  const stamp = path.join(dist, `${name}.stamp`);
  const current = stateOf([...sources, 'package-lock.json', 'dev/tools/build.ts']);
  const isBuilt = existsSync(path.join(dist, result)) && existsSync(stamp);
  if (isBuilt && readFileSync(stamp, 'utf8') === current) return;
  await run();
  writeFileSync(stamp, current);
}

/** Changes whenever a file below the sources does. */
function stateOf(sources: string[]): string {
  const hash = createHash('sha256');
  const add = (file: string): void => {
    const stats = statSync(file, { throwIfNoEntry: false });
    if (!stats) return;
    if (!stats.isDirectory()) {
      hash.update(`${file}\0${stats.size}\0${stats.mtimeMs}\0`);
      return;
    }
    for (const name of readdirSync(file).toSorted()) {
      if (name !== 'node_modules' && name !== '.scratch') add(path.join(file, name));
    }
  };
  for (const source of sources) add(path.join(root, source));
  return hash.digest('hex');
}

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href) {
  await build();
}
