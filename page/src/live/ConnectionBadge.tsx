import { Chip, Tooltip } from '@heroui/react';
import { useT } from '../text/translation';
import { liveStatusText } from './liveStatusText';
import type { LiveConnectionState } from './WsClient';

/** Tells that what is shown may be out of date; nothing while the connection is up. */
export function ConnectionBadge({ state }: { state: LiveConnectionState }) {
  useT(); // follows the language, which liveStatusText reads by itself
  if (state.status === 'connected') return null;
  const { label, detail, tone } = liveStatusText(state);
  return (
    <Tooltip delay={400}>
      <Tooltip.Trigger role="status" aria-label={label}>
        <Chip size="sm" variant="soft" color={tone}>
          {label}
        </Chip>
      </Tooltip.Trigger>
      <Tooltip.Content>{detail}</Tooltip.Content>
    </Tooltip>
  );
}
