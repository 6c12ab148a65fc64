import { BotAvatar, type AvatarSubject } from '../avatar/BotAvatar';

/** A bot as part of a line. */
export const BotName = ({ bot, className = '' }: { bot: AvatarSubject; className?: string }) => (
  <span className={`flex min-w-0 items-center gap-1.5 ${className}`}>
    <BotAvatar bot={bot} size="sm" />
    <span className="truncate">{bot.name}</span>
  </span>
);
