// What may leave the computer in a task's report, and how much of it.
import path from 'node:path';
import type { LocalConnectorReportMode } from '@tovrane/shared/connectors';

const MAX_SUMMARY_CHARS = 16_000;
const MAX_SUMMARY_ONLY_CHARS = 4000;
const MAX_STEP_TITLE_CHARS = 120;
export const MAX_TRANSCRIPT_EXCERPT_CHARS = 16_000;
export const MAX_DIFF_EXCERPT_CHARS = 8000;
const MAX_SINGLE_DIFF_CHARS = 2000;
const DIFF_EXCERPT_LINES = 20;
const CODE_OMITTED_MARKER = '[code omitted: summary-only reporting]';

/**
 * A block that is never closed runs to the end. One that quotes other blocks has a
 * longer fence, and theirs don't end it.
 */
const FENCED_CODE = /(`{3,}|~{3,})[^]*?(?:\1|$)/g;

export function truncateText(text: string, maximum: number): string {
  const trimmed = text.trim();
  if (trimmed.length <= maximum) return trimmed;
  const cut = trimmed.slice(0, Math.max(1, maximum - 1));
  // Half an emoji at the end would arrive as a broken character.
  return `${cut.replace(/[\uD800-\uDBFF]$/, '').trimEnd()}…`;
}

export function sanitizeOneLine(text: string, maximum = MAX_STEP_TITLE_CHARS): string {
  return truncateText(text.replace(/\s+/g, ' '), maximum);
}

export function boundSummary(reportMode: LocalConnectorReportMode, text: string): string {
  return reportMode === 'full'
    ? truncateText(text, MAX_SUMMARY_CHARS)
    : truncateText(text.replace(FENCED_CODE, CODE_OMITTED_MARKER), MAX_SUMMARY_ONLY_CHARS);
}

/** Of a path outside the session's folder only the last part is told. */
export function relativizeReportedPath(cwd: string, reportedPath: string): string {
  const reported = reportedPath.trim();
  if (!reported) return '';
  const base = path.resolve(cwd);
  const target = path.resolve(base, reported);
  const relative = path.relative(base, target);
  if (!relative) return '.';
  if (relative.startsWith('..') || path.isAbsolute(relative)) {
    return path.basename(target) || reported;
  }
  return relative.replaceAll('\\', '/');
}

export function formatDiffExcerpt(
  reportMode: LocalConnectorReportMode,
  cwd: string,
  diff: { path: string; oldText?: string | null; newText: string },
): string | undefined {
  if (reportMode !== 'full') return undefined;
  const lines = [
    `--- ${relativizeReportedPath(cwd, diff.path)}`,
    ...(diff.oldText ? firstLines(diff.oldText, '-') : []),
    ...firstLines(diff.newText, '+'),
  ];
  return truncateText(lines.join('\n'), MAX_SINGLE_DIFF_CHARS);
}

const firstLines = (text: string, mark: string): string[] =>
  text.split('\n', DIFF_EXCERPT_LINES).map((line) => `${mark} ${line}`);
