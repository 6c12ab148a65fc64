import { Button } from '@heroui/react';
import type { Template } from '@tovrane/shared/templates';
import { BotAvatar } from '../avatar/BotAvatar';
import { useT } from '../text/translation';
import {
  BackLink,
  BulletList,
  Column,
  Columns,
  IllustrativeExample,
  ScreenTitle,
  TitledSection,
} from './TemplateParts';
import { TOOL_STATE_WORDS, templateToolState, type TemplateConnections } from './templateTools';

interface BotTemplateDetailProps {
  template: Template;
  connections: TemplateConnections;
  backLabel: string;
  onBack(): void;
  onAdd(): void;
}

export function BotTemplateDetail({
  template,
  connections,
  backLabel,
  onBack,
  onAdd,
}: BotTemplateDetailProps) {
  const t = useT();
  const { bots, inputs, tools, memberOf, examples } = template;
  const [bot] = bots;
  if (!bot) return null;
  const botName = bot.name;
  return (
    <div className="flex flex-col gap-6 wrap-anywhere">
      <header className="flex flex-col gap-2">
        <BackLink label={backLabel} onPress={onBack} />
        <div className="flex flex-wrap items-center gap-5">
          <BotAvatar bot={bot} size="lg" />
          <div className="min-w-40 flex-1">
            <ScreenTitle>{botName}</ScreenTitle>
            <p className="mt-1 text-sm text-muted">{bot.role}</p>
          </div>
          <Button onPress={onAdd}>{t('experience.templateDetail.addBot')}</Button>
        </div>
      </header>
      <Columns>
        <Column>
          <TitledSection title={bot.summary}>
            {memberOf.length > 0 && (
              <p className="text-sm text-pretty text-muted">
                {t('experience.templateDetail.worksOnItsOwnAndIn', { list: memberOf.join(', ') })}
              </p>
            )}
          </TitledSection>
          <TitledSection title={t('experience.templateDetail.howBotWorks', { botName })}>
            <p
              dir="auto"
              className="rounded-xl bg-default/50 px-4 py-3 text-sm whitespace-pre-wrap text-foreground"
            >
              {bot.systemPrompt}
            </p>
            <p className="text-xs text-pretty text-muted">
              {t('experience.templateDetail.thisBecomesDescription', { botName })}
            </p>
          </TitledSection>
        </Column>
        <Column>
          <TitledSection title={t('experience.templateDetail.whatToBring')}>
            <BulletList items={inputs} />
          </TitledSection>
          <TitledSection title={t('experience.templateDetail.toolsBotCanUse', { botName })}>
            <ul className="flex flex-col gap-1.5 text-sm">
              {tools.map(({ slug, label }) => {
                const state = templateToolState(slug, connections);
                return (
                  <li key={slug} className="flex items-baseline justify-between gap-3">
                    <span className="text-foreground">{label}</span>
                    <span
                      className={`shrink-0 text-end text-xs ${state === 'connected' ? 'text-success' : 'text-muted'}`}
                    >
                      {t(TOOL_STATE_WORDS[state])}
                    </span>
                  </li>
                );
              })}
            </ul>
            <p className="text-xs text-muted">
              {t('experience.templateDetail.optionalPastedNotesWorkToo')}
            </p>
          </TitledSection>
        </Column>
      </Columns>
      <IllustrativeExample example={examples[0]} />
      <p className="text-xs text-pretty text-muted">
        {t('experience.templateDetail.addingOpensProfile', { botName })}
      </p>
    </div>
  );
}
