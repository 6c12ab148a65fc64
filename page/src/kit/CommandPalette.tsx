import { CloseButton, Modal } from '@heroui/react';
import type { ComponentProps, KeyboardEvent, ReactNode } from 'react';
import { Autocomplete, useFilter } from 'react-aria-components/Autocomplete';
import { Header } from 'react-aria-components/Header';
import { Input } from 'react-aria-components/Input';
import { Menu, MenuItem, MenuSection } from 'react-aria-components/Menu';
import { SearchField } from 'react-aria-components/SearchField';
import { joinClasses, withClasses } from './classNames';
import { part } from './part';

const CommandPaletteRoot = ({ children }: { children: ReactNode }) => children;

const CommandPaletteBackdrop = (props: ComponentProps<typeof Modal.Backdrop>) => (
  <Modal.Backdrop data-slot="command-backdrop" {...props} />
);

const CommandPaletteContainer = (props: ComponentProps<typeof Modal.Container>) => (
  <Modal.Container data-slot="command-container" placement="top" size="lg" {...props} />
);

type AutocompleteProps = ComponentProps<typeof Autocomplete>;

interface DialogProps
  extends
    Omit<ComponentProps<typeof Modal.Dialog>, 'children'>,
    Pick<AutocompleteProps, 'filter' | 'inputValue' | 'onInputChange' | 'defaultInputValue'> {
  children: ReactNode;
}

function CommandPaletteDialog({
  filter,
  inputValue,
  onInputChange,
  defaultInputValue,
  className,
  children,
  ...props
}: DialogProps) {
  const { contains } = useFilter({ sensitivity: 'base' });
  return (
    <Modal.Dialog
      data-slot="command-dialog"
      {...props}
      className={joinClasses(
        'max-h-[min(70vh,640px)] min-h-0 overflow-clip rounded-3xl p-0',
        className,
      )}
    >
      <Autocomplete
        filter={filter ?? contains}
        inputValue={inputValue}
        onInputChange={onInputChange}
        defaultInputValue={defaultInputValue}
      >
        {children}
      </Autocomplete>
    </Modal.Dialog>
  );
}

const CommandPaletteInputGroup = ({ className, ...props }: ComponentProps<typeof SearchField>) => (
  <SearchField
    data-slot="command-input-group"
    autoFocus
    {...props}
    className={withClasses(
      className,
      'flex shrink-0 items-center gap-3 border-b border-separator px-4',
    )}
  />
);

const typesCharacter = ({ key, metaKey, ctrlKey, altKey }: KeyboardEvent) =>
  key.length === 1 && !metaKey && !ctrlKey && !altKey;

/** What is typed here is text: a shortcut of the room must not run on it. */
const CommandPaletteInput = ({ className, onKeyDown, ...props }: ComponentProps<typeof Input>) => (
  <Input
    data-slot="command-input-group-input"
    {...props}
    onKeyDown={onKeyDown}
    // On the way down, since the list is told of every key and would pass it on upwards.
    onKeyDownCapture={(event) => {
      if (!typesCharacter(event)) return;
      onKeyDown?.(event);
      event.stopPropagation();
    }}
    className={withClasses(
      className,
      'h-12 min-w-0 flex-1 bg-transparent text-base outline-none placeholder:text-muted [&::-webkit-search-cancel-button]:hidden',
    )}
  />
);

const CommandPaletteClearButton = ({ className, ...props }: ComponentProps<typeof CloseButton>) => (
  <CloseButton
    data-slot="command-input-group-clear-button"
    slot="clear"
    {...props}
    className={withClasses(className, 'in-data-empty:pointer-events-none in-data-empty:opacity-0')}
  />
);

function CommandPaletteList<Entry extends object>({
  className,
  renderEmptyState,
  ...props
}: ComponentProps<typeof Menu<Entry>>) {
  return (
    <Menu
      data-slot="command-list"
      {...props}
      renderEmptyState={
        renderEmptyState &&
        (() => (
          <div
            data-slot="command-empty"
            className="flex flex-col items-center px-4 py-10 text-center text-sm text-muted"
          >
            {renderEmptyState()}
          </div>
        ))
      }
      className={withClasses(
        className,
        'scrollbar min-h-0 flex-1 scroll-py-2 overflow-y-auto overscroll-contain p-2 outline-none',
      )}
    />
  );
}

const CommandPaletteItem = ({ className, ...props }: ComponentProps<typeof MenuItem>) => (
  <MenuItem
    data-slot="command-item"
    {...props}
    className={withClasses(
      className,
      'flex min-h-10 cursor-(--cursor-interactive) items-center gap-3 rounded-xl px-3 py-2 text-sm outline-none data-disabled:opacity-50 data-focused:bg-default data-hovered:bg-default',
    )}
  />
);

interface GroupProps extends ComponentProps<typeof MenuSection> {
  heading?: ReactNode;
  children: ReactNode;
}

const CommandPaletteGroup = ({ heading, className, children, ...props }: GroupProps) => (
  <MenuSection
    data-slot="command-group"
    {...props}
    className={joinClasses('not-first:mt-3', className)}
  >
    {heading && (
      <Header
        data-slot="command-group-heading"
        className="px-3 py-1 text-xs font-medium text-muted"
      >
        {heading}
      </Header>
    )}
    {children}
  </MenuSection>
);

/** Find something by typing, and go there. */
export const CommandPalette = Object.assign(CommandPaletteRoot, {
  Backdrop: CommandPaletteBackdrop,
  Container: CommandPaletteContainer,
  Dialog: CommandPaletteDialog,
  InputGroup: CommandPaletteInputGroup,
  InputGroupPrefix: part('div', 'command-input-group-prefix', 'flex shrink-0 text-muted'),
  InputGroupInput: CommandPaletteInput,
  InputGroupSuffix: part('div', 'command-input-group-suffix', 'flex shrink-0 text-muted'),
  InputGroupClearButton: CommandPaletteClearButton,
  List: CommandPaletteList,
  Item: CommandPaletteItem,
  Group: CommandPaletteGroup,
});
