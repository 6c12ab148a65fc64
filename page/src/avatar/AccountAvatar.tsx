import { Avatar } from '@heroui/react';

interface AccountAvatarProps {
  initials: string;
  image?: string;
  className?: string;
}

/** The person's picture, or their initials while there is none or it can't be loaded. */
export function AccountAvatar({ initials, image, className }: AccountAvatarProps) {
  return (
    <Avatar aria-hidden className={`bg-surface-tertiary text-muted ${className ?? ''}`}>
      {image && (
        <Avatar.Image
          key={image}
          src={image}
          alt=""
          referrerPolicy="no-referrer"
          draggable={false}
        />
      )}
      <Avatar.Fallback className="text-muted">{initials}</Avatar.Fallback>
    </Avatar>
  );
}
