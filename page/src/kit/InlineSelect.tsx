import { ChevronsUpDown } from 'lucide-react';
import type { ComponentProps } from 'react';
import { Button } from 'react-aria-components/Button';
import { Popover } from 'react-aria-components/Popover';
import { Select, SelectValue } from 'react-aria-components/Select';
import { joinClasses, withClasses } from './classNames';

type SelectionMode = 'single' | 'multiple';

function InlineSelectRoot<Entry, Mode extends SelectionMode = 'single'>({
  className,
  ...props
}: ComponentProps<typeof Select<Entry, Mode>>) {
  return (
    <Select data-slot="inline-select" {...props} className={withClasses(className, 'min-w-0')} />
  );
}

const TRIGGER =
  'flex h-8 max-w-full min-w-0 cursor-(--cursor-interactive) items-center gap-1 rounded-lg px-2 text-sm outline-focus transition-colors data-disabled:cursor-default data-disabled:opacity-50 data-focus-visible:bg-default data-focus-visible:outline-2 data-hovered:bg-default data-pressed:bg-default';

const InlineSelectTrigger = ({ className, ...props }: ComponentProps<typeof Button>) => (
  <Button
    data-slot="inline-select-trigger"
    {...props}
    className={withClasses(className, TRIGGER)}
  />
);

function InlineSelectValue<Entry extends object>({
  className,
  ...props
}: ComponentProps<typeof SelectValue<Entry>>) {
  return (
    <SelectValue
      data-slot="inline-select-value"
      {...props}
      className={withClasses(className, 'truncate data-placeholder:text-muted')}
    />
  );
}

const InlineSelectIndicator = ({ className, children, ...props }: ComponentProps<'span'>) => (
  <span
    aria-hidden
    data-slot="inline-select-indicator"
    {...props}
    className={joinClasses('flex shrink-0 text-muted', className)}
  >
    {children ?? <ChevronsUpDown size={14} />}
  </span>
);

const InlineSelectPopover = ({ className, ...props }: ComponentProps<typeof Popover>) => (
  <Popover
    data-slot="inline-select-popover"
    placement="bottom end"
    {...props}
    className={withClasses(className, 'select__popover min-w-52')}
  />
);

/** A choice that reads as part of the line it stands in. */
export const InlineSelect = Object.assign(InlineSelectRoot, {
  Trigger: InlineSelectTrigger,
  Value: InlineSelectValue,
  Indicator: InlineSelectIndicator,
  Popover: InlineSelectPopover,
});
