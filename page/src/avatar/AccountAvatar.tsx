import { Photo } from './Photo';

interface AccountAvatarProps {
  initials: string;
  image?: string;
  className: string;
}

/** The person's picture, or their initials while there is none or it can't be loaded. */
export const AccountAvatar = ({ initials, image, className }: AccountAvatarProps) => (
  <span
    aria-hidden
    className={`grid shrink-0 place-items-center rounded-full bg-default font-medium text-muted ${className}`}
  >
    <Photo url={image}>{initials}</Photo>
  </span>
);
