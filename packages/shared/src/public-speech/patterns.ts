// What counts as markup in a bot's text, as agreed with the orchestrator. The filter doesn't run
// the block patterns itself: on text full of unclosed tags they take seconds. `markup.ts` finds
// the same blocks in one pass, and its test holds the two together.

/** A fenced block or an inline code span. */
export const CODE_SPAN_RE = /(```[\s\S]*?```|~~~[\s\S]*?~~~|`[^`\n]+`)/g;

export const REASONING_TAG_NAMES = [
  'think',
  'thought',
  'reasoning',
  'analysis',
  'internal_thought',
  'internal-thought',
] as const;

export const REASONING_NAME_PATTERN = REASONING_TAG_NAMES.join('|');

export const PAIRED_REASONING_RE = new RegExp(
  `<(${REASONING_NAME_PATTERN})(?:\\s[^>]*)?>[\\s\\S]*?<\\/\\1\\s*>`,
  'gi',
);

export const UNTERMINATED_REASONING_RE = new RegExp(
  `<(${REASONING_NAME_PATTERN})(?:\\s[^>]*)?>[\\s\\S]*$`,
  'gi',
);

/** A closing tag with the text before it, whose opening tag the model never wrote. */
export const ORPHAN_CLOSE_REASONING_RE = new RegExp(
  `^[\\s\\S]*?<\\/(?:${REASONING_NAME_PATTERN})\\s*>`,
  'i',
);

export const STRAY_CLOSE_REASONING_RE = new RegExp(`<\\/(?:${REASONING_NAME_PATTERN})\\s*>`, 'gi');

export const CONTROL_BLOCK_RE =
  /<budget:[a-z0-9_-]+(?:\s[^>]*)?>[\s\S]*?<\/budget:[a-z0-9_-]+>|<\/?budget:[a-z0-9_-]+(?:\s[^>]*)?\/?>|<system[-_]reminder(?:\s[^>]*)?>[\s\S]*?<\/system[-_]reminder>|<\/?system[-_]reminder(?:\s[^>]*)?\/?>/gi;

/** A text that begins with one of these is a raw tool call and nothing else. */
export const START_TOOL_OPENERS = [
  '<tool_call>',
  '<tool_use>',
  '<function_calls>',
  '<invoke ',
  '<function=',
  '<|tool_call|>',
  '<|python_tag|>',
  '<｜tool▁calls▁begin｜>',
  '<|tool_calls_begin|>',
  '[TOOL_CALLS]',
] as const;

/** The bots' own tools, which some models call by writing a tag of that name. */
export const NATIVE_XML_TOOL_PATTERN = [
  'fs_write',
  'fs_read',
  'fs_edit',
  'fs_grep',
  'fs_glob',
  'process_[a-z_]+',
  'code_task',
  'local_code_task',
  'list_local_connectors',
  'send_message',
  'attach_file',
  'shell',
  'board_read',
  'board_add',
  'board_update',
  'present_visual',
  'use_plugin_tool',
  'find_plugin_tools',
  'browser_[a-z_]+',
  'task_[a-z_]+',
  'goal_[a-z_]+',
  'deliverable_[a-z_]+',
  'memory_[a-z_]+',
].join('|');

export const MID_TEXT_TOOL_MARKUP_RE = new RegExp(
  [
    '<tool_call(?:\\s[^>]*)?>[\\s\\S]*?<\\/tool_call\\s*>',
    '<tool_call(?:\\s[^>]*)?>\\s*[\\{\\[]',
    '<tool_use(?:\\s[^>]*)?>[\\s\\S]*?<\\/tool_use\\s*>',
    '<tool_use(?:\\s[^>]*)?>\\s*[\\{\\[]',
    '<function_calls(?:\\s[^>]*)?>[\\s\\S]*?(?:<\\/function_calls\\s*>|$)',
    '<invoke\\s[^>]*>[\\s\\S]*?(?:<\\/invoke\\s*>|$)',
    '<function=[a-z0-9_.-][^>]*>[\\s\\S]*?(?:<\\/function\\s*>|$)',
    '<\\|tool_call\\|>[\\s\\S]*',
    '<\\|python_tag\\|>[\\s\\S]*',
    '<｜tool▁calls▁begin｜>[\\s\\S]*',
    '<\\|tool_calls_begin\\|>[\\s\\S]*',
    '\\[TOOL_CALLS\\]\\s*[\\{\\[][\\s\\S]*',
    `<(?:${NATIVE_XML_TOOL_PATTERN})\\s[^>]*\\/>`,
    `<(?:${NATIVE_XML_TOOL_PATTERN})\\s[^>]*>[\\s\\S]*?(?:<\\/(?:${NATIVE_XML_TOOL_PATTERN})\\s*>|$)`,
    `<(${NATIVE_XML_TOOL_PATTERN})>[\\s\\S]*?<\\/\\1\\s*>`,
  ].join('|'),
  'gi',
);

// For a reader that filters text while it still streams in: the tags whose content it holds back,
// and the beginnings after which it has to wait for more.

export const STREAM_SUPPRESSED_OPEN_RE = new RegExp(
  `^<(budget:[a-z0-9_-]+|system[-_]reminder|${REASONING_NAME_PATTERN})(?:\\s[^>]*)?(\\/?)>`,
  'i',
);

export const STREAM_SUPPRESSED_CLOSE_RE = new RegExp(
  `^<\\/(budget:[a-z0-9_-]+|system[-_]reminder|${REASONING_NAME_PATTERN})\\s*>`,
  'i',
);

export const STREAM_OPENER_PREFIXES: readonly string[] = [
  ...['budget:', 'system-reminder', 'system_reminder', ...REASONING_TAG_NAMES].flatMap((name) => [
    `<${name}`,
    `</${name}`,
  ]),
  ...START_TOOL_OPENERS,
  '<fs_write',
  '<fs_read',
  '<fs_edit',
  '<fs_grep',
  '<fs_glob',
  '<process_',
  '<send_message',
  '<attach_file',
  '<shell',
  '<board_read',
  '<board_add',
  '<board_update',
  '<present_visual',
  '<use_plugin_tool',
  '<find_plugin_tools',
  '<browser_',
  '<task_',
  '<goal_',
  '<deliverable_',
  '<memory_',
];
