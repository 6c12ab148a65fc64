/*
 * Shows the switch for the bot work preference in a section of its own. The preference module both
 * supplies the value and takes the change; no account request is made here.
 */
import { SettingsRow } from '../../kit/SettingsRow';
import { SettingsSection } from '../../kit/SettingsSection';
import { Switch } from '../../kit/Switch';
import { setShowBotWork, useShowBotWork } from '../../preferences/showBotWork';
import { useT } from '../../text/translation';

/**
 * Ties the description's label to the switch, so that a click on the text toggles it too. It has
 * to be unique in the page.
 */
const SWITCH_ID = 'settings-show-bot-work';

export function ShowBotWorkRow() {
  const t = useT();
  const label = t('settings.general.showBotWork.label');
  return (
    <SettingsSection title={t('settings.general.conversations.title')}>
      <SettingsRow
        label={label}
        htmlFor={SWITCH_ID}
        description={
          <label htmlFor={SWITCH_ID}>{t('settings.general.showBotWork.description')}</label>
        }
        control={
          <Switch
            id={SWITCH_ID}
            aria-label={label}
            data-show-bot-work
            isSelected={useShowBotWork()}
            onChange={setShowBotWork}
          />
        }
      />
    </SettingsSection>
  );
}
