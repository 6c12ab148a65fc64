/*
 * Draws one file change for a permission question: the path first, then the old and new text as
 * diff rows. The rows are worked out once for each pair of texts and also joined into one plain
 * string, whose length helps decide between the coloured view and plain text. The path line is
 * exported as well, for files that are named without a change.
 */
import type { ActionFile, FileChange } from '@tovrane/shared/bridge';
import { Chip } from '@heroui/react';
import { useMemo } from 'react';
import { Whole, WholeText } from '../kit/WholeText';
import { changeRows } from '../markdown/changeRows';
import { languageFromPath } from '../markdown/codeLanguages';
import { CodeView } from '../markdown/CodeView';
import { showHiddenCharacters } from '../text/showHiddenCharacters';
import { useT } from '../text/translation';

/** With each line drawn by itself, a longer change would hold up the window, and the question with it. */
const MAX_DRAWN = { lines: 2000, chars: 100_000 };

/**
 * A row of another kind, or of none, gets two spaces instead, so that the text of all rows starts
 * in the same column.
 */
const SIGNS: Partial<Record<string, string>> = { addition: '+ ', deletion: '- ' };

export function ChangedFile({ path, isOutside, oldText, newText }: FileChange) {
  const { rows, whole } = useMemo(() => {
    // A carriage return left at the end of a row is dropped first, so that it isn't made visible
    // along with the hidden characters.
    const rows = changeRows(oldText, newText).map((row) => ({
      ...row,
      text: showHiddenCharacters(row.text.replace(/\r$/, '')),
    }));
    const whole = rows.map(({ text, diff = '' }) => `${SIGNS[diff] ?? '  '}${text}`).join('\n');
    return { rows, whole };
  }, [oldText, newText]);
  // Passing either limit is enough: 2000 short rows are still drawn one by one and 2001 are not,
  // nor are ten rows that come to 100,001 characters with their signs and line breaks.
  const isLong = rows.length > MAX_DRAWN.lines || whole.length > MAX_DRAWN.chars;
  return (
    <section className="flex flex-col gap-1.5">
      <FileLine path={path} isOutside={isOutside} />
      {isLong ? (
        <WholeText>{whole}</WholeText>
      ) : (
        <Whole className="rounded-xl">
          <CodeView rows={rows} language={languageFromPath(path)} maxChars={Infinity} />
        </Whole>
      )}
    </section>
  );
}

export function FileLine({ path, isOutside }: ActionFile) {
  const t = useT();
  return (
    <div className="flex flex-wrap items-baseline gap-x-2 font-mono text-sm">
      <WholeText isProse dir="ltr">
        {path}
      </WholeText>
      {isOutside && (
        <Chip size="sm" variant="soft" color="danger" className="font-sans">
          {t('settings.localHarnesses.prompt.outside')}
        </Chip>
      )}
    </div>
  );
}
