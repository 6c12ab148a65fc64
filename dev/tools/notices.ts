// The licences of what the application contains, which go wherever it goes.
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';

interface Description {
  license?: string;
  repository?: string | { url: string };
  homepage?: string;
}

const INTRODUCTION = `Tovrane contains the work of others. Below stands which packages, where their
source is, and the licence of each.`;
const LICENCE_FILE = /(?:^|\/)(?:licen[cs]e|notice|copying|authors)[^/]*$/i;

/** Of everything that these folders of the repository depend on. */
export function notices(root: string, folders: readonly string[]): string {
  const packagesByLicence = new Map<string, string[]>();
  for (const folder of dependenciesOf(root, folders)) {
    const licence = licenceOf(path.join(root, folder));
    const name = describe(path.join(root, folder));
    packagesByLicence.set(licence, [...(packagesByLicence.get(licence) ?? []), name]);
  }
  const parts = [...packagesByLicence].map(([licence, names]) =>
    [names.join('\n'), licence].filter(Boolean).join('\n\n'),
  );
  return [INTRODUCTION, ...parts].join(`\n\n${'-'.repeat(80)}\n\n`);
}

function dependenciesOf(root: string, folders: readonly string[]): string[] {
  const lockFile = readFileSync(path.join(root, 'package-lock.json'), 'utf8');
  const { packages } = JSON.parse(lockFile) as {
    packages: Record<string, { dependencies?: Record<string, string> }>;
  };
  const found = new Set<string>();

  function find(name: string, from: string): string {
    const place = path.posix.join(from, 'node_modules', name);
    return place in packages ? place : find(name, path.posix.dirname(from));
  }
  function addDependenciesOf(folder: string): void {
    for (const name of Object.keys(packages[folder]?.dependencies ?? {})) {
      const place = find(name, folder);
      // Types leave nothing in what is built.
      if (found.has(place) || name.startsWith('@types/')) continue;
      found.add(place);
      addDependenciesOf(place);
    }
  }
  folders.forEach(addDependenciesOf);
  return [...found].toSorted();
}

function describe(folder: string): string {
  const file = readFileSync(path.join(folder, 'package.json'), 'utf8');
  const { name, version, license, repository, homepage } = JSON.parse(file) as Description &
    Record<'name' | 'version', string>;
  const source = (typeof repository === 'string' ? repository : repository?.url) ?? homepage;
  return `${name} ${version} (${license})${source ? ` ${addressOf(source)}` : ''}`;
}

/** Many name only their owner and themselves, or an address for a program. */
const addressOf = (source: string): string =>
  source.replace(/^(?:.*github\.com[/:])?([\w.-]+\/[\w.-]+?)(?:\.git)?$/, 'https://github.com/$1');

/** A package may carry those of its own parts in the folders below. */
const licenceOf = (folder: string): string =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((file) => file.replaceAll(path.sep, '/'))
    .filter((file) => LICENCE_FILE.test(file) && !file.includes('node_modules/'))
    .toSorted()
    .map((file) => readFileSync(path.join(folder, file), 'utf8').trim())
    .join('\n\n');
