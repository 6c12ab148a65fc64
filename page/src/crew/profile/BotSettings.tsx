import { Button, Spinner } from '@heroui/react';
import type { Bot } from '@tovrane/shared/models';
import { Brain, ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { FailureLine } from '../../kit/FailureLine';
import { useCrew } from '../../live/CrewContext';
import { useT } from '../../text/translation';
import { apiFailureText } from '../model/apiFailureText';
import { validateBotProfile } from '../model/botProfileDraft';
import { BotCodingModelField } from './BotCodingModelField';
import { BotFields } from './BotFields';
import { profileChanged, profilePatch, savedProfile } from './botProfile';
import { BotVoiceField } from './BotVoiceField';

/** Edits stay here until they are saved. */
export function BotSettings({ bot, onOpenMemory }: { bot: Bot; onOpenMemory(): void }) {
  const t = useT();
  const { saveBot } = useCrew();
  const saved = savedProfile(bot);
  const [profile, setProfile] = useState(saved);
  const [isSaving, setSaving] = useState(false);
  const [failure, setFailure] = useState<string>();

  function reset() {
    setProfile(saved);
    setFailure(undefined);
  }

  // What was saved, here or in another window, takes the place of every edit; other news don't.
  const savedText = JSON.stringify(saved);
  const [editedText, setEditedText] = useState(savedText);
  if (savedText !== editedText) {
    setEditedText(savedText);
    reset();
  }

  const isDirty = profileChanged(profile, saved);
  const problem = validateBotProfile(profile.draft, t);

  async function save() {
    setSaving(true);
    setFailure(undefined);
    const result = await saveBot(bot.id, profilePatch(profile, saved));
    setSaving(false);
    if (!result.ok) setFailure(apiFailureText(result.failure, t));
  }

  return (
    <>
      <div className="flex min-h-0 flex-1 flex-col gap-4 overflow-y-auto px-3 pb-5">
        <BotFields
          draft={profile.draft}
          onChange={(draft) => setProfile({ ...profile, draft })}
          idPrefix={`bot-profile-${bot.id}`}
          fallbackName={bot.name}
          mainAssistant={bot.kind === 'MAIN'}
          defaultLookOpen={false}
        />
        <BotCodingModelField
          value={profile.codingModelId}
          onChange={(codingModelId) => setProfile({ ...profile, codingModelId })}
        />
        <BotVoiceField
          value={profile.voiceId}
          onChange={(voiceId) => setProfile({ ...profile, voiceId })}
        />
        <Button
          variant="tertiary"
          fullWidth
          onPress={onOpenMemory}
          className="h-auto shrink-0 gap-3 rounded-xl px-3 py-2.5 text-start"
        >
          <Brain aria-hidden className="text-accent" />
          <span className="min-w-0 flex-1 whitespace-normal">
            <span className="block text-sm font-medium">
              {t('bots.knowsAboutYou', { name: bot.name })}
            </span>
            <span className="block text-xs font-normal text-muted">
              {t('bots.botProfilePane.reviewSharedAndPrivateContext')}
            </span>
          </span>
          <ChevronRight aria-hidden className="text-muted rtl:-scale-x-100" />
        </Button>
      </div>
      {(isDirty || isSaving) && (
        <footer className="shrink-0 border-t border-separator px-3 pb-2.5">
          <FailureLine text={problem} />
          <FailureLine text={failure} />
          <div className="mt-2.5 flex justify-end gap-2">
            {isDirty && (
              <Button size="sm" variant="tertiary" isDisabled={isSaving} onPress={reset}>
                {t('bots.botProfilePane.discard')}
              </Button>
            )}
            <Button
              size="sm"
              isPending={isSaving}
              isDisabled={!isSaving && (!isDirty || problem !== null)}
              onPress={() => void save()}
            >
              {isSaving && <Spinner size="sm" color="current" />}
              {t(isSaving ? 'bots.botProfilePane.saving' : 'bots.botProfilePane.save')}
            </Button>
          </div>
        </footer>
      )}
    </>
  );
}
