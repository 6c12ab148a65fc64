/*
 * Lets a person pick the language of the page or follow the system. The choice is applied locally
 * and also saved to the account.
 */
import { isSupportedLocale } from '@tovrane/shared/locale';
import { useMemo } from 'react';
import { setLanguagePreference, useLanguagePreference } from '../../preferences/language';
import { AVAILABLE_LOCALES } from '../../text/localeLoaders';
import { useLocale, useT } from '../../text/translation';
import { AccountSettingRow } from './AccountSettingRow';
import { languageOptions, SYSTEM_LANGUAGE } from './languageOptions';
import { useSaveAccountSetting } from './useSaveAccountSetting';

export function LanguageRow() {
  const t = useT();
  const locale = useLocale();
  const chosen = useLanguagePreference();
  const { error, save } = useSaveAccountSetting();
  const items = useMemo(() => languageOptions(AVAILABLE_LOCALES, locale, t), [locale, t]);

  // Switches the page before the request is done, and goes back to the choice that held at render
  // time if save returns false. No try is needed, as save catches a failed request itself. An id
  // that isn't a supported locale, such as 'system', becomes null.
  async function choose(id: string) {
    const language = isSupportedLocale(id) ? id : null;
    void setLanguagePreference(language);
    if (!(await save({ language }))) void setLanguagePreference(chosen);
  }

  return (
    <AccountSettingRow
      label={t('settings.language.label')}
      description={t('settings.language.description')}
      error={error}
      value={chosen ?? SYSTEM_LANGUAGE}
      items={items}
      searchPlaceholder={t('settings.language.search')}
      emptyText={t('settings.language.empty')}
      onChange={choose}
    />
  );
}
