// All that is known of a call, for whoever wants to look.
import { Disclosure } from '@heroui/react';
import type { ReactNode } from 'react';
import { OnceOpened } from '../kit/OnceOpened';
import type { CodeLanguage } from '../markdown/codeLanguages';
import { CodeView, type CodeRow } from '../markdown/CodeView';
import type { ShownToolStatus } from '../messages/partRenderers';
import { safeStringify, truncateWithCount } from '../messages/toolText';
import type { ToolCallRow } from '../messages/transcriptRow';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';
import { fileContentPreview, inputPathLanguage, listedLines, toolCodeView } from './fileToolCode';
import { nativeTool } from './model/nativeTools';

/**
 * Applied to the arguments and to the plain result, each on its own. File contents and code
 * listings aren't cut here.
 */
const TOOL_DETAIL_MAX_CHARS = 4000;

interface ToolDetailsProps {
  row: ToolCallRow;
  status: ShownToolStatus;
}

/**
 * Only undefined counts as no input, so null still has details, while an empty output counts as
 * none.
 */
const hasToolDetails = ({ input, output }: ToolCallRow) => input !== undefined || Boolean(output);

export function ToolDetailsDisclosure(details: ToolDetailsProps) {
  // Stands before the early return because React needs the same hooks in the same order on each
  // render, and a call may gain its input or output later.
  const t = useT();
  if (!hasToolDetails(details.row)) return null;
  return (
    <Disclosure className="tovrane-tool-details">
      <DetailsTrigger>{t('tools.details')}</DetailsTrigger>
      <Disclosure.Content>
        <OnceOpened>
          <ToolDetailBody {...details} />
        </OnceOpened>
      </Disclosure.Content>
    </Disclosure>
  );
}

export const DetailsTrigger = ({ children }: { children: ReactNode }) => (
  <Disclosure.Heading>
    <Disclosure.Trigger className="tovrane-tool-disclosure">
      {children}
      <Disclosure.Indicator className="ms-0 size-3.5" />
    </Disclosure.Trigger>
  </Disclosure.Heading>
);

/**
 * Stacks up to four blocks in a fixed order: arguments, file, result, tool name. The name is the
 * one that is there in any case. ToolLine uses this body directly inside its own disclosure, while
 * ToolDetailsDisclosure brings one along.
 */
export function ToolDetailBody({ row, status }: ToolDetailsProps) {
  const t = useT();
  const { toolName, input, output } = row;
  // Wins over the plain contents below. When its kind is "read", the raw output is left out as
  // well, so that the listing isn't followed by a result block.
  const code = toolCodeView(row);
  // Takes the place of the raw output in the result block when there is one.
  const editedLines = listedLines(row, 'edited');
  const content = fileContentPreview(row);
  // Serves the listing and the plain contents alike, as at most one of them is drawn.
  const fileLabel = t(fileLabelKey(toolName, status));

  return (
    <div data-selectable className="flex flex-col gap-3 pt-2 pb-1">
      {input !== undefined && (
        <ToolTextBlock label={t('tools.detail.arguments')} isCode>
          {truncateWithCount(safeStringify(input, 2), TOOL_DETAIL_MAX_CHARS)}
        </ToolTextBlock>
      )}
      {code ? (
        <ToolCodeBlock label={fileLabel} {...code} />
      ) : (
        content !== undefined && <ToolTextBlock label={fileLabel}>{content}</ToolTextBlock>
      )}
      {editedLines ? (
        <ToolCodeBlock
          label={t('tools.detail.result')}
          listing={editedLines}
          language={inputPathLanguage(row)}
        />
      ) : (
        output &&
        code?.kind !== 'read' && (
          <ToolTextBlock
            label={t('tools.detail.result')}
            isCode={nativeTool(toolName)?.printsOutput === true}
          >
            {truncateWithCount(output, TOOL_DETAIL_MAX_CHARS)}
          </ToolTextBlock>
        )
      )}
      <ToolTextBlock label={t('tools.detail.tool')} isCode>
        {toolName}
      </ToolTextBlock>
    </div>
  );
}

/**
 * A write or edit that hasn't ended well is labelled as a preview, since its text may not be in
 * the file: "edited" gives filePreview while running and fileEdited once the status is "ok". Other
 * tools, and those that nativeTool doesn't know, get the neutral label whatever their status.
 */
function fileLabelKey(toolName: string, status: ShownToolStatus): MessageKey {
  const file = nativeTool(toolName)?.file;
  if (file !== 'written' && file !== 'edited') return 'tools.detail.fileContents';
  if (status !== 'ok') return 'tools.detail.filePreview';
  return file === 'written' ? 'tools.detail.fileWritten' : 'tools.detail.fileEdited';
}

interface ToolTextBlockProps {
  label: string;
  isCode?: boolean;
  children: string;
}

/**
 * Code runs from left to right even on a right-to-left page; other text takes the direction of its
 * own letters.
 */
const ToolTextBlock = ({ label, isCode = false, children }: ToolTextBlockProps) => (
  <div>
    <BlockLabel>{label}</BlockLabel>
    <pre
      dir={isCode ? 'ltr' : 'auto'}
      className={isCode ? 'tovrane-tool-preview tovrane-code' : 'tovrane-tool-preview'}
    >
      {children}
    </pre>
  </div>
);

interface ToolCodeBlockProps {
  label: string;
  /**
   * The lines before and after are drawn as small muted text around the code, not as code rows,
   * and either may be missing.
   */
  listing: { before?: readonly string[]; rows: readonly CodeRow[]; after?: readonly string[] };
  language: CodeLanguage | null;
}

const ToolCodeBlock = ({ label, listing, language }: ToolCodeBlockProps) => (
  <div data-tool-code>
    <BlockLabel>{label}</BlockLabel>
    <LinesAround lines={listing.before} />
    <CodeView rows={listing.rows} language={language} />
    <LinesAround lines={listing.after} />
  </div>
);

/**
 * A missing list draws nothing. The index is the key because lines may repeat and have no id of
 * their own.
 */
const LinesAround = ({ lines = [] }: { lines?: readonly string[] | undefined }) =>
  lines.map((line, index) => (
    <p key={index} className="my-1 text-xs break-all text-muted">
      {line}
    </p>
  ));

const BlockLabel = ({ children }: { children: string }) => (
  <p className="mb-1 text-xs text-muted">{children}</p>
);
