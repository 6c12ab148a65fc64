import { Button } from '@heroui/react';
import type { Template } from '@tovrane/shared/templates';
import { ChevronRight } from 'lucide-react';
import { Button as PlainButton } from 'react-aria-components/Button';
import { BotAvatar } from '../avatar/BotAvatar';
import { useT } from '../text/translation';
import {
  BackLink,
  BulletList,
  Column,
  Columns,
  IllustrativeExample,
  ScreenTitle,
  TemplateToolChips,
  TitledSection,
} from './TemplateParts';
import type { TemplateConnections } from './templateTools';

interface CrewTemplateDetailProps {
  template: Template;
  connections: TemplateConnections;
  onBack(): void;
  onAdd(): void;
  onOpenMember(key: string): void;
}

export function CrewTemplateDetail({
  template,
  connections,
  onBack,
  onAdd,
  onOpenMember,
}: CrewTemplateDetailProps) {
  const t = useT();
  const { title, summary, bots, handoff, outcomes, inputs, tools, routineSuggestion } = template;
  return (
    <div className="flex flex-col gap-6 wrap-anywhere">
      <header className="flex flex-col gap-2">
        <BackLink label={t('experience.templateDetail.allTemplates')} onPress={onBack} />
        <div className="flex flex-wrap items-start gap-4">
          <div className="min-w-60 flex-1">
            <ScreenTitle>{title}</ScreenTitle>
            <p className="mt-1 text-sm text-pretty text-muted">
              <bdi>{summary}</bdi>
            </p>
          </div>
          <Button onPress={onAdd}>{t('experience.templateDetail.addCrew')}</Button>
        </div>
      </header>
      <Columns>
        <Column>
          <TitledSection
            title={t('experience.templateDetail.meetYourCrew', { count: bots.length })}
          >
            <ul className="-mx-2 flex flex-col">
              {bots.map((bot) => (
                <li key={bot.key}>
                  <PlainButton
                    onPress={() => onOpenMember(bot.key)}
                    className="flex w-full cursor-(--cursor-interactive) items-center gap-3 rounded-xl px-2 py-2 text-start outline-focus transition-colors data-focus-visible:outline-2 data-hovered:bg-default"
                  >
                    <BotAvatar bot={bot} size="row" />
                    <span className="min-w-0 flex-1 text-sm">
                      <span className="font-medium text-foreground">{bot.name}</span>
                      <span className="text-muted"> · {bot.role}</span>
                      <span dir="auto" className="block text-xs text-pretty text-muted">
                        {bot.summary}
                      </span>
                    </span>
                    <ChevronRight
                      aria-hidden
                      className="size-4 shrink-0 text-muted rtl:-scale-x-100"
                    />
                  </PlainButton>
                </li>
              ))}
            </ul>
          </TitledSection>
          {handoff.length > 0 && (
            <TitledSection title={t('experience.templateDetail.howTheyWorkTogether')}>
              <HandoffSteps steps={handoff} />
              <p className="text-xs text-pretty text-muted">
                {t('experience.templateDetail.eachStepStartsWhenSomeone')}
              </p>
            </TitledSection>
          )}
        </Column>
        <Column>
          <TitledSection title={t('experience.templateDetail.whatYouLlGet')}>
            <BulletList items={outcomes} />
          </TitledSection>
          <TitledSection title={t('experience.templateDetail.bringALittleContext')}>
            <p className="text-sm text-pretty text-muted">
              <bdi>{inputs.join(' · ')}</bdi>
            </p>
          </TitledSection>
          <TitledSection title={t('experience.templateBrowse.supportedTools')}>
            {tools.length > 0 && (
              <TemplateToolChips template={template} connections={connections} />
            )}
            <p className="text-xs text-pretty text-muted">
              {t('experience.templateDetail.connectionsAreOptionalYouCan')}
            </p>
          </TitledSection>
          <TitledSection title={t('experience.templateDetail.routines')}>
            <p className="text-sm text-pretty text-muted">
              <bdi>{routineSuggestion}</bdi>
            </p>
          </TitledSection>
        </Column>
      </Columns>
      <IllustrativeExample example={template.examples[0]} />
    </div>
  );
}

const HandoffSteps = ({ steps }: { steps: readonly string[] }) => (
  <ol className="flex flex-col">
    {steps.map((step, index) => (
      <li key={step} className="relative flex gap-3 pb-3 text-sm last:pb-0">
        {index < steps.length - 1 && (
          <span aria-hidden className="absolute start-3 top-6 bottom-0 w-px bg-accent/40" />
        )}
        <span
          aria-hidden
          className="flex size-6 shrink-0 items-center justify-center rounded-full bg-accent text-xs font-medium text-accent-foreground tabular-nums"
        >
          {index + 1}
        </span>
        <span dir="auto" className="min-w-0 pt-0.5 text-pretty text-foreground">
          {step}
        </span>
      </li>
    ))}
  </ol>
);
