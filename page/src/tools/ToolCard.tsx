/*
 * Lays out the frame of a card: mark, source, title and status above the children that the caller
 * passes. Documents, spreadsheets and slides have the title in a second row below the mark, other
 * kinds have it beside the mark. Mark and heading are built once and placed in whichever layout
 * applies.
 */
import { Card } from '@heroui/react';
import type { ReactNode } from 'react';
import type { ShownToolStatus } from '../messages/partRenderers';
import type { ToolMarkKind } from './model/toolIcons';
import { ToolMark } from './ToolMark';
import { ToolStatusPill } from './ToolStatusPill';

interface ToolCardProps {
  title: string;
  source: string;
  kind: ToolMarkKind;
  /**
   * Null leaves the pill out in both layouts.
   */
  status: ShownToolStatus | null;
  artwork?: string | undefined;
  /**
   * Goes to the pill alone, so it has no effect while status is null.
   */
  count?: number | undefined;
  children: ReactNode;
}

const FILE_KINDS: ReadonlySet<ToolMarkKind> = new Set(['document', 'spreadsheet', 'slides']);

/** Something that a bot made, or asks about. */
export function ToolCard({ title, source, kind, status, artwork, count, children }: ToolCardProps) {
  const mark = <ToolMark kind={kind} artwork={artwork} variant="card" />;
  // The title takes its direction from its own letters, not from the page's language.
  const heading = (
    <Card.Title
      data-selectable
      dir="auto"
      className="min-w-0 leading-5 font-semibold wrap-anywhere"
    >
      {title}
    </Card.Title>
  );
  return (
    <Card className="tovrane-tool-card" data-tool-card={kind} data-card-status={status}>
      {FILE_KINDS.has(kind) ? (
        <header className="flex flex-col gap-2.5">
          <div className="flex items-center justify-between gap-3">
            {mark}
            <span className="text-xs text-muted">{source}</span>
          </div>
          <div className="flex flex-wrap items-baseline justify-between gap-x-3">
            {heading}
            {status && <ToolStatusPill status={status} isDense count={count} />}
          </div>
        </header>
      ) : (
        <header className="flex items-start gap-3">
          {mark}
          <div className="min-w-0 flex-1">
            <p className="text-xs text-muted">{source}</p>
            {heading}
          </div>
          {status && <ToolStatusPill status={status} count={count} />}
        </header>
      )}
      {children}
    </Card>
  );
}
