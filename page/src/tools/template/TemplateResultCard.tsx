import { Button, Card } from '@heroui/react';
import type { Template } from '@tovrane/shared/templates';
import { ArrowRight } from 'lucide-react';
import { useExperience } from '../../account/ExperienceContext';
import { BotAvatar } from '../../avatar/BotAvatar';
import { normalizeTemplatePrefill } from '../../templates/model/normalizeTemplatePrefill';
import { useT } from '../../text/translation';

interface TemplateResultCardProps {
  /** What the bot looked for, with what it would fill in. */
  input: unknown;
  template: Template;
}

/** A crew or a bot that a bot proposes. */
export function TemplateResultCard({ input, template }: TemplateResultCardProps) {
  const t = useT();
  const experience = useExperience();
  const { id, kind, title, summary, bots } = template;
  const isCrew = kind === 'crew';
  const open = (setup: boolean) =>
    experience?.openTemplates(id, setup, normalizeTemplatePrefill(input));

  return (
    <Card className="tovrane-template-card">
      <div className="min-w-0 flex-1 basis-72">
        <Card.Title className="text-base font-semibold">{title}</Card.Title>
        <p className="text-sm text-muted">
          {isCrew
            ? t('experience.templateResultCard.specialists', {
                count: bots.length,
                names: bots.map(({ name }) => name).join(', '),
              })
            : bots[0]?.role}
        </p>
        <p className="mt-2 text-sm">
          <bdi>{summary}</bdi>
        </p>
      </div>
      <div className="ms-auto flex flex-col items-end justify-between gap-3">
        <div className="flex flex-wrap gap-1.5">
          {bots.map((bot) => (
            <BotAvatar key={bot.key} bot={bot} />
          ))}
        </div>
        {experience && (
          <div className="flex flex-wrap gap-2">
            <Button variant="ghost" size="sm" onPress={() => open(false)}>
              {t('experience.templateResultCard.viewDetails')}
            </Button>
            {isCrew && (
              <Button size="sm" onPress={() => open(true)}>
                {t('experience.templateResultCard.setUpCrew')}
                <ArrowRight aria-hidden="true" size={14} className="rtl:-scale-x-100" />
              </Button>
            )}
          </div>
        )}
      </div>
    </Card>
  );
}
