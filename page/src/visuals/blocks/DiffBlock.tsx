/*
 * Shows one unified diff under a header with its path and its counts of added and removed lines.
 * The diff text is parsed once into rows, and both the counts and the code view are fed from those
 * same rows, so they can't disagree. The path is shortened for display only.
 */
import { VISUAL_MAX_DIFF_CHARS, type VisualDiffBlock } from '@tovrane/shared/visuals';
import { useMemo } from 'react';
import { languageFromPath } from '../../markdown/codeLanguages';
import { unifiedDiffRows } from '../../markdown/codeRows';
import { CodeView } from '../../markdown/CodeView';
import { useT } from '../../text/translation';
import { useShortPaths } from '../useShortPaths';

export function DiffBlock({ block }: { block: VisualDiffBlock }) {
  const t = useT();
  const shorten = useShortPaths();
  // The default reads path from the same pattern, so path must stand before language. It applies
  // only when the block names no language, and it gets the full path, not the shortened one.
  const { path, diff, language = languageFromPath(path) } = block;
  // Parsing and counting are tied to the diff text, so another render with the same text reuses
  // them. Rows of any other kind add to neither count.
  const { rows, added, removed } = useMemo(() => {
    const rows = unifiedDiffRows(diff);
    const count = (kind: string) => rows.filter((row) => row.diff === kind).length;
    return { rows, added: count('addition'), removed: count('deletion') };
  }, [diff]);

  return (
    <section data-visual-block="diff" className="flex min-w-0 flex-col gap-2">
      <header className="flex items-baseline gap-3 font-mono text-xs">
        <span className="min-w-0 flex-1 truncate" title={shorten(path)}>
          <bdi dir="ltr">{shorten(path)}</bdi>
        </span>
        <bdi dir="ltr" aria-hidden className="shrink-0 tabular-nums">
          <span className="text-success">+{added}</span>{' '}
          <span className="text-danger">−{removed}</span>
        </bdi>
        <span className="sr-only">{t('visuals.diff.changes', { added, removed })}</span>
      </header>
      <CodeView rows={rows} language={language} maxChars={VISUAL_MAX_DIFF_CHARS} />
    </section>
  );
}
