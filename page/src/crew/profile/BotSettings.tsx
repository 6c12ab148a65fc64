import { Button } from '@heroui/react';
import type { Bot } from '@tovrane/shared/models';
import { Brain, ChevronRight } from 'lucide-react';
import { FailureLine } from '../../kit/FailureLine';
import { PaneBody } from '../../kit/PaneBody';
import { Spinner } from '../../kit/Spinner';
import { useT } from '../../text/translation';
import { validateBotProfile } from '../model/botProfileDraft';
import { BotCodingModelField } from './BotCodingModelField';
import { BotFields } from './BotFields';
import { profileChanged } from './botProfile';
import { BotVoiceField } from './BotVoiceField';
import { useProfileEdits } from './useProfileEdits';

/** Edits stay here until they are saved. */
export function BotSettings({ bot, onOpenMemory }: { bot: Bot; onOpenMemory(): void }) {
  const t = useT();
  const { profile, saved, isSaving, failure, edit, discard, save } = useProfileEdits(bot);
  const isDirty = profileChanged(profile, saved);
  const problem = validateBotProfile(profile.draft, t);

  return (
    <PaneBody
      className="flex flex-col gap-4 px-3 pb-5"
      footer={
        (isDirty || isSaving) && (
          <footer className="shrink-0 border-t border-separator px-3 pb-2.5">
            <FailureLine text={problem} />
            <FailureLine text={failure} />
            <div className="mt-2.5 flex justify-end gap-2">
              {isDirty && (
                <Button size="sm" variant="tertiary" isDisabled={isSaving} onPress={discard}>
                  {t('bots.botProfilePane.discard')}
                </Button>
              )}
              <Button
                size="sm"
                isPending={isSaving}
                isDisabled={!isSaving && (!isDirty || problem !== null)}
                onPress={() => void save()}
              >
                {isSaving && <Spinner color="current" />}
                {t(isSaving ? 'bots.botProfilePane.saving' : 'bots.botProfilePane.save')}
              </Button>
            </div>
          </footer>
        )
      }
    >
      <BotFields
        draft={profile.draft}
        onChange={(draft) => edit({ draft })}
        idPrefix={`bot-profile-${bot.id}`}
        fallbackName={bot.name}
        mainAssistant={bot.kind === 'MAIN'}
        defaultLookOpen={false}
      />
      <BotCodingModelField
        value={profile.codingModelId}
        onChange={(codingModelId) => edit({ codingModelId })}
      />
      <BotVoiceField value={profile.voiceId} onChange={(voiceId) => edit({ voiceId })} />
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
    </PaneBody>
  );
}
