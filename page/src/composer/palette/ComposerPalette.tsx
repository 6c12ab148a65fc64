import { ScrollShadow } from '@heroui/react';
import { useEffect, useRef, type ComponentProps, type MouseEvent, type ReactNode } from 'react';
import { useT } from '../../text/translation';

interface ComposerPaletteProps {
  id: string;
  label: string;
  kind: 'tool' | 'bot';
  /** Instead of the rows, when there are none. */
  emptyText: string;
  children: readonly ReactNode[];
}

const KINDS = {
  tool: { marks: { 'data-tool-palette': '' }, width: 'w-[min(560px,100%)]' },
  bot: { marks: { 'data-bot-palette': '' }, width: 'w-[min(460px,100%)]' },
};

/** What the field offers to put in, above it. The focus stays in the field. */
export function ComposerPalette({ id, label, kind, emptyText, children }: ComposerPaletteProps) {
  const t = useT();
  const { marks, width } = KINDS[kind];
  return (
    <div
      {...marks}
      className={`tovrane-composer-palette absolute start-0 bottom-full z-20 mb-2 flex flex-col overflow-hidden rounded-2xl bg-overlay shadow-overlay ${width}`}
    >
      <ScrollShadow id={id} role="listbox" aria-label={label} size={28} className="max-h-72 p-1.5">
        {children.length > 0 ? (
          children
        ) : (
          <p className="px-2.5 py-3 text-sm text-muted">{emptyText}</p>
        )}
      </ScrollShadow>
      <p className="border-t border-separator px-4 py-2 text-xs text-muted">
        {t('composer.palette.hint')}
      </p>
    </div>
  );
}

interface PaletteRowProps extends Omit<ComponentProps<'div'>, 'onSelect'> {
  isSelected: boolean;
  /** A line parts it from the rows of another kind above. */
  isFirstOfGroup?: boolean;
  onSelect(): void;
  onPick(): void;
}

export function PaletteRow({
  isSelected,
  isFirstOfGroup = false,
  onSelect,
  onPick,
  ...row
}: PaletteRowProps) {
  const option = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (isSelected) option.current!.scrollIntoView({ block: 'nearest' });
  }, [isSelected]);

  function press(event: MouseEvent) {
    // The field keeps the focus, so that the person goes on writing.
    event.preventDefault();
    if (event.button === 0) onPick();
  }
  return (
    <>
      {isFirstOfGroup && <hr className="mx-2.5 my-1.5 h-px border-0 bg-separator" />}
      <div
        ref={option}
        {...row}
        role="option"
        aria-selected={isSelected}
        onMouseDown={press}
        onPointerMove={() => isSelected || onSelect()}
        className="flex cursor-(--cursor-interactive) scroll-my-1.5 items-start gap-2.5 rounded-xl px-2.5 py-2 aria-selected:bg-default"
      />
    </>
  );
}
