import { Button, Description, Input, Label, TextField } from '@heroui/react';
import { useState, type FormEvent, type ReactNode } from 'react';
import { FailureLine } from '../../kit/FailureLine';
import { useT } from '../../text/translation';
import { PaneForm } from '../PaneForm';
import { EMPTY_MODEL_FORM, validateModelDraft, type ModelDraft } from './connectionRules';
import { SwitchRow } from './SwitchRow';
import type { ConnectionChanges } from './useConnectionChanges';

const CAPABILITIES = ['tools', 'vision', 'reasoning'] as const;

interface ModelFormProps {
  /** Left out, a new model is described. */
  initial?: ModelDraft;
  changes: ConnectionChanges;
  submitLabel: string;
  onSubmit(form: ModelDraft): void;
  onCancel(): void;
}

export function ModelForm({
  initial = EMPTY_MODEL_FORM,
  changes,
  submitLabel,
  onSubmit,
  onCancel,
}: ModelFormProps) {
  const t = useT();
  const [form, setForm] = useState(initial);
  const problem = validateModelDraft(form, t);

  function submit(event: FormEvent) {
    event.preventDefault();
    if (!changes.isBusy && problem === null) onSubmit(form);
  }
  const field = (
    name: 'upstreamModelId' | 'label' | 'contextWindow',
    label: string,
    input: ReactNode,
    hint?: string,
  ) => (
    <TextField
      value={form[name]}
      onChange={(value) => setForm({ ...form, [name]: value })}
      autoFocus={name === 'upstreamModelId'}
      autoComplete="off"
      fullWidth
    >
      <Label>{label}</Label>
      {input}
      {hint && <Description>{hint}</Description>}
    </TextField>
  );

  return (
    <PaneForm onSubmit={submit} onClose={onCancel} className="flex flex-col gap-3 py-3">
      {field(
        'upstreamModelId',
        t('settings.model.upstreamId'),
        <Input
          dir="ltr"
          spellCheck={false}
          placeholder={t('settings.model.upstreamId.placeholder')}
        />,
        t('settings.model.upstreamId.hint'),
      )}
      <div className="grid gap-3 sm:grid-cols-2">
        {field(
          'label',
          t('settings.model.label'),
          <Input placeholder={t('settings.model.label.placeholder')} />,
        )}
        {field(
          'contextWindow',
          t('settings.model.contextWindow'),
          <Input inputMode="numeric" placeholder={t('settings.model.contextWindow.placeholder')} />,
        )}
      </div>
      <fieldset className="flex flex-col gap-3">
        <legend className="mb-2 text-sm font-medium">
          {t('settings.model.capabilities')}
          <span className="block text-xs font-normal text-muted">
            {t('settings.model.capabilities.hint')}
          </span>
        </legend>
        {CAPABILITIES.map((capability) => (
          <SwitchRow
            key={capability}
            label={t(`settings.model.${capability}`)}
            hint={t(`settings.model.${capability}.hint`)}
            isSelected={form.capabilities[capability]}
            isDisabled={changes.isBusy}
            onChange={(isOn) =>
              setForm({ ...form, capabilities: { ...form.capabilities, [capability]: isOn } })
            }
          />
        ))}
      </fieldset>
      <FailureLine text={problem} />
      <div className="flex gap-2">
        <Button type="submit" size="sm" {...changes.stateOf('model', problem === null)}>
          {submitLabel}
        </Button>
        <Button variant="ghost" size="sm" onPress={onCancel}>
          {t('settings.cancel')}
        </Button>
      </div>
    </PaneForm>
  );
}
