import { Button, FieldError, Input, Label, TextField } from '@heroui/react';
import { CONNECTOR_NAME_MAX_LENGTH } from '@tovrane/shared/connectors';
import { useState, type FormEvent, type ReactNode } from 'react';
import type { Pressed } from '../../kit/usePressed';
import { useT } from '../../text/translation';
import { PaneForm } from '../PaneForm';

interface ConnectorNameFormProps {
  fieldId: string;
  initialName?: string;
  pressed: Pressed;
  submitLabel: string;
  /** What the button says while it runs. */
  creatingLabel: string;
  onSubmit(name: string): Promise<void>;
  onCancel(): void;
  /** Stands between the name and the buttons. */
  children?: ReactNode;
}

export function ConnectorNameForm({
  fieldId,
  initialName = '',
  pressed,
  submitLabel,
  creatingLabel,
  onSubmit,
  onCancel,
  children,
}: ConnectorNameFormProps) {
  const t = useT();
  const [typed, setTyped] = useState(initialName.slice(0, CONNECTOR_NAME_MAX_LENGTH));
  const [isMissing, setMissing] = useState(false);

  function submit(event: FormEvent) {
    event.preventDefault();
    const name = typed.trim();
    setMissing(!name);
    if (name && !pressed.isBusy) void pressed.press('create', () => onSubmit(name));
  }
  return (
    <PaneForm onSubmit={submit} onClose={onCancel} className="flex flex-col gap-4">
      <TextField
        id={fieldId}
        value={typed}
        onChange={(text) => {
          setTyped(text);
          setMissing(false);
        }}
        isInvalid={isMissing}
        validationBehavior="aria"
        maxLength={CONNECTOR_NAME_MAX_LENGTH}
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
        <Button type="submit" size="sm" {...pressed.stateOf('create')}>
          {pressed.isBusy ? creatingLabel : submitLabel}
        </Button>
        <Button variant="ghost" size="sm" isDisabled={pressed.isBusy} onPress={onCancel}>
          {t('settings.localHarnesses.cancel')}
        </Button>
      </div>
    </PaneForm>
  );
}
