import { Dropdown, Separator } from '@heroui/react';
import { MenuContext } from 'react-aria-components/Menu';
import { Popover, PopoverContext } from 'react-aria-components/Popover';
import { useSlottedContext } from 'react-aria-components/slots';
import {
  createContext,
  useContext,
  useEffect,
  useEffectEvent,
  type ComponentProps,
  type ReactNode,
} from 'react';
import { createPortal } from 'react-dom';
import { joinClasses, withClasses } from './classNames';

interface Point {
  x: number;
  y: number;
}

interface ContextMenuProps {
  /** In the window. */
  anchorPoint?: Point | null;
  open: boolean;
  onOpenChange(open: boolean): void;
  children: ReactNode;
}

const AnchorContext = createContext<Point | null>(null);

/** A menu where the pointer is. A second click elsewhere opens it there at once. */
function ContextMenuRoot({ anchorPoint = null, open, onOpenChange, children }: ContextMenuProps) {
  const isOpen = open && anchorPoint !== null;
  useCloseFromOutside(isOpen, () => onOpenChange(false));
  return (
    <Dropdown isOpen={isOpen} onOpenChange={onOpenChange}>
      {createPortal(
        <Dropdown.Trigger
          excludeFromTabOrder
          // HeroUI lets no such attribute through.
          render={(props) => <button {...props} aria-hidden />}
          className="pointer-events-none fixed size-0"
          style={{ left: anchorPoint?.x ?? 0, top: anchorPoint?.y ?? 0 }}
        />,
        document.body,
      )}
      <AnchorContext value={anchorPoint}>{children}</AnchorContext>
    </Dropdown>
  );
}

const POPOVER_SLOT = 'context-menu-popover';

/** What a modal menu would do by itself, at the price of the next click. */
function useCloseFromOutside(isOpen: boolean, close: () => void) {
  const onOutside = useEffectEvent(({ target }: Event) => {
    if (!(target instanceof Element && target.closest(`[data-slot="${POPOVER_SLOT}"]`))) close();
  });
  useEffect(() => {
    if (!isOpen) return undefined;
    const listener = (event: Event) => onOutside(event);
    const events = ['pointerdown', 'wheel', 'resize'];
    for (const event of events) window.addEventListener(event, listener, true);
    // The window's bar is pressed to drag the window, which no listener hears of.
    document.body.dataset['contextMenuOpen'] = '';
    return () => {
      delete document.body.dataset['contextMenuOpen'];
      for (const event of events) window.removeEventListener(event, listener, true);
    };
  }, [isOpen]);
}

function ContextMenuPopover({ offset = 2, className, ...props }: ComponentProps<typeof Popover>) {
  const point = useContext(AnchorContext);
  const around = useContext(PopoverContext);
  const isSubmenu = around && 'trigger' in around && around.trigger === 'SubmenuTrigger';
  const placing = isSubmenu ? {} : { isNonModal: true, placement: 'bottom start' as const };
  return (
    <Popover
      // Made afresh for each point, since a popover that is open stays where it is.
      key={isSubmenu ? 'submenu' : `${point?.x} ${point?.y}`}
      {...placing}
      offset={offset}
      {...props}
      data-slot={POPOVER_SLOT}
      className={withClasses(className, 'dropdown__popover min-w-50')}
    />
  );
}

/** Choosing closes the menu, unless `onClose` says what happens instead. */
function ContextMenuMenu<Item extends object>({
  className,
  onClose,
  ...props
}: ComponentProps<typeof Dropdown.Menu<Item>>) {
  const around = useSlottedContext(MenuContext);
  const menu = (
    <Dropdown.Menu
      data-slot="context-menu-menu"
      {...props}
      className={joinClasses('outline-none', className)}
    />
  );
  // Handed over as properties, they would count beside the menu's own: `onClose` would run as
  // well, and the menu would be called after the line that opened it.
  const own = {
    ...around,
    ...(onClose && { onClose }),
    ...(props['aria-label'] && { 'aria-labelledby': undefined }),
  };
  return <MenuContext value={own}>{menu}</MenuContext>;
}

const ContextMenuSeparator = (props: ComponentProps<typeof Separator>) => (
  <Separator data-slot="context-menu-separator" {...props} />
);

/** Points to where the inner menu opens. */
const SubmenuIndicator = () => <Dropdown.SubmenuIndicator className="rtl:-scale-x-100" />;

export const ContextMenu = Object.assign(ContextMenuRoot, {
  Popover: ContextMenuPopover,
  Menu: ContextMenuMenu,
  Separator: ContextMenuSeparator,
  Item: Dropdown.Item,
  ItemIndicator: Dropdown.ItemIndicator,
  Section: Dropdown.Section,
  SubmenuTrigger: Dropdown.SubmenuTrigger,
  SubmenuIndicator,
});
