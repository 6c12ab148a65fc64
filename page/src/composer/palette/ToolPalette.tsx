import { Chip } from '@heroui/react';
import type { ToolInfo } from '@tovrane/shared/rest';
import type { ReactNode } from 'react';
import { useT } from '../../text/translation';
import { ComposerPalette, PaletteRow } from './ComposerPalette';
import { toolSummaryText, type ComposerCommand } from './paletteRows';

export const TOOL_PALETTE_LIST_ID = 'tovrane-tool-palette-list';
export const toolPaletteOptionId = (index: number) => `tovrane-tool-palette-opt-${index}`;

export type ToolPaletteRow = { command: ComposerCommand } | { tool: ToolInfo };

interface ToolPaletteProps {
  rows: readonly ToolPaletteRow[];
  selected: number;
  onSelect(index: number): void;
  onPick(index: number): void;
}

export function ToolPalette({ rows, selected, onSelect, onPick }: ToolPaletteProps) {
  const t = useT();
  const commandCount = rows.filter((row) => 'command' in row).length;
  return (
    <ComposerPalette
      id={TOOL_PALETTE_LIST_ID}
      kind="tool"
      label={t('composer.tools')}
      emptyText={t('composer.tool.noMatch')}
    >
      {rows.map((row, index) => {
        const behaviour = {
          id: toolPaletteOptionId(index),
          isSelected: index === selected,
          onSelect: () => onSelect(index),
          onPick: () => onPick(index),
        };
        if ('command' in row) {
          const { name, label, summary } = row.command;
          return (
            <PaletteRow key={`command ${name}`} {...behaviour} data-command-row={name}>
              <Entry word={name} label={t(label)} summary={t(summary)} />
            </PaletteRow>
          );
        }
        const { name, alias, label, reach } = row.tool;
        return (
          <PaletteRow
            key={name}
            {...behaviour}
            data-tool-row={name}
            isFirstOfGroup={commandCount > 0 && index === commandCount}
          >
            <Entry word={alias} label={label} summary={toolSummaryText(row.tool, t)}>
              {reach === 'sensitive' && (
                <Chip size="sm" color="warning" variant="soft">
                  {t('composer.tool.asksApprovalChip')}
                </Chip>
              )}
            </Entry>
          </PaletteRow>
        );
      })}
    </ComposerPalette>
  );
}

interface EntryProps {
  word: string;
  label: string;
  summary: string;
  children?: ReactNode;
}

const Entry = ({ word, label, summary, children }: EntryProps) => (
  <span className="flex min-w-0 flex-1 flex-col gap-0.5">
    <span className="flex min-w-0 items-center gap-2">
      <span dir="ltr" className="shrink-0 font-mono text-sm text-accent-soft-foreground">
        /{word}
      </span>
      <span dir="auto" className="truncate text-sm font-medium">
        {label}
      </span>
      {children}
    </span>
    <span dir="auto" className="line-clamp-2 text-xs text-muted">
      {summary}
    </span>
  </span>
);
