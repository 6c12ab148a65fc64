import { Button, Input, TextField } from '@heroui/react';
import { useState, type FormEvent } from 'react';
import { useT } from '../../text/translation';

interface TelegramTokenFormProps {
  isBusy: boolean;
  onSubmit(token: string): void;
  onCancel(): void;
}

export function TelegramTokenForm({ isBusy, onSubmit, onCancel }: TelegramTokenFormProps) {
  const t = useT();
  const [typed, setTyped] = useState('');
  const token = typed.trim();

  function submit(event: FormEvent) {
    event.preventDefault();
    if (!token || isBusy) return;
    setTyped('');
    onSubmit(token);
  }
  return (
    <form noValidate onSubmit={submit} className="flex flex-wrap gap-2">
      <TextField
        type="password"
        aria-label={t('channels.ownBot')}
        value={typed}
        onChange={setTyped}
        autoFocus
        autoComplete="off"
        className="min-w-52 flex-1"
      >
        <Input dir="ltr" placeholder="123456789:AA…" />
      </TextField>
      <Button type="submit" isDisabled={!token || isBusy}>
        {t(isBusy ? 'channels.connecting' : 'channels.connectBot')}
      </Button>
      <Button variant="ghost" isDisabled={isBusy} onPress={onCancel}>
        {t('channels.back')}
      </Button>
    </form>
  );
}
