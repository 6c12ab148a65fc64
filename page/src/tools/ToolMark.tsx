/*
 * Draws the picture beside a tool's title: the artwork or, where that is missing or empty, the
 * icon of its kind. Both are hidden from screen readers.
 */
import { TOOL_KIND_ICONS, type ToolMarkKind } from './model/toolIcons';

interface ToolMarkProps {
  kind: ToolMarkKind;
  /** The address of a picture, which says more than the kind does. */
  artwork?: string | undefined;
  variant: 'card' | 'line';
}

export function ToolMark({ kind, artwork, variant }: ToolMarkProps) {
  const isCard = variant === 'card';
  if (artwork) {
    // Artwork is larger than an icon: 32 against 20 on a card.
    const size = isCard ? 32 : 20;
    return (
      <span className="tovrane-tool-mark" data-variant={variant}>
        <img src={artwork} alt="" aria-hidden="true" width={size} height={size} />
      </span>
    );
  }
  const Icon = TOOL_KIND_ICONS[kind];
  return (
    <span className="tovrane-tool-icon" data-variant={variant}>
      <Icon aria-hidden="true" size={isCard ? 20 : 16} strokeWidth={1.6} />
    </span>
  );
}
