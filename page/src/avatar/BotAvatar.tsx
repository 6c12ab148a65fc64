import type { BotStatus } from '@tovrane/shared/enums';
import type { AvatarShape } from '@tovrane/shared/models';
import { mascotActivity } from './mascotTraits';
import { Photo } from './Photo';
import { ShapeMascot } from './ShapeMascot';

/** What a drawing needs of a bot; records, template bots and profile drafts all have it. */
export interface AvatarSubject {
  name: string;
  avatarColor: string;
  avatarShape?: AvatarShape | null;
  avatarUrl?: string | null;
}

const AVATAR_SIZE_CLASSES = {
  xs: 'size-8',
  collapsed: 'size-8.5',
  row: 'size-10.5',
  header: 'size-13',
  sm: 'size-6',
  md: 'size-16',
  lg: 'size-30',
} as const;

export type AvatarSize = keyof typeof AVATAR_SIZE_CLASSES;

interface BotAvatarProps {
  bot: AvatarSubject;
  size?: AvatarSize;
  status?: BotStatus | null;
  /** Shows a ring while acting and dots while thinking; on for `md` and `lg`. */
  detail?: boolean;
}

/** A bot as it is drawn everywhere. It says nothing to a screen reader: name the bot beside it. */
export function BotAvatar({
  bot,
  size = 'sm',
  status,
  detail = size === 'md' || size === 'lg',
}: BotAvatarProps) {
  return (
    <span aria-hidden="true" className={`${AVATAR_SIZE_CLASSES[size]} relative flex shrink-0`}>
      <Photo url={isShowable(bot.avatarUrl) ? bot.avatarUrl : undefined}>
        <ShapeMascot
          name={bot.name}
          color={bot.avatarColor}
          shape={bot.avatarShape}
          activity={mascotActivity(status)}
          detail={detail}
        />
      </Photo>
    </span>
  );
}

/**
 * The page's policy would refuse other addresses, with an error in the log for every row. A drawing
 * could refer to itself without end, and the window would stand still.
 */
function isShowable(url: string | null | undefined): url is string {
  return /^data:image\/(?!svg)/i.test(url ?? '');
}
