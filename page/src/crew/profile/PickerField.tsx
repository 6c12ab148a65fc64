import { Button, Popover } from '@heroui/react';
import { Check, ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button as PlainButton } from 'react-aria-components/Button';
import { CaptionedField } from '../../kit/CaptionedField';

interface PickerFieldProps {
  caption: string;
  /** The button's name: the caption with what is chosen. */
  label: string;
  value: string;
  isLoading: boolean;
  dialogLabel: string;
  heading: string;
  isOpen: boolean;
  onOpenChange(isOpen: boolean): void;
  children: ReactNode;
}

/** A choice with more to say than fits into a menu. */
export function PickerField({
  caption,
  label,
  value,
  isLoading,
  dialogLabel,
  heading,
  isOpen,
  onOpenChange,
  children,
}: PickerFieldProps) {
  return (
    <CaptionedField caption={caption}>
      <Popover isOpen={isOpen} onOpenChange={onOpenChange}>
        <Button
          aria-label={label}
          variant="outline"
          fullWidth
          isDisabled={isLoading}
          className="justify-between rounded-field border-field-border bg-field px-3 font-normal shadow-field"
        >
          <span className="truncate">{value}</span>
          <ChevronDown aria-hidden className="text-muted" />
        </Button>
        <Popover.Content placement="bottom end" className="tovrane-bot-context w-76">
          <Popover.Dialog
            aria-label={dialogLabel}
            className="flex max-h-90 flex-col gap-1 overflow-hidden p-2"
          >
            <Popover.Heading className="px-2 pt-1 text-xs text-muted">{heading}</Popover.Heading>
            <div className="-m-1 min-h-0 overflow-y-auto p-1">{children}</div>
          </Popover.Dialog>
        </Popover.Content>
      </Popover>
    </CaptionedField>
  );
}

interface PickerChoiceProps {
  label: string;
  title: string;
  detail?: string;
  isChosen: boolean;
  onChoose(): void;
}

export function PickerChoice({ label, title, detail, isChosen, onChoose }: PickerChoiceProps) {
  return (
    <PlainButton
      autoFocus={isChosen}
      aria-label={label}
      aria-pressed={isChosen}
      onPress={onChoose}
      className={({ isFocusVisible }) =>
        `flex w-full min-w-0 cursor-(--cursor-interactive) items-center gap-2 rounded-lg px-2 py-1.5 text-start transition-colors hover:bg-default ${isFocusVisible ? 'status-focused' : 'outline-none'}`
      }
    >
      <span className="min-w-0 flex-1">
        <span className="block truncate text-sm">{title}</span>
        {detail && <span className="block truncate text-xs text-muted">{detail}</span>}
      </span>
      {isChosen && <Check aria-hidden className="size-4 shrink-0 text-accent" />}
    </PlainButton>
  );
}
