import { createContext, useContext, type ComponentProps } from 'react';
import { SelectionIndicator } from 'react-aria-components/SelectionIndicator';
import { ToggleButton } from 'react-aria-components/ToggleButton';
import { ToggleButtonGroup, type Key } from 'react-aria-components/ToggleButtonGroup';
import { composeRenderProps } from 'react-aria-components/composeRenderProps';
import { withClasses } from './classNames';

const SIZES = {
  sm: 'h-7 px-3 text-xs',
  md: 'h-8 px-3.5 text-sm',
  lg: 'h-9 px-4 text-base',
};

type Size = keyof typeof SIZES;

const SizeContext = createContext<Size>('md');

type GroupProps = ComponentProps<typeof ToggleButtonGroup>;

interface SegmentProps extends Omit<
  GroupProps,
  | 'selectionMode'
  | 'disallowEmptySelection'
  | 'selectedKeys'
  | 'defaultSelectedKeys'
  | 'onSelectionChange'
> {
  /** With it the caller decides; without it the control remembers. */
  selectedKey?: Key;
  defaultSelectedKey?: Key;
  onSelectionChange?(key: Key): void;
  size?: Size;
}

function SegmentRoot({
  selectedKey,
  defaultSelectedKey,
  onSelectionChange,
  size = 'md',
  className,
  ...props
}: SegmentProps) {
  return (
    <SizeContext value={size}>
      <ToggleButtonGroup
        data-slot="segment"
        {...props}
        selectionMode="single"
        disallowEmptySelection
        selectedKeys={selectedKey === undefined ? undefined : [selectedKey]}
        defaultSelectedKeys={defaultSelectedKey === undefined ? undefined : [defaultSelectedKey]}
        onSelectionChange={([key]) => key !== undefined && onSelectionChange?.(key)}
        className={withClasses(className, 'flex w-fit items-center rounded-full bg-default p-0.5')}
      />
    </SizeContext>
  );
}

const ITEM =
  'relative isolate flex flex-1 cursor-(--cursor-interactive) items-center justify-center gap-1.5 rounded-full font-medium whitespace-nowrap text-muted outline-focus transition-colors data-disabled:cursor-default data-disabled:opacity-50 data-focus-visible:outline-2 data-hovered:text-foreground data-selected:text-foreground';
const INDICATOR =
  'absolute inset-0 -z-1 rounded-full bg-segment shadow-surface transition-[translate,width] duration-200 ease-out motion-reduce:transition-none';

function SegmentItem({ className, children, ...props }: ComponentProps<typeof ToggleButton>) {
  const size = useContext(SizeContext);
  return (
    <ToggleButton
      data-slot="segment-item"
      {...props}
      className={withClasses(className, `${ITEM} ${SIZES[size]}`)}
    >
      {composeRenderProps(children, (content) => (
        <>
          <SelectionIndicator data-slot="segment-indicator" className={INDICATOR} />
          {content}
        </>
      ))}
    </ToggleButton>
  );
}

/** One of a few, always. */
export const Segment = Object.assign(SegmentRoot, { Item: SegmentItem });
