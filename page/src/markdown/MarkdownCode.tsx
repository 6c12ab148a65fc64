import { Check, Copy, Download } from 'lucide-react';
import { memo, useMemo } from 'react';
import { PlainIconButton } from '../kit/PlainIconButton';
import { useCopied } from '../kit/useCopied';
import { useT } from '../text/translation';
import { extensionOf } from './codeLanguages';
import { highlightLines, type HighlightToken } from './highlightCode';
import { saveText } from './saveText';

const COPIED_MS = 1400;

interface MarkdownCodeProps {
  code: string;
  /** As the text names it, if it does. */
  language: string;
}

export const MarkdownCode = memo(function MarkdownCode({ code, language }: MarkdownCodeProps) {
  const t = useT();
  const { copied, copy } = useCopied<'code'>(COPIED_MS);
  const lines = useMemo(() => highlightLines(code.split('\n'), language), [code, language]);
  return (
    <div data-markdown="code-block" data-language={language}>
      {language && <div data-markdown="code-block-header">{language}</div>}
      <div data-markdown="code-block-actions">
        <PlainIconButton
          label={t('markdown.controls.downloadFile')}
          onClick={() => saveText(code, `file.${extensionOf(language)}`)}
        >
          <Download aria-hidden />
        </PlainIconButton>
        <PlainIconButton
          label={t(copied ? 'markdown.controls.copied' : 'markdown.controls.copyCode')}
          onClick={() => void copy('code', code)}
        >
          {copied ? <Check aria-hidden className="text-success" /> : <Copy aria-hidden />}
        </PlainIconButton>
      </div>
      <div data-markdown="code-block-body">
        <pre>
          <code>
            {lines.map((tokens, index) => (
              <CodeLine key={index} tokens={tokens} />
            ))}
          </code>
        </pre>
      </div>
    </div>
  );
});

/** While code grows, all of it is coloured anew, but only few of its lines come out otherwise. */
const CodeLine = memo(
  ({ tokens }: { tokens: readonly HighlightToken[] }) => (
    <span>
      {tokens.length === 0
        ? '\n'
        : tokens.map(({ text, className }, index) =>
            className ? (
              <span key={index} className={className}>
                {text}
              </span>
            ) : (
              text
            ),
          )}
    </span>
  ),
  ({ tokens: before }, { tokens: now }) =>
    before.length === now.length &&
    before.every(
      ({ text, className }, index) =>
        text === now[index]!.text && className === now[index]!.className,
    ),
);
