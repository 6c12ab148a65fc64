// The orchestrator's REST routes. It serves one handler for each, and every call
// of the page names one of these: no path is spelled anywhere else.

/** Stands between the orchestrator's address and every route's path. */
export const API_PREFIX = '/api/v1';

/** Where the system browser returns to after a plugin's sign-in. */
export const MCP_OAUTH_CALLBACK_PATH = '/mcp/oauth/callback';

/**
 * Each entry is a method, one blank and a path, in which a segment that starts with a colon is a
 * parameter. `as const` keeps the exact texts, from which the types below read methods and
 * parameter names. A family is either an entry itself or one level of named entries; `EntriesOf`
 * and `ROUTES` look no deeper. The paths leave out `API_PREFIX`.
 */
export const API_ROUTES = {
  telegram: {
    status: 'GET /channels/telegram',
    link: 'POST /channels/telegram/link',
    registerBot: 'POST /channels/telegram/bot',
    confirm: 'POST /channels/telegram/confirm',
    disconnect: 'DELETE /channels/telegram',
  },
  onboarding: {
    bootstrap: 'POST /onboarding/bootstrap',
    get: 'GET /onboarding',
    update: 'PATCH /onboarding',
  },
  templates: {
    list: 'GET /templates',
    get: 'GET /templates/:id',
    install: 'POST /template-installations',
  },
  bots: {
    list: 'GET /bots',
    create: 'POST /bots',
    update: 'PATCH /bots/:id',
    remove: 'DELETE /bots/:id',
    duplicate: 'POST /bots/:id/duplicate',
    chat: 'GET /bots/:id/chat',
    clearMessages: 'DELETE /bots/:id/messages',
    deleteMessage: 'DELETE /bots/:id/messages/:messageId',
    startTopic: 'POST /bots/:id/topics',
    turns: 'GET /bots/:id/turns',
    approvals: 'GET /bots/:id/approvals',
    sandboxStart: 'POST /bots/:id/sandbox/start',
    sandboxStop: 'POST /bots/:id/sandbox/stop',
    sandbox: 'GET /bots/:id/sandbox',
    screenGrant: 'POST /bots/:id/screen/grant',
    releaseIdentity: 'DELETE /bots/:id/identity',
    startRecording: 'POST /bots/:id/recordings',
    plugins: 'GET /bots/:id/plugins',
    setPlugins: 'PUT /bots/:id/plugins',
    markRead: 'POST /bots/:id/read',
    workflows: 'GET /bots/:id/workflows',
    stopWorkflow: 'POST /bots/:id/workflows/stop',
    wrapUpWorkflow: 'POST /bots/:id/workflows/wrap-up',
  },
  computer: {
    snapshot: 'GET /computer/snapshot',
    snapshotSave: 'POST /computer/snapshot',
    snapshotRestore: 'POST /computer/snapshot/restore',
  },
  groups: {
    list: 'GET /groups',
    create: 'POST /groups',
    update: 'PATCH /groups/:id',
    remove: 'DELETE /groups/:id',
  },
  recordings: {
    stop: 'POST /recordings/:id/stop',
    discard: 'POST /recordings/:id/discard',
    get: 'GET /recordings/:id',
  },
  skills: {
    list: 'GET /skills',
    get: 'GET /skills/:id',
    update: 'PATCH /skills/:id',
    remove: 'DELETE /skills/:id',
    revise: 'POST /skills/:id/revise',
    approve: 'POST /skills/:id/approve',
    run: 'POST /skills/:id/run',
    getRun: 'GET /skills/:id/runs/:runId',
  },
  tools: {
    list: 'GET /tools',
  },
  mcp: {
    directory: 'GET /mcp/directory',
    servers: 'GET /mcp/servers',
    install: 'POST /mcp/servers',
    uninstall: 'DELETE /mcp/servers/:id',
    connect: 'POST /mcp/servers/:id/connect',
    refreshTools: 'POST /mcp/servers/:id/refresh-tools',
    setCredential: 'PUT /mcp/servers/:id/credential',
    setAccess: 'PUT /mcp/servers/:id/access',
    oauthCallback: `GET ${MCP_OAUTH_CALLBACK_PATH}`,
  },
  projects: {
    list: 'GET /projects',
    create: 'POST /projects',
    update: 'PATCH /projects/:id',
    remove: 'DELETE /projects/:id',
  },
  tasks: {
    list: 'GET /tasks',
    create: 'POST /tasks',
    get: 'GET /tasks/:id',
    update: 'PATCH /tasks/:id',
    remove: 'DELETE /tasks/:id',
    start: 'POST /tasks/:id/start',
    addNote: 'POST /tasks/:id/notes',
  },
  taskSeries: {
    get: 'GET /task-series/:id',
    update: 'PATCH /task-series/:id',
    remove: 'DELETE /task-series/:id',
  },
  goals: {
    list: 'GET /goals',
    create: 'POST /goals',
    get: 'GET /goals/:id',
    update: 'PATCH /goals/:id',
    remove: 'DELETE /goals/:id',
  },
  deliverables: {
    list: 'GET /deliverables',
    get: 'GET /deliverables/:id',
    create: 'POST /deliverables',
    update: 'PATCH /deliverables/:id',
    remove: 'DELETE /deliverables/:id',
  },
  search: 'GET /search',
  routines: {
    list: 'GET /routines',
    create: 'POST /routines',
    update: 'PATCH /routines/:id',
    remove: 'DELETE /routines/:id',
    runNow: 'POST /routines/:id/run-now',
  },
  providers: {
    list: 'GET /providers/connections',
    create: 'POST /providers/connections',
    update: 'PATCH /providers/connections/:id',
    remove: 'DELETE /providers/connections/:id',
    setCredential: 'PUT /providers/connections/:id/credential',
    clearCredential: 'DELETE /providers/connections/:id/credential',
    createModel: 'POST /providers/connections/:id/models',
    updateModel: 'PATCH /providers/models/:modelId',
    removeModel: 'DELETE /providers/models/:modelId',
  },
  settings: {
    get: 'GET /settings',
    update: 'PATCH /settings',
  },
  memoryUpdate: 'PATCH /memory/:id',
  memoryRemove: 'DELETE /memory/:id',
  memory: 'GET /memory',
  models: 'GET /models',
  attachmentUpload: 'POST /attachments',
  attachmentRemove: 'DELETE /attachments/:id',
  attachmentDownload: 'GET /attachments/:id/download',
  voice: {
    transcribe: 'POST /voice/transcriptions',
    note: 'POST /voice/notes',
    voices: 'GET /voice/voices',
    status: 'GET /voice/status',
  },
  calls: {
    start: 'POST /bots/:id/calls',
    update: 'PATCH /calls/:callId',
  },
  connectors: {
    list: 'GET /connectors',
    create: 'POST /connectors',
    rotate: 'POST /connectors/:id/rotate',
    remove: 'DELETE /connectors/:id',
  },
  health: 'GET /health',
} as const;

