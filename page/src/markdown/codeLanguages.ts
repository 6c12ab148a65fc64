const FENCE_LANGUAGE_ALIASES = {
  bash: 'bash',
  c: 'c',
  'c++': 'cpp',
  containerfile: 'dockerfile',
  cpp: 'cpp',
  css: 'css',
  diff: 'diff',
  docker: 'dockerfile',
  dockerfile: 'dockerfile',
  go: 'go',
  golang: 'go',
  html: 'xml',
  java: 'java',
  javascript: 'javascript',
  js: 'javascript',
  jsx: 'javascript',
  json: 'json',
  markdown: 'markdown',
  md: 'markdown',
  patch: 'diff',
  py: 'python',
  python: 'python',
  rs: 'rust',
  rust: 'rust',
  sh: 'bash',
  shell: 'bash',
  sql: 'sql',
  toml: 'toml',
  ts: 'typescript',
  tsx: 'typescript',
  typescript: 'typescript',
  xml: 'xml',
  yaml: 'yaml',
  yml: 'yaml',
} as const;

export type CodeLanguage = (typeof FENCE_LANGUAGE_ALIASES)[keyof typeof FENCE_LANGUAGE_ALIASES];

/** Endings of file names that nobody writes behind a code fence. */
const EXTENSION_LANGUAGES: Readonly<Record<string, CodeLanguage>> = {
  cc: 'cpp',
  cxx: 'cpp',
  hh: 'cpp',
  hpp: 'cpp',
  hxx: 'cpp',
  h: 'c',
  cjs: 'javascript',
  mjs: 'javascript',
  cts: 'typescript',
  mts: 'typescript',
  htm: 'xml',
  svg: 'xml',
  jsonc: 'json',
  less: 'css',
  scss: 'css',
  mdx: 'markdown',
  pyi: 'python',
  zsh: 'bash',
};

const byAlias = new Map<string, CodeLanguage>(Object.entries(FENCE_LANGUAGE_ALIASES));
const byExtension = new Map(Object.entries(EXTENSION_LANGUAGES));

/** How files end whose language has a longer name. */
const NAME_EXTENSIONS = {
  bash: 'sh',
  'c#': 'cs',
  'c++': 'cpp',
  csharp: 'cs',
  docker: 'dockerfile',
  golang: 'go',
  javascript: 'js',
  kotlin: 'kt',
  latex: 'tex',
  markdown: 'md',
  perl: 'pl',
  plaintext: 'txt',
  powershell: 'ps1',
  python: 'py',
  ruby: 'rb',
  rust: 'rs',
  shell: 'sh',
  text: 'txt',
  typescript: 'ts',
};
const extensionByName = new Map(Object.entries(NAME_EXTENSIONS));

/** How a file ends that holds code of the language that a code fence names. */
export function extensionOf(name: string): string {
  const normalized = name.toLowerCase();
  return extensionByName.get(normalized) ?? (normalized.replace(/[^a-z0-9]/g, '') || 'txt');
}

/** The language that a code fence names, or null for one that we don't colour. */
export function resolveLanguage(name: string | undefined): CodeLanguage | null {
  return byAlias.get(normalizeLanguageName(name) ?? '') ?? null;
}

const normalizeLanguageName = (name: string | undefined) =>
  name?.toLowerCase().replace(/[^a-z0-9+#.-]/g, '');

export function languageFromPath(path: string): CodeLanguage | null {
  const name = path.trim().toLowerCase().split(/[/\\]/).at(-1)!;
  if (/^(?:docker|container)file(?:\..+)?$/.test(name)) return 'dockerfile';
  const extension = /.\.([^.]+)$/.exec(name)?.[1];
  if (!extension) return null;
  return byExtension.get(extension) ?? resolveLanguage(extension);
}
