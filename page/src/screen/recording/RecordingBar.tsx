import { Button } from '@heroui/react';
import type { BotRecording } from '../../live/recordings';
import { useT } from '../../text/translation';
import { recordingCardState, type RecordingCardAction } from './recordingCardState';

const LOOKS = { primary: 'secondary', quiet: 'ghost', danger: 'danger-soft' } as const;

interface RecordingBarProps {
  recording: BotRecording | undefined;
  isLive: boolean;
  onAction: Record<RecordingCardAction['kind'], () => void>;
}

/** Teaches the bot a task by showing it once, and tells what became of that. */
export function RecordingBar({ recording, isLive, onAction }: RecordingBarProps) {
  const t = useT();
  const { indicator, label, counter, message, actions } = recordingCardState(recording, isLive, t);
  if (!recording && actions.length === 0) return null;
  return (
    <div className="window-no-drag flex min-w-0 items-center gap-2 text-sm">
      {indicator && <span className="tovrane-recording-dot" />}
      {label && <span className="font-medium">{label}</span>}
      {counter && <span className="whitespace-nowrap text-muted tabular-nums">{counter}</span>}
      {message && (
        <span role="status" title={message} className="min-w-0 truncate text-muted">
          {message}
        </span>
      )}
      {actions.map(({ kind, label: name, emphasis, disabled }) => (
        <Button
          key={kind}
          size="sm"
          variant={LOOKS[emphasis]}
          isDisabled={disabled}
          onPress={onAction[kind]}
        >
          {name}
        </Button>
      ))}
    </div>
  );
}
