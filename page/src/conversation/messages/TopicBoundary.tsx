import { Button, Separator } from '@heroui/react';
import { useT } from '../../text/translation';

/** What stands above it is out of the bot's mind. */
export function TopicBoundary({ onUndo }: { onUndo: () => void }) {
  const t = useT();
  return (
    <div
      data-topic-boundary
      title={t('transcript.topic.title')}
      className="group/topic relative my-2 flex items-center gap-3"
    >
      <Separator className="flex-1" />
      <span className="text-sm font-medium text-muted">{t('transcript.topic.new')}</span>
      <Button
        size="sm"
        variant="ghost"
        data-topic-undo
        onPress={onUndo}
        className="absolute inset-y-0 end-0 my-auto h-6 bg-surface px-2 text-muted opacity-0 transition-opacity group-hover/topic:opacity-100 focus-visible:opacity-100"
      >
        {t('transcript.topic.undo')}
      </Button>
      <Separator className="flex-1" />
    </div>
  );
}
