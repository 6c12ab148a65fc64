// npm run build: everything that runs, into dist. What hasn't changed since the
// last build is left as it is. The journeys call `build` themselves.
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import type { BuildOptions } from 'rolldown';
import { need } from './install.mjs';
import { notices } from './notices';

const root = path.resolve(import.meta.dirname, '../..');

interface Part {
  sources: string[];
  /** The file to start it with, within the folder that is built into. */
  result: string;
  run(folder: string): Promise<unknown>;
}

const parts = {
  app: {
    sources: ['app', 'packages/shared', 'packages/acp-core'],
    result: 'app/main.js',
    run: (folder) => Promise.all([bundle(mainProcess(folder)), bundle(bridge(folder))]),
  },
  connector: {
    sources: ['connector', 'packages/shared', 'packages/acp-core'],
    result: 'connector/worker.js',
    run: (folder) => bundle(connectorWorker(folder)),
  },
  page: {
    sources: ['page', 'packages/shared', 'packages/brand', 'locales'],
    result: 'page/index.html',
    run: buildPage,
  },
  notices: {
    sources: ['dev/tools/notices.ts'],
    result: 'notices.txt',
    run: writeNotices,
  },
  desktop: {
    sources: ['dev/desktop', 'dev/tools', 'app', 'packages/shared'],
    result: 'node_modules/electron/index.js',
    run: (folder) => Promise.all(desktopHost(folder).map(bundle)),
  },
} satisfies Record<string, Part>;

type BuildPart = keyof typeof parts;
/** What an installed application consists of: the desktop host only stands in for its runtime. */
export const BUILT_FILES = [parts.app, parts.connector, parts.page].map(({ result }) => result);

const nodeModule: BuildOptions = { platform: 'node', cwd: root, logLevel: 'warn' };

const mainProcess = (folder: string): BuildOptions => ({
  ...nodeModule,
  input: { main: 'app/src/main.ts' },
  external: ['electron'],
  output: {
    dir: path.join(folder, 'app'),
    format: 'esm',
    chunkFileNames: '[name].js',
    sourcemap: true,
  },
});

/** A sandboxed script can't load modules, so this must stay one CommonJS file. */
const bridge = (folder: string): BuildOptions => ({
  ...nodeModule,
  input: 'app/src/bridge/bridge.ts',
  external: ['electron'],
  output: { file: path.join(folder, 'app/bridge.cjs'), format: 'cjs' },
});

const CONNECTOR_WORKER = 'connector/src/desktop-worker.ts';

const connectorWorker = (folder: string): BuildOptions => ({
  ...nodeModule,
  input: CONNECTOR_WORKER,
  output: { file: path.join(folder, 'connector/worker.js'), format: 'esm', sourcemap: true },
});

/**
 * Node finds it where the application looks for Electron. Electron itself never
 * looks there, since it brings the module of that name along.
 */
const desktopHost = (folder: string): BuildOptions[] => {
  const host = path.join(folder, 'node_modules/electron');
  const source = 'dev/desktop/src';
  return [
    {
      ...nodeModule,
      input: `${source}/electron.ts`,
      output: { file: path.join(host, 'index.js'), format: 'cjs' },
    },
    {
      ...nodeModule,
      input: `${source}/parentPort.ts`,
      output: { file: path.join(host, 'parentPort.js'), format: 'cjs' },
    },
    {
      ...nodeModule,
      input: `${source}/page/pageScript.ts`,
      output: { file: path.join(host, 'page.js'), format: 'iife', name: 'pageRuntime' },
    },
    {
      ...nodeModule,
      input: 'dev/tools/developmentCredentials.ts',
      external: ['electron'],
      output: { file: path.join(folder, 'development/credentials.cjs'), format: 'cjs' },
    },
  ];
};

// The bundlers are loaded only when there is something to build.
async function bundle(options: BuildOptions): Promise<void> {
  const rolldown = await import('rolldown');
  await rolldown.build(options);
}

async function buildPage(folder: string): Promise<void> {
  const vite = await import('vite');
  // Under a test runner the page would get React’s development build, several times slower.
  const environment = process.env['NODE_ENV'];
  process.env['NODE_ENV'] = 'production';
  try {
    await vite.build({
      configFile: path.join(root, 'page/vite.config.ts'),
      logLevel: 'warn',
      build: { outDir: path.join(folder, 'page') },
    });
  } finally {
    if (environment === undefined) delete process.env['NODE_ENV'];
    else process.env['NODE_ENV'] = environment;
  }
}

async function writeNotices(folder: string): Promise<void> {
  const contents = [parts.app, parts.connector, parts.page].flatMap(({ sources }) => sources);
  mkdirSync(folder, { recursive: true });
  writeFileSync(path.join(folder, parts.notices.result), notices(root, contents));
}

interface BuildRequest {
  /** Left out, all of them. */
  only?: BuildPart[];
  /** Tests that run beside someone's work build into a folder of their own. */
  folder?: string;
}

export async function build({
  only = Object.keys(parts) as BuildPart[],
  folder = path.join(root, 'dist'),
}: BuildRequest = {}): Promise<void> {
  await Promise.all(only.map((name) => buildPart(name, folder)));
  writeFileSync(
    path.join(folder, 'package.json'),
    JSON.stringify(applicationDescription(), null, 2),
  );
}

/** Makes the folder an application, which Electron and the packaging take as it is. */
function applicationDescription(): Record<string, string> {
  const { version, description } = JSON.parse(
    readFileSync(path.join(root, 'package.json'), 'utf8'),
  ) as Record<'version' | 'description', string>;
  return {
    name: 'tovrane',
    productName: 'Tovrane',
    version,
    description,
    type: 'module',
    main: 'app/main.js',
  };
}

async function buildPart(name: BuildPart, folder: string): Promise<void> {
  const { sources, result, run } = parts[name];
  if (name === 'connector' && !existsSync(path.join(root, CONNECTOR_WORKER))) return;
  const stamp = path.join(folder, `${name}.stamp`);
  const current = stateOf([...sources, 'package-lock.json', 'dev/tools/build.ts']);
  const isBuilt = existsSync(path.join(folder, result)) && existsSync(stamp);
  if (isBuilt && readFileSync(stamp, 'utf8') === current) return;
  await run(folder);
  writeFileSync(stamp, current);
}

/** Changes whenever a build would come out otherwise. */
export const stateOfSources = (): string =>
  stateOf([
    ...new Set(Object.values(parts).flatMap(({ sources }) => sources)),
    'package-lock.json',
  ]).slice(0, 16);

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
  need('folder');
  await build();
}
