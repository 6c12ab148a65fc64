import { Button, Input, TextField } from '@heroui/react';
import { useState, type FormEvent } from 'react';
import { useT } from '../../text/translation';

const MEMORY_TEXT_MAX = 300;

interface MemoryItemProps {
  text: string;
  provenance: string;
  isBusy: boolean;
  onEdit(): void;
  onForget(): void;
}

export function MemoryItem({ text, provenance, isBusy, onEdit, onForget }: MemoryItemProps) {
  const t = useT();
  return (
    <li className="px-3 pt-2.5 pb-1.5">
      <span
        data-selectable
        dir="auto"
        className="block text-sm wrap-break-word whitespace-pre-wrap"
      >
        {text}
      </span>
      <div className="-me-2 flex items-center">
        <span className="min-w-0 flex-1 truncate text-xs text-muted">{provenance}</span>
        <SmallButton text={t('experience.memoryView.edit')} isDisabled={isBusy} onPress={onEdit} />
        <SmallButton
          text={t('experience.memoryView.forget')}
          isDisabled={isBusy}
          onPress={onForget}
        />
      </div>
    </li>
  );
}

interface MemoryCorrectionProps {
  text: string;
  provenance: string;
  isBusy: boolean;
  onCancel(): void;
  onSave(text: string): void;
}

export function MemoryCorrection(props: MemoryCorrectionProps) {
  const t = useT();
  const [text, setText] = useState(() => inOneLine(props.text));
  const isSavable = !props.isBusy && text.trim() !== '';

  function save(event: FormEvent) {
    event.preventDefault();
    if (isSavable) props.onSave(text.trim());
  }

  return (
    <li className="tovrane-memory-edit bg-accent-soft/60 px-3 py-2.5">
      <form noValidate onSubmit={save} className="flex flex-col gap-1.5">
        <span className="text-xs font-medium text-accent-soft-foreground">
          {t('experience.memoryView.editingAMemory')}
        </span>
        <TextField
          aria-label={t('experience.memoryView.correctThisMemory')}
          value={text}
          onChange={setText}
          maxLength={MEMORY_TEXT_MAX}
          isReadOnly={props.isBusy}
          autoFocus
          autoComplete="off"
          fullWidth
        >
          <Input />
        </TextField>
        <span className="text-xs text-muted">{props.provenance}</span>
        <div className="flex justify-end gap-2">
          <Button size="sm" variant="ghost" onPress={props.onCancel}>
            {t('experience.memoryView.cancel')}
          </Button>
          <Button size="sm" type="submit" isDisabled={!isSavable}>
            {t('experience.memoryView.saveCorrection')}
          </Button>
        </div>
      </form>
    </li>
  );
}

/** The field would drop a line break, and with it the gap between two words. */
const inOneLine = (text: string) => text.replaceAll(/\s*\n\s*/g, ' ');

interface SmallButtonProps {
  text: string;
  isDisabled: boolean;
  onPress(): void;
}

const SmallButton = ({ text, isDisabled, onPress }: SmallButtonProps) => (
  <Button
    size="sm"
    variant="ghost"
    isDisabled={isDisabled}
    onPress={onPress}
    className="h-7 px-2 text-xs text-muted"
  >
    {text}
  </Button>
);
