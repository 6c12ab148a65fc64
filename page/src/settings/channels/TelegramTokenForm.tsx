import { Button, Input, TextField } from '@heroui/react';
import { useRef, useState, type FormEvent } from 'react';
import { selectSecret } from '../../kit/selectSecret';
import type { Pressed } from '../../kit/usePressed';
import { useT } from '../../text/translation';
import { PaneForm } from '../PaneForm';
import type { TelegramPairing } from './createTelegramPairing';

const TELEGRAM_TOKEN_PLACEHOLDER = '123456789:AA…';

interface TelegramTokenFormProps {
  pressed: Pressed;
  pairing: TelegramPairing;
}

export function TelegramTokenForm({ pressed, pairing }: TelegramTokenFormProps) {
  const t = useT();
  const [typed, setTyped] = useState('');
  const field = useRef<HTMLInputElement>(null);
  const token = typed.trim();
  const back = () => void pressed.press('cancel', pairing.cancel);

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (!token || pressed.isBusy) return;
    // Hidden as it is, a token that was refused would join the next one that is pasted.
    setTyped('');
    await pressed.press('token', () => pairing.submitToken(token));
    selectSecret(field.current);
  }
  return (
    <PaneForm onSubmit={submit} onClose={back} className="flex flex-wrap gap-2">
      <TextField
        type="password"
        aria-label={t('channels.ownBot')}
        value={typed}
        onChange={setTyped}
        autoFocus
        autoComplete="off"
        className="min-w-52 flex-1"
      >
        <Input ref={field} dir="ltr" placeholder={TELEGRAM_TOKEN_PLACEHOLDER} />
      </TextField>
      <Button type="submit" {...pressed.stateOf('token', token !== '')}>
        {t(pressed.isBusy ? 'channels.connecting' : 'channels.connectBot')}
      </Button>
      <Button variant="ghost" {...pressed.stateOf('cancel')} onPress={back}>
        {t('channels.back')}
      </Button>
    </PaneForm>
  );
}
