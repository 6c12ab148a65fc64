import { Button, TextField } from '@heroui/react';
import type { Template, TemplateInstallResponse } from '@tovrane/shared/templates';
import { Check, ChevronRight } from 'lucide-react';
import { FailureLine } from '../kit/FailureLine';
import { TextArea } from '../kit/TextArea';
import { tooLongText } from '../text/tooLongText';
import { currentLocale, useT } from '../text/translation';
import { CrewFaces, ScreenTitle } from './TemplateParts';

const FIRST_TASK_MAX = 4000;

interface CrewAddedScreenProps {
  template: Template;
  installation: TemplateInstallResponse;
  firstTask: string;
  /** Whether there is somebody who can pass a first task on. */
  canStart: boolean;
  onFirstTaskChange(firstTask: string): void;
  onOpenCrew(): void;
  onStart(): void;
}

export function CrewAddedScreen({
  template: { title, bots },
  installation,
  firstTask,
  canStart,
  onFirstTaskChange,
  onOpenCrew,
  onStart,
}: CrewAddedScreenProps) {
  const t = useT();
  const names = new Intl.ListFormat(currentLocale(), { type: 'conjunction' }).formatToParts(
    bots.map(({ name }) => name),
  );
  const label = t('experience.templateSetup.giveThemAFirstTask');
  const tooLong = tooLongText(firstTask, FIRST_TASK_MAX, t);
  return (
    <div className="flex flex-col gap-6">
      <header className="flex flex-wrap items-end gap-4">
        <div className="min-w-60 flex-1">
          <p className="mb-2 flex items-center gap-1.5 text-sm font-medium text-success">
            <Check aria-hidden className="size-4" />
            {t('experience.templateSetup.crewAdded')}
          </p>
          <ScreenTitle>{t('experience.templateSetup.crewIsReady', { title })}</ScreenTitle>
          <p className="mt-1 text-sm text-pretty text-muted">
            {t('experience.templateSetup.specialistsOneBrief', {
              count: installation.botIds.length,
            })}
          </p>
        </div>
        <Button variant={canStart ? 'secondary' : 'primary'} onPress={onOpenCrew}>
          {t('experience.templateSetup.openCrew')}
          <ChevronRight className="rtl:-scale-x-100" />
        </Button>
      </header>
      <div className="flex flex-wrap items-center gap-3 rounded-2xl bg-accent-soft px-4 py-3">
        <CrewFaces bots={bots} />
        <div className="min-w-0 text-sm">
          <p className="font-medium text-foreground">
            {names.map(({ type, value }, index) =>
              type === 'element' ? <bdi key={index}>{value}</bdi> : value,
            )}
          </p>
          <p className="text-xs text-pretty text-muted">
            {t('experience.templateSetup.readyToWorkFromYour')}
          </p>
        </div>
      </div>
      {canStart && (
        <section className="flex flex-col gap-2">
          <h3 className="text-sm font-medium text-foreground">{label}</h3>
          <p className="text-sm text-pretty text-muted">
            {t('experience.templateSetup.tovraneCanBriefTheSpecialists')}
          </p>
          <TextField aria-label={label} value={firstTask} onChange={onFirstTaskChange} fullWidth>
            <TextArea rows={3} className="resize-none" />
            <FailureLine text={tooLong} />
          </TextField>
          <div className="flex flex-wrap items-center gap-3">
            <p className="min-w-0 flex-1 text-xs text-muted">
              {t('experience.templateSetup.sentToTovraneExactlyAs')}
            </p>
            <Button isDisabled={!firstTask.trim() || tooLong !== null} onPress={onStart}>
              {t('experience.templateSetup.startFirstTask')}
            </Button>
          </div>
        </section>
      )}
    </div>
  );
}
