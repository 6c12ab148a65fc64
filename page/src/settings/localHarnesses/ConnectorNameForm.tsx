import { Button, FieldError, Input, Label, TextField } from '@heroui/react';
import { useState, type FormEvent, type ReactNode } from 'react';
import { useT } from '../../text/translation';

interface ConnectorNameFormProps {
  fieldId: string;
  initialName?: string;
  isCreating: boolean;
  submitLabel: string;
  /** What the button says while it runs. */
  creatingLabel: string;
  onSubmit(name: string): void;
  onCancel(): void;
  /** Stands between the name and the buttons. */
  children?: ReactNode;
}

export function ConnectorNameForm({
  fieldId,
  initialName = '',
  isCreating,
  submitLabel,
  creatingLabel,
  onSubmit,
  onCancel,
  children,
}: ConnectorNameFormProps) {
  const t = useT();
  const [typed, setTyped] = useState(initialName);
  const [isMissing, setMissing] = useState(false);

  function submit(event: FormEvent) {
    event.preventDefault();
    const name = typed.trim();
    setMissing(!name);
    if (name && !isCreating) onSubmit(name);
  }
  return (
    <form noValidate onSubmit={submit} className="flex flex-col gap-4">
      <TextField
        id={fieldId}
        value={typed}
        onChange={(text) => {
          setTyped(text);
          setMissing(false);
        }}
        isInvalid={isMissing}
        validationBehavior="aria"
        autoFocus
        autoComplete="off"
        fullWidth
      >
        <Label>{t('settings.localHarnesses.nameLabel')}</Label>
        <Input placeholder={t('settings.localHarnesses.namePlaceholder')} />
        <FieldError>{t('settings.localHarnesses.nameRequired')}</FieldError>
      </TextField>
      {children}
      <div className="flex gap-2">
        <Button type="submit" size="sm" isDisabled={isCreating}>
          {isCreating ? creatingLabel : submitLabel}
        </Button>
        <Button variant="ghost" size="sm" isDisabled={isCreating} onPress={onCancel}>
          {t('settings.localHarnesses.cancel')}
        </Button>
      </div>
    </form>
  );
}
