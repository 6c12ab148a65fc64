// Keeps the layout honest: a file may import only from folders that stand
// below its own. docs/architecture.md tells why each folder stands where it does.
import path from 'node:path';

const root = path.resolve(import.meta.dirname, '../..');

/** What each top folder may import besides itself. */
const rooms = {
  'packages/shared': [],
  'packages/brand': [],
  locales: [],
  'packages/acp-core': ['packages/shared'],
  app: ['packages/shared', 'packages/acp-core'],
  connector: ['packages/shared', 'packages/acp-core'],
  page: ['packages/shared', 'packages/brand', 'locales'],
  'dev/orchestrator': ['packages/shared', 'packages/acp-core'],
  'dev/agent': [],
  'dev/desktop': [],
  'dev/tools': [
    'packages/shared',
    'packages/brand',
    'locales',
    'app',
    'dev/agent',
    'dev/orchestrator',
    'dev/desktop',
  ],
  journeys: [
    'packages/shared',
    'locales',
    'dev/agent',
    'dev/orchestrator',
    'dev/desktop',
    'dev/tools',
  ],
};

/** Folders whose code also runs in a browser page, where Node is absent. */
const withoutNode = ['packages/shared', 'packages/brand', 'locales', 'page'];

/** Modules of which the page needs no more than the types: the rest it would only carry along. */
const keptFromPage = ['@tovrane/shared/native-tools'];

/** The floors of page/src, from the ground up. Folders on one floor do not import each other. */
const pageFloors = [
  ['store', 'bridge', 'theme'],
  ['text'],
  ['preferences'],
  ['kit', 'avatar'],
  ['api'],
  ['messages'],
  ['*/model'],
  ['live'],
  ['account'],
  ['chat'],
  ['navigation'],
  ['markdown'],
  ['files', 'schedule'],
  ['*'],
  ['room'],
  ['start'],
];

const packageRooms = new Map([
  ['@tovrane/shared', 'packages/shared'],
  ['@tovrane/acp-core', 'packages/acp-core'],
  ['@tovrane/brand', 'packages/brand'],
  ['@tovrane/locales', 'locales'],
  ['@tovrane/app', 'app'],
  ['@tovrane/connector', 'connector'],
  ['@tovrane/page', 'page'],
  ['@tovrane/orchestrator', 'dev/orchestrator'],
  ['@tovrane/agent', 'dev/agent'],
  ['@tovrane/desktop', 'dev/desktop'],
  ['@tovrane/tools', 'dev/tools'],
  ['@tovrane/journeys', 'journeys'],
]);

const inFolder = (file, folder) => file === folder || file.startsWith(`${folder}/`);

const roomOf = (file) => Object.keys(rooms).find((room) => inFolder(file, room));

/** The folder of page/src that a file belongs to, as pageFloors names it, with its floor. */
function pageFolderOf(file) {
  const parts = file.split('/').slice(2);
  if (parts.length < 2) return undefined; // main.tsx and the like stand above everything
  const [area, second] = parts;
  const isModel = second === 'model';
  const named = pageFloors.findIndex((names) => names.includes(area));
  if (named >= 0) return { name: area, floor: named };
  return isModel
    ? { name: `${area}/model`, floor: pageFloors.findIndex((names) => names.includes('*/model')) }
    : { name: area, floor: pageFloors.findIndex((names) => names.includes('*')) };
}

/** What stands in for something in tests is a file that says so: fakeOrchestrator.ts. */
const isFake = (file) => /(^|\/)[Ff]ake[A-Z][^/]*$/.test(file);

/** Why `importer` must not import `specifier`, or undefined when it may. */
export function refusal(importer, specifier, isTypeOnly = false) {
  const from = path.relative(root, importer).replaceAll('\\', '/');
  const room = roomOf(from);
  if (!room) return undefined;
  const isTest = /\.(test|bench)\.tsx?$/.test(from);

  if (isFake(specifier) && !isTest && !isFake(from)) {
    return 'Fakes are for tests only.';
  }

  if (specifier.startsWith('node:')) {
    return withoutNode.includes(room) && !isTest
      ? `${room} runs in the page, where Node is absent.`
      : undefined;
  }

  if (
    room === 'page' &&
    !isTypeOnly &&
    !isTest &&
    keptFromPage.some((module) => inFolder(specifier, module))
  ) {
    return `The page must not import ${specifier}: it reads a call's fields as it finds them. Its types may be imported.`;
  }

  const packageName = specifier.split('/').slice(0, 2).join('/');
  const target = specifier.startsWith('.')
    ? path.relative(root, path.resolve(path.dirname(importer), specifier)).replaceAll('\\', '/')
    : packageRooms.get(packageName);
  if (!target) return undefined;
  const targetRoom = roomOf(target);
  if (!targetRoom) return undefined;
  if (targetRoom !== room) {
    if (specifier.startsWith('.')) return `Import ${targetRoom} by its package name.`;
    return rooms[room].includes(targetRoom) || isTest
      ? undefined
      : `${room} must not import ${targetRoom}.`;
  }

  if (room !== 'page') return undefined;
  const upper = pageFolderOf(from);
  const lower = pageFolderOf(target);
  if (!upper || !lower || upper.name === lower.name) return undefined;
  if (lower.floor < upper.floor) return undefined;
  return lower.floor === upper.floor
    ? `${upper.name} and ${lower.name} are neighbours: move what both need to a lower floor.`
    : `${upper.name} must not import ${lower.name}, which stands above it.`;
}

const floors = {
  meta: { type: 'problem' },
  create(context) {
    const check = (node) => {
      const specifier = node.source?.value;
      if (typeof specifier !== 'string') return;
      const message = refusal(context.filename, specifier, node.importKind === 'type');
      if (message) context.report({ node: node.source, message });
    };
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
    };
  },
};

export default { meta: { name: 'tovrane' }, rules: { floors } };
