import { Button, ListBox, Popover } from '@heroui/react';
import { withoutDirectionMarks } from '@tovrane/shared/file-name';
import { ChevronDown } from 'lucide-react';
import { useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { Autocomplete, useFilter } from 'react-aria-components/Autocomplete';
import { ListLayout, Virtualizer } from 'react-aria-components/Virtualizer';
import { SearchBox } from './SearchBox';

export interface SelectOption {
  id: string;
  label: string;
  /** Muted, at the end of the row. */
  detail?: string;
  /** Found by the search too, and never shown. */
  keywords?: string;
}

const ROW_HEIGHT = 36;

interface OptionsProps {
  label: string;
  value: string;
  items: readonly SelectOption[];
  searchPlaceholder: string;
  /** What the search and the list are read out as, where that is more than their looks say. */
  searchLabel?: string;
  searchName?: string;
  listLabel?: string;
  emptyText: string;
  onChange(id: string): void;
}

interface SearchableSelectProps extends OptionsProps {
  onOpen?(): void;
  isDisabled?: boolean;
  fullWidth?: boolean;
}

/** One of many, found by typing. */
export function SearchableSelect({
  onOpen,
  isDisabled = false,
  fullWidth = false,
  ...options
}: SearchableSelectProps) {
  const { label, value, items, onChange } = options;
  const [isOpen, setOpen] = useState(false);
  const buttonId = useId();
  const valueId = useId();

  function openOrClose(willOpen: boolean) {
    setOpen(willOpen);
    if (willOpen) onOpen?.();
  }

  function choose(id: string) {
    setOpen(false);
    if (id !== value) onChange(id);
  }

  return (
    <Popover isOpen={isOpen} onOpenChange={openOrClose}>
      {/* Pending, not disabled: a choice that is being saved must not throw the focus out of the dialog. */}
      <Button
        id={buttonId}
        aria-label={label}
        aria-labelledby={`${buttonId} ${valueId}`}
        data-search-select={label}
        variant="outline"
        isPending={isDisabled}
        fullWidth={fullWidth}
        className={`${fullWidth ? '' : 'max-w-[min(340px,50vw)]'} min-w-0 justify-between rounded-field border-field-border bg-field px-3 font-normal shadow-field`}
      >
        <span id={valueId} className="truncate">
          {items.find(({ id }) => id === value)?.label ?? value}
        </span>
        <ChevronDown aria-hidden className="text-muted" />
      </Button>
      <Popover.Content
        placement="bottom end"
        className={`flex flex-col ${fullWidth ? 'w-(--trigger-width)' : 'w-[min(440px,100vw-32px)]'}`}
      >
        <Popover.Dialog aria-label={label} className="flex min-h-0 flex-col gap-2 p-2">
          <Options {...options} onChange={choose} />
        </Popover.Dialog>
      </Popover.Content>
    </Popover>
  );
}

function Options({
  label,
  value,
  items,
  searchPlaceholder,
  searchLabel = searchPlaceholder,
  searchName,
  listLabel = label,
  emptyText,
  onChange,
}: OptionsProps) {
  const [typed, setTyped] = useState('');
  const { contains } = useFilter({ sensitivity: 'base' });
  const found = typed
    ? items.filter(
        (item) =>
          contains(
            withoutDirectionMarks(`${item.label}\n${item.id}\n${item.keywords ?? ''}`),
            typed,
          ) || contains(item.detail ?? '', typed),
      )
    : items;

  const list = useRef<HTMLDivElement>(null);
  const showChosen = useEffectEvent(() => {
    const place = items.findIndex(({ id }) => id === value);
    list.current?.scrollTo({ top: (place - 3) * ROW_HEIGHT });
  });
  useEffect(() => {
    // The list has its height only after its first rows were laid out.
    const frame = requestAnimationFrame(() => showChosen());
    return () => cancelAnimationFrame(frame);
  }, []);

  return (
    <Autocomplete inputValue={typed} onInputChange={setTyped}>
      <SearchBox
        autoFocus
        fullWidth
        variant="secondary"
        label={searchLabel}
        name={searchName}
        placeholder={searchPlaceholder}
      />
      <Virtualizer layout={ListLayout} layoutOptions={{ rowHeight: ROW_HEIGHT }}>
        <ListBox
          ref={list}
          aria-label={listLabel}
          items={found}
          selectionMode="single"
          selectedKeys={[value]}
          // Nothing is left selected when the current choice is chosen again.
          onSelectionChange={(ids) => onChange(String(Array.from(ids)[0] ?? value))}
          renderEmptyState={() => (
            <p className="px-3 py-6 text-center text-sm text-muted">{emptyText}</p>
          )}
          // Of all of them: the list must not jump while somebody searches it.
          style={{ height: ROW_HEIGHT * Math.min(Math.max(items.length, 3), 8) }}
          className="scrollbar min-h-0 overflow-y-auto p-0"
        >
          {(item: SelectOption) => (
            <ListBox.Item
              textValue={item.label}
              className="h-9 data-focus-visible:bg-default data-focus-visible:ring-0 data-focus-visible:ring-offset-0"
            >
              <span className="truncate">{item.label}</span>
              {item.detail && (
                <span className="ms-auto shrink-0 ps-3 text-sm text-muted">{item.detail}</span>
              )}
              <ListBox.ItemIndicator />
            </ListBox.Item>
          )}
        </ListBox>
      </Virtualizer>
    </Autocomplete>
  );
}
