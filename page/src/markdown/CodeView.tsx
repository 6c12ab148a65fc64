import './codeView.css';
import { useMemo, type CSSProperties } from 'react';
import { useT } from '../text/translation';
import type { DiffLineKind } from './classifyDiffLines';
import { fitRowsToBudget, highlightCodeRows, type CodeRow } from './codeRows';

export type { CodeRow };

const CODE_VIEW_MAX_CHARS = 4000;

const DIFF_MARKERS: Readonly<Record<DiffLineKind, string>> = {
  addition: '+',
  deletion: '-',
  context: '',
  hunk: '',
  header: '',
};

interface CodeViewProps {
  rows: readonly CodeRow[];
  /** null for plain text. */
  language: string | null;
  maxChars?: number;
  className?: string;
}

/** Some lines of a file, or a change to one. */
export function CodeView({
  rows,
  language,
  maxChars = CODE_VIEW_MAX_CHARS,
  className = '',
}: CodeViewProps) {
  const t = useT();
  const { shown, hidden } = useMemo(() => fitRowsToBudget(rows, maxChars), [rows, maxChars]);
  const lines = useMemo(() => highlightCodeRows(shown, language), [shown, language]);
  const gutter = Math.max(0, ...shown.map((row) => String(row.number ?? '').length));

  return (
    <div className={`min-w-0 ${className}`}>
      <pre
        dir="ltr"
        data-selectable
        className="tovrane-code-view tovrane-code"
        data-code-view={shown.some((row) => row.diff) ? 'diff' : 'numbered'}
        data-language={language ?? undefined}
        data-gutter={gutter > 0 || undefined}
        style={{ '--tovrane-code-gutter': gutter > 0 ? `${gutter}ch` : undefined } as CSSProperties}
      >
        <code>
          {shown.map((row, at) => (
            <span
              // Lines never move.
              key={at}
              className="tovrane-code-line"
              data-line={row.number}
              data-diff={row.diff}
              data-marker={row.diff && DIFF_MARKERS[row.diff]}
            >
              {lines[at]!.length === 0
                ? '\n'
                : lines[at]!.map(({ text, className: colour }, position) =>
                    colour ? (
                      <span key={position} className={colour}>
                        {text}
                      </span>
                    ) : (
                      text
                    ),
                  )}
            </span>
          ))}
        </code>
      </pre>
      {hidden > 0 && (
        <p className="px-3 pt-1.5 text-xs text-muted" data-code-hidden-lines={hidden}>
          {t('code.moreLines', { count: hidden })}
        </p>
      )}
    </div>
  );
}
