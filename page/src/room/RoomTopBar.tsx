import { Button, Tooltip } from '@heroui/react';
import { Blocks, Search } from 'lucide-react';
import { useState } from 'react';
import { useSession } from '../account/SessionContext';
import { AccountAvatar } from '../avatar/AccountAvatar';
import { accountIdentity } from '../avatar/accountIdentity';
import { useRoomDialogs } from '../navigation/DialogsContext';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useWorkProjects } from '../navigation/WorkProjects';
import { useT } from '../text/translation';
import { AppUpdateButton } from './AppUpdateButton';
import { WorkNav } from './WorkNav';

const APP_WORDMARK = 'Tovrane';

export function RoomTopBar() {
  const t = useT();
  const { workView, openWorkView } = useRoomNavigation();
  const { attentionCount } = useWorkProjects();
  const { focusSearch, setPluginsOpen } = useRoomDialogs();
  return (
    <header className="tovrane-room-topbar window-drag">
      <span className="tovrane-wordmark">{APP_WORDMARK}</span>
      <WorkNav
        active={workView}
        attentionCount={attentionCount}
        onSelect={openWorkView}
        onCrew={() => openWorkView(null)}
      />
      <div className="tovrane-topbar-actions window-no-drag">
        <Button
          variant="ghost"
          size="sm"
          // HeroUI lets no such attribute through.
          render={(props) => <button {...props} aria-keyshortcuts="Meta+K Control+K" />}
          onPress={focusSearch}
        >
          <Search />
          <span className="max-[660px]:sr-only">{t('topbar.search')}</span>
        </Button>
        <Button
          variant="ghost"
          size="sm"
          aria-haspopup="dialog"
          onPress={() => setPluginsOpen(true)}
        >
          <Blocks />
          <span className="max-[660px]:sr-only">{t('topbar.plugins')}</span>
        </Button>
        <AppUpdateButton />
        <AccountButton />
      </div>
    </header>
  );
}

function AccountButton() {
  const t = useT();
  const { user } = useSession();
  const { settingsOpen, openSettings } = useRoomDialogs();
  // The focus comes back from the settings by itself, and nobody asks what the button is called.
  const [hasOpened, setOpened] = useState(false);
  const { name, initials } = accountIdentity(user, t);
  return (
    <Tooltip delay={400} isDisabled={hasOpened}>
      <Button
        variant="ghost"
        size="sm"
        isIconOnly
        aria-label={t('account.open', { name })}
        aria-haspopup="dialog"
        className="rounded-full"
        onPress={() => {
          setOpened(true);
          openSettings();
        }}
        onHoverStart={() => setOpened(false)}
        onBlur={() => setOpened(settingsOpen)}
      >
        <AccountAvatar initials={initials} image={user.image} className="size-7 text-xs" />
      </Button>
      <Tooltip.Content placement="bottom">{t('account.settings')}</Tooltip.Content>
    </Tooltip>
  );
}