/**
 * Applied to a union, this conditional type takes each family by itself: 'GET /search' yields
 * itself, and `settings` yields 'GET /settings' | 'PATCH /settings'. Without that, `keyof` would
 * see only the keys that all families share.
 */
type EntriesOf<Family> = Family extends string ? Family : Family[keyof Family];

/** An entry of the table. No two are equal, so the text itself identifies a route. */
export type Route = EntriesOf<(typeof API_ROUTES)[keyof typeof API_ROUTES]>;

/**
 * The table flattened in its own order. A family that is a plain string must be wrapped and not
 * spread, because `Object.values` of a string gives its single characters.
 */
export const ROUTES: readonly Route[] = Object.values(API_ROUTES).flatMap<Route>((family) =>
  typeof family === 'string' ? [family] : Object.values<Route>(family),
);

/**
 * Takes the text before the first " /", so 'GET /search' gives 'GET'. An entry typed only as
 * `string` has no literal to match and gives `string`.
 */
export type RouteMethod<Entry extends string> = Entry extends `${infer Method} /${string}`
  ? Method
  : string;

/**
 * Collects the parameter names as a union. For 'DELETE /bots/:id/messages/:messageId' the first
 * pattern finds `id` and goes on with '/messages/:messageId', where the second finds `messageId`.
 * The slash is put back before the rest because both patterns look for "/:", which a parameter
 * directly after another would otherwise lack. A path without parameters gives `never`, and so a
 * record without keys.
 */
type ParameterName<Path extends string> = Path extends `${string}/:${infer Name}/${infer Rest}`
  ? Name | ParameterName<`/${Rest}`>
  : Path extends `${string}/:${infer Name}`
    ? Name
    : never;

/** A value for each parameter in a route's path, by its name. */
export type RouteParameters<Entry extends string> = Record<ParameterName<Entry>, string>;

/**
 * Puts the parameters into a route's path. A missing one is the caller's mistake,
 * so it throws before anything is sent.
 */
export function resolveRoute<Entry extends string>(
  entry: Entry,
  parameters: Partial<RouteParameters<Entry>> = {},
): { method: RouteMethod<Entry>; path: string } {
  const blank = entry.indexOf(' ');
  const path = entry.slice(blank + 1);
  // Both halves are needed. Without a blank, `indexOf` gives -1 and the slice above starts at 0,
  // so '/bots' would pass as a path and only `blank < 1` refuses it. The same test catches '
  // /bots', whose method is empty, and the second half catches 'GET bots'.
  if (blank < 1 || !path.startsWith('/')) throw new Error(`Malformed API_ROUTES entry: ${entry}`);

  // The same object under a wider type: the names cut from the path below are plain strings, which
  // the exact keys of `RouteParameters` would not accept.
  const values: Partial<Record<string, string>> = parameters;
  // Splitting comes before the values go in, so a slash within a value cannot add a segment. The
  // leading slash yields an empty first segment, which passes through unchanged and restores the
  // slash when the segments are joined.
  const segments = path.split('/').map((segment) => {
    if (!segment.startsWith(':')) return segment;
    // The name is the segment without its colon. `Partial` lets a caller leave a parameter out or
    // pass undefined, so its presence is checked here, at run time.
    const value = values[segment.slice(1)];
    // Dots survive the encoding and then remove a segment from the address:
    // deleting the message ".." would delete every message of its bot.
    if (!value || value === '.' || value === '..') {
      throw new Error(`Route ${entry} is missing the "${segment}" parameter`);
    }
    // Encodes one segment, so 'a/b ?#..' becomes 'a%2Fb%20%3F%23..'; dots within a longer value do
    // no harm. Pass values raw, since one that is already encoded would be encoded twice: '%2F'
    // turns into '%252F'.
    return encodeURIComponent(value);
  });
  // The cast holds because the check above made sure that a slash follows the first blank, which
  // is where `RouteMethod` cuts as well. The path still lacks `API_PREFIX`, for the caller to put
  // in front.
  return { method: entry.slice(0, blank) as RouteMethod<Entry>, path: segments.join('/') };
}
