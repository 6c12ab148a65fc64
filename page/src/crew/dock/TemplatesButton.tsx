import { Button, Tooltip } from '@heroui/react';
import { LayoutTemplate } from 'lucide-react';
import { memo } from 'react';
import { useT } from '../../text/translation';

interface TemplatesButtonProps {
  isNarrow: boolean;
  onPress(): void;
}

export const TemplatesButton = memo(function TemplatesButton({
  isNarrow,
  onPress,
}: TemplatesButtonProps) {
  const t = useT();
  return (
    <Tooltip delay={400} isDisabled={!isNarrow}>
      <Button
        fullWidth={!isNarrow}
        isIconOnly={isNarrow}
        variant="ghost"
        aria-label={t('app.shell.templates')}
        className="tovrane-templates-trigger"
        data-compact={isNarrow}
        onPress={() => onPress()}
      >
        <LayoutTemplate />
        {!isNarrow && t('app.shell.templates')}
      </Button>
      <Tooltip.Content placement="end">{t('app.shell.templates')}</Tooltip.Content>
    </Tooltip>
  );
});
