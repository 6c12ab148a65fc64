// What the file tools read, write and change, as lines of code.
import { languageFromPath, type CodeLanguage } from '../markdown/codeLanguages';
import { asPlainObject, asRecord, parseJsonString } from '../messages/jsonValues';
import { truncateWithCount } from '../messages/toolText';
import type { ToolCallRow } from '../messages/transcriptRow';
import { nativeTool, type NativeTool } from './model/nativeTools';
import { inputPath } from './model/toolFields';

interface NumberedListing {
  /** What stands around the numbered lines, without blank ones. */
  before: string[];
  /** A line without a number stands between two that have one. */
  rows: { text: string; number?: number }[];
  after: string[];
}

interface ReplacedLine {
  text: string;
  diff: 'addition' | 'deletion';
}

const NUMBERED_LINE_PATTERN = /^ *(\d+)\t/;
const isWritten = (line: string) => line.trim() !== '';

/** Reads lines that begin with their number; null when none does. */
export function parseNumberedListing(text: string): NumberedListing | null {
  const lines = text.split('\n');
  const first = lines.findIndex((line) => NUMBERED_LINE_PATTERN.test(line));
  if (first < 0) return null;
  const last = lines.findLastIndex((line) => NUMBERED_LINE_PATTERN.test(line));
  return {
    before: lines.slice(0, first).filter(isWritten),
    rows: lines.slice(first, last + 1).map((line) => {
      const numbered = NUMBERED_LINE_PATTERN.exec(line);
      return numbered
        ? { text: line.slice(numbered[0].length), number: Number(numbered[1]) }
        : { text: line };
    }),
    after: lines.slice(last + 1).filter(isWritten),
  };
}

/** The lines with which a finished call tells what it has read or edited. */
export function listedLines(
  { toolName, status, output }: ToolCallRow,
  file: NativeTool['file'],
): NumberedListing | null {
  if (nativeTool(toolName)?.file !== file || status !== 'ok') return null;
  const answer = parseJsonString(output);
  return typeof answer === 'string' ? parseNumberedListing(answer) : null;
}

/** What a call read or changed of a file, as its code. */
type ToolCodeContent = { language: CodeLanguage | null } & (
  | { kind: 'edit'; listing: { rows: ReplacedLine[] } }
  | { kind: 'read'; listing: NumberedListing }
);

export function toolCodeView(row: ToolCallRow): ToolCodeContent | undefined {
  const language = inputPathLanguage(row);
  if (nativeTool(row.toolName)?.file === 'edited') {
    const { oldText, newText } = asRecord(row.input);
    const rows = replacementDiffRows(oldText, newText);
    return rows.length > 0 ? { kind: 'edit', listing: { rows }, language } : undefined;
  }
  const listing = listedLines(row, 'read');
  return listing ? { kind: 'read', listing, language } : undefined;
}

export function inputPathLanguage({ input }: ToolCallRow): CodeLanguage | null {
  const path = inputPath(input);
  return path === undefined ? null : languageFromPath(path);
}

/** What an edit takes away, then what it puts there. */
function replacementDiffRows(oldText: unknown, newText: unknown): ReplacedLine[] {
  const linesOf = (text: unknown, diff: ReplacedLine['diff']) =>
    typeof text === 'string' && text ? text.split('\n').map((line) => ({ text: line, diff })) : [];
  return [...linesOf(oldText, 'deletion'), ...linesOf(newText, 'addition')];
}

/** The beginning of what was written or read. */
export function fileContentPreview({
  toolName,
  status,
  input,
  output,
}: ToolCallRow): string | undefined {
  const file = nativeTool(toolName)?.file;
  const content =
    file === 'written'
      ? asPlainObject(input)?.content
      : file === 'read' && status === 'ok'
        ? parseJsonString(output)
        : undefined;
  return typeof content === 'string' ? truncateWithCount(content, 1200) : undefined;
}
