import { useState } from 'react';
import { useAccountProfile } from '../../account/accountSettings';
import { listModels } from '../../api/bots';
import { useAnswer } from '../../live/useAnswer';
import { toolCapableModels } from '../../settings/model/toolCapableModels';
import { useT } from '../../text/translation';
import { PickerChoice, PickerField } from './PickerField';

interface BotCodingModelFieldProps {
  /** Null takes over the account's coding model. */
  value: string | null;
  onChange(value: string | null): void;
}

/** The model of the coding tasks that the bot hands on. */
export function BotCodingModelField({ value, onChange }: BotCodingModelFieldProps) {
  const t = useT();
  const answer = useAnswer(listModels);
  const accountModelId = useAccountProfile()?.codingModelId;
  const [isOpen, setOpen] = useState(false);

  const isLoading = answer === 'loading';
  const models = typeof answer === 'string' ? [] : answer.models;
  const offered = toolCapableModels(models, value);
  const labelOf = (modelId: string | null | undefined) =>
    models.find(({ id }) => id === modelId)?.label;
  const accountModel = labelOf(accountModelId);
  const name = isLoading
    ? t('bots.botCodingModelField.loading')
    : value === null
      ? t('bots.botCodingModelField.default')
      : (labelOf(value) ?? t('bots.botCodingModelField.current'));

  function choose(modelId: string | null) {
    onChange(modelId);
    setOpen(false);
  }

  return (
    <div>
      <PickerField
        caption={t('bots.botCodingModelField.label')}
        label={t('bots.botCodingModelField.ariaLabel', { name })}
        value={name}
        isLoading={isLoading}
        dialogLabel={t('bots.botCodingModelField.chooseTitle')}
        heading={t('bots.botCodingModelField.heading')}
        isOpen={isOpen}
        onOpenChange={setOpen}
      >
        <PickerChoice
          label={t('bots.botCodingModelField.chooseDefault')}
          title={t('bots.botCodingModelField.default')}
          detail={
            accountModel
              ? t('bots.botCodingModelField.accountDefault', { name: accountModel })
              : t('bots.botCodingModelField.sameAsBot')
          }
          isChosen={value === null}
          onChoose={() => choose(null)}
        />
        {offered.map(({ id, label, connectionName, available }) => (
          <PickerChoice
            key={id}
            label={t('bots.botCodingModelField.choose', { name: label })}
            title={label}
            detail={
              available
                ? connectionName
                : `${connectionName} · ${t('bots.botCodingModelField.unavailable')}`
            }
            isChosen={value === id}
            onChoose={() => choose(id)}
          />
        ))}
        {offered.length === 0 && (
          <p className="px-2 py-1.5 text-sm text-muted">{t('bots.botCodingModelField.empty')}</p>
        )}
      </PickerField>
      <p className="mt-1 text-xs text-muted">{t('bots.botCodingModelField.hint')}</p>
    </div>
  );
}
