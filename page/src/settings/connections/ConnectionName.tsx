import { Button, Input, TextField } from '@heroui/react';
import { useState, type FormEvent } from 'react';
import { useT } from '../../text/translation';

interface ConnectionNameProps {
  name: string;
  isBusy: boolean;
  onSave(name: string): void;
  onCancel(): void;
}

export function ConnectionName({ name, isBusy, onSave, onCancel }: ConnectionNameProps) {
  const t = useT();
  const [typed, setTyped] = useState(name);
  const next = typed.trim();
  const canSave = !isBusy && next !== '' && next !== name;

  function submit(event: FormEvent) {
    event.preventDefault();
    if (canSave) onSave(next);
  }
  return (
    <form noValidate onSubmit={submit} className="flex items-center gap-2 p-2 ps-3">
      <TextField
        aria-label={t('settings.connection.nameLabel')}
        value={typed}
        onChange={setTyped}
        autoFocus
        autoComplete="off"
        className="min-w-0 flex-1"
      >
        <Input dir="auto" />
      </TextField>
      <Button type="submit" isDisabled={!canSave}>
        {t('settings.general.save')}
      </Button>
      <Button variant="ghost" onPress={onCancel}>
        {t('settings.cancel')}
      </Button>
    </form>
  );
}
