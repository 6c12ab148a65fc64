import { Description, Disclosure, Input, Label, TextField } from '@heroui/react';
import { useLayoutEffect, useRef } from 'react';
import { BotAvatar } from '../../avatar/BotAvatar';
import { wearBotAccent } from '../../avatar/useBotAccent';
import { useIsAttempted } from '../../kit/DialogForm';
import { TextArea } from '../../kit/TextArea';
import { useT } from '../../text/translation';
import { invalidBotField, type BotProfileDraft } from '../model/botProfileDraft';
import { FixedField } from './FixedField';
import { ColourPicker, ShapePicker } from './LookPicker';

interface BotFieldsProps {
  draft: BotProfileDraft;
  onChange(draft: BotProfileDraft): void;
  /** Begins the ids of the fields: "-name", "-role" and "-prompt" follow. */
  idPrefix: string;
  promptRows?: number;
  /** Whose face the preview has while no name is typed. */
  fallbackName?: string;
  mainAssistant?: boolean;
  defaultLookOpen?: boolean;
  autoFocus?: boolean;
}

/** Who a bot is: its look, its name, its label and what it is told about itself. */
export function BotFields({
  draft,
  onChange,
  idPrefix,
  promptRows = 7,
  fallbackName,
  mainAssistant = false,
  defaultLookOpen = true,
  autoFocus = false,
}: BotFieldsProps) {
  const t = useT();
  const fields = useRef<HTMLDivElement>(null);
  const isAttempted = useIsAttempted();
  const invalid = isAttempted ? invalidBotField(draft) : undefined;
  const name = draft.name || (fallbackName ?? t('bots.newBot'));

  // The fields wear the colour that is being chosen, whichever bot the room belongs to.
  useLayoutEffect(
    () => (fields.current ? wearBotAccent(fields.current.style, draft.avatarColor) : undefined),
    [draft.avatarColor],
  );

  return (
    <div
      ref={fields}
      className="tovrane-bot-context @container flex flex-col gap-3 text-foreground"
    >
      <Disclosure defaultExpanded={defaultLookOpen}>
        <div className="flex flex-col items-center gap-1.5 rounded-2xl bg-accent-soft/60 px-3 pt-4 pb-0.5 transition-colors duration-300 motion-reduce:transition-none">
          <BotAvatar bot={{ ...draft, name }} size="md" />
          <Disclosure.Heading>
            <Disclosure.Trigger className="flex items-center gap-1 rounded-lg px-2 py-1 text-sm text-muted transition-colors hover:text-foreground">
              {t('bots.botFields.customizeAppearance')}
              <Disclosure.Indicator />
            </Disclosure.Trigger>
          </Disclosure.Heading>
        </div>
        <Disclosure.Content>
          <Disclosure.Body className="flex flex-col gap-3 px-1 pt-2 pb-1">
            <ShapePicker name={name} draft={draft} onChange={onChange} />
            <ColourPicker draft={draft} onChange={onChange} />
          </Disclosure.Body>
        </Disclosure.Content>
      </Disclosure>

      {mainAssistant ? (
        <div className="flex flex-col gap-2 rounded-xl bg-surface-secondary px-3 py-2.5">
          <FixedField label={t('bots.botFields.name')} value={draft.name} />
          <FixedField label={t('bots.botFields.label')} value={draft.role} />
        </div>
      ) : (
        <>
          <TextField
            id={`${idPrefix}-name`}
            isInvalid={invalid === 'name'}
            value={draft.name}
            onChange={(value) => onChange({ ...draft, name: value })}
            autoFocus={autoFocus}
            autoComplete="off"
            fullWidth
          >
            <Label>{t('bots.botFields.name')}</Label>
            <Input />
          </TextField>
          <TextField
            id={`${idPrefix}-role`}
            isInvalid={invalid === 'role'}
            value={draft.role}
            onChange={(value) => onChange({ ...draft, role: value })}
            autoComplete="off"
            fullWidth
          >
            <Label>{t('bots.botFields.label')}</Label>
            <Input />
          </TextField>
        </>
      )}

      <TextField
        id={`${idPrefix}-prompt`}
        value={draft.systemPrompt}
        onChange={(value) => onChange({ ...draft, systemPrompt: value })}
        fullWidth
      >
        <Label>
          {mainAssistant ? t('bots.mainPrompt', { name }) : t('bots.botFields.description')}
        </Label>
        <TextArea
          rows={promptRows}
          className="resize-none"
          placeholder={t(
            mainAssistant
              ? 'bots.botFields.keepAnswersBriefChallengeWeak'
              : 'bots.botFields.whoThisBotIsNot',
          )}
        />
        {mainAssistant && <Description>{t('bots.mainPromptPrivate', { name })}</Description>}
      </TextField>
    </div>
  );
}
