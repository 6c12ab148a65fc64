/*
 * Parses whole records to check what the schemas fill in, what they refuse and which fields must
 * agree with one another. Each group starts from a valid record and changes single fields, so the
 * outcome depends on that change alone.
 */
import { describe, expect, test } from 'vitest';
import { BotSchema, McpServerSchema, MessageWithAttachmentsSchema, RoutineSchema } from './models';

const createdAt = '2026-03-01T10:00:00Z';

describe('records of an older orchestrator', () => {
  // Leaves out kind, approvalMode, voiceId, groupId and codingModelId; all other fields of the
  // schema are present.
  const bot = {
    id: 'scout',
    userId: 'ada',
    name: 'Scout',
    role: 'Research',
    avatarColor: '#3366ff',
    avatarShape: null,
    avatarUrl: null,
    systemPrompt: '',
    modelId: 'default',
    status: 'IDLE',
    sortOrder: -1,
    pinned: false,
    hiddenFromSidebar: false,
    autoReviewRules: [],
    sandboxId: null,
    createdAt,
    updatedAt: createdAt,
  };

  test('a bot gets what its orchestrator did without saying', () => {
    const parsed = BotSchema.parse(bot);
    expect(parsed).toMatchObject({
      kind: 'STANDARD',
      approvalMode: 'AUTO',
      voiceId: null,
      groupId: null,
    });
    // This field is optional without a default, so parsing leaves the key absent instead of
    // setting it to null.
    expect(parsed).not.toHaveProperty('codingModelId');
  });

  // Null and absent differ here: the first three fields accept null, as the record above shows,
  // but have no default for a missing value. The status accepts neither.
  test.each(['sandboxId', 'avatarShape', 'avatarUrl', 'status'])(
    'a bot without %s is refused',
    (field) => {
      expect(BotSchema.safeParse({ ...bot, [field]: undefined }).success).toBe(false);
    },
  );

  test('a message and its attachment are filled in', () => {
    // Lacks taskId, routineId and startsTopic, and its attachment lacks kind and durationMs. The
    // file name carries a direction mark that parsing must remove.
    const message = {
      id: 'm1',
      conversationId: 'c1',
      author: 'USER',
      fromBotId: null,
      content: '',
      parts: null,
      stopReason: null,
      chainId: null,
      hopCount: 0,
      createdAt,
      attachments: [
        {
          id: 'a1',
          messageId: 'm1',
          filename: 'report\u202Efdp.exe',
          mimeType: 'text/plain',
          sizeBytes: 0,
          storageKey: 'k1',
        },
      ],
    };
    // Only the named fields are compared, but the attachments list must also have the same length.
    expect(MessageWithAttachmentsSchema.parse(message)).toMatchObject({
      taskId: null,
      routineId: null,
      startsTopic: false,
      attachments: [{ filename: 'reportfdp.exe', kind: 'FILE', durationMs: null }],
    });
  });
});

describe('a plugin server', () => {
  const direct = {
    id: 's1',
    userId: 'ada',
    name: 'Notes',
    slug: 'notes',
    category: null,
    iconUrl: null,
    accessMode: 'ALL',
    accessRevision: 0,
    backend: 'DIRECT',
    transport: 'HTTP',
    url: 'https://notes.example/mcp',
    isPrivate: true,
    authType: 'NONE',
    status: 'CONNECTED',
    lastError: null,
    createdAt,
  };
  // The counterpart of the direct server: it has no transport or address of its own, is not
  // private and uses OAUTH2.
  const composio = {
    ...direct,
    backend: 'COMPOSIO',
    transport: null,
    url: null,
    isPrivate: false,
    authType: 'OAUTH2',
  };

  test.each([direct, composio])('may be reached by $backend', (server) => {
    expect(McpServerSchema.safeParse(server).success).toBe(true);
  });

  // Each row breaks one field of a server that is valid above, so no single mismatch may slip
  // through.
  test.each([
    { ...direct, url: null },
    { ...direct, transport: null },
    { ...composio, url: direct.url },
    { ...composio, transport: 'SSE' },
    { ...composio, isPrivate: true },
    { ...composio, authType: 'HEADER' },
  ])('is refused when its transport does not fit %o', (server) => {
    // The empty path shows that the issue belongs to the whole record, not to one field.
    expect(McpServerSchema.safeParse(server).error?.issues).toMatchObject([
      { message: 'Plugin backend and transport do not match.', path: [] },
    ]);
  });
});

const routineMessage = 'exactly one of prompt or skillId must be set';

// An empty prompt counts as set, because only null means unset. So the first row passes with no
// skill, while two values or two nulls are refused.
test.each([
  ['', null, undefined],
  [null, 'skill-1', undefined],
  ['Sum up the day', 'skill-1', routineMessage],
  [null, null, routineMessage],
])('a routine with the prompt %j and the skill %j: %s', (prompt, skillId, message) => {
  const { error } = RoutineSchema.safeParse({
    id: 'r1',
    botId: 'scout',
    name: 'Evening',
    cron: '0 18 * * *',
    timezone: 'Europe/Oslo',
    endsOn: null,
    prompt,
    skillId,
    skillParams: null,
    enabled: true,
    lastRunAt: null,
    lastStatus: null,
    origin: 'OPERATOR',
  });
  // When parsing succeeds there is no error, so the optional chain gives undefined, which is what
  // the valid rows expect.
  expect(error?.issues[0]?.message).toBe(message);
});
