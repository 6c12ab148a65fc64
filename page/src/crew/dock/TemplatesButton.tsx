import { Button, Tooltip } from '@heroui/react';
import { LayoutTemplate } from 'lucide-react';
import { useExperience } from '../../account/ExperienceContext';
import { useT } from '../../text/translation';

export function TemplatesButton({ isNarrow }: { isNarrow: boolean }) {
  const t = useT();
  const experience = useExperience();
  return (
    <Tooltip delay={400} isDisabled={!isNarrow}>
      <Button
        fullWidth={!isNarrow}
        isIconOnly={isNarrow}
        variant="ghost"
        aria-label={t('app.shell.templates')}
        className="tovrane-templates-trigger"
        data-compact={isNarrow}
        onPress={() => experience?.openTemplates()}
      >
        <LayoutTemplate />
        {!isNarrow && t('app.shell.templates')}
      </Button>
      <Tooltip.Content placement="end">{t('app.shell.templates')}</Tooltip.Content>
    </Tooltip>
  );
}
