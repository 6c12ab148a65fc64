import type { SignedInUser } from '@tovrane/shared/bridge';
import { AccountAvatar } from '../avatar/AccountAvatar';
import { accountIdentity } from '../avatar/accountIdentity';
import { useT } from '../text/translation';

interface AccountSummaryProps {
  user: SignedInUser;
  /** Set larger, and as a heading, where it stands over a whole page. */
  isHeading?: boolean;
}

/** Who is signed in. The e-mail address isn't said twice when it stands for the name. */
export function AccountSummary({ user, isHeading = false }: AccountSummaryProps) {
  const t = useT();
  const { name, initials } = accountIdentity(user, t);
  const email = user.email.trim();
  const Name = isHeading ? 'h3' : 'p';
  return (
    <div className="flex min-w-0 flex-1 items-center gap-3">
      <AccountAvatar
        initials={initials}
        image={user.image}
        className={`tovrane-settings-account-avatar shrink-0 ${isHeading ? 'size-12 text-base' : 'size-10'}`}
      />
      <div className="min-w-0">
        <Name
          dir="auto"
          className={`truncate rtl:text-right ${isHeading ? 'text-lg font-semibold' : 'font-medium'}`}
        >
          {name}
        </Name>
        {email && email !== name && (
          <p data-selectable className="truncate text-sm text-muted">
            {email}
          </p>
        )}
      </div>
    </div>
  );
}
