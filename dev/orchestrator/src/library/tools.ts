// The tools that every bot has, as the composer lists them.
import type { ToolInfo } from '@tovrane/shared/rest';

type Line = [
  name: string,
  alias: string,
  label: string,
  summary: string,
  reach?: ToolInfo['reach'],
];

const LINES: Line[] = [
  ['browser_navigate', 'browse', 'Open page', 'Opens a page in the bot’s browser.'],
  ['browser_read', 'read-page', 'Read page', 'Reads the page that is open.'],
  ['screenshot', 'screenshot', 'Take screenshot', 'Shows you the bot’s screen.'],
  ['shell', 'shell', 'Run command', 'Runs a command on the bot’s computer.', 'sensitive'],
  ['fs_read', 'read', 'Read file', 'Reads a file in the workspace.'],
  ['fs_write', 'write', 'Write file', 'Writes a file in the workspace.'],
  ['attach_file', 'attach', 'Attach file', 'Puts a file into the conversation.'],
  ['present_visual', 'visual', 'Show visual', 'Draws tables, charts and other pictures.'],
  ['task_create', 'task', 'Create task', 'Puts a task on the board.'],
  ['schedule_routine', 'routine', 'Schedule routine', 'Does something again and again.'],
  ['send_message', 'tell', 'Message bot', 'Writes to another bot of the crew.'],
  ['remember', 'remember', 'Remember', 'Keeps something in mind for good.'],
  ['code_task', 'code', 'Coding task', 'Lets a coding agent change a project.', 'sensitive'],
];

export const BUILT_IN_TOOLS: readonly ToolInfo[] = LINES.map(
  ([name, alias, label, summary, reach = 'contained']): ToolInfo => ({
    name,
    alias,
    label,
    summary,
    description: summary,
    reach,
    origin: 'builtin',
  }),
);
