import { useMemo, useState } from 'react';
import { useAccountProfile } from '../../account/accountSettings';
import { defaultTimezone } from '../../text/defaultTimezone';
import { listModels } from '../../api/bots';
import { useLoaded } from '../../api/useLoaded';
import { SettingsSection } from '../../kit/SettingsSection';
import { useLocale, useT } from '../../text/translation';
import { AccountSettingRow } from './AccountSettingRow';
import { codingModelOptions, INHERIT_CODING_MODEL } from './codingModelOptions';
import { DEVICE_TIMEZONE, timezoneOptions } from './timezoneOptions';
import { useSaveAccountSetting } from './useSaveAccountSetting';

export function BotsSection() {
  const t = useT();
  return (
    <SettingsSection title={t('settings.bots.title')}>
      <TimezoneRow />
      <CodingModelRow />
    </SettingsSection>
  );
}

function TimezoneRow() {
  const t = useT();
  const locale = useLocale();
  const chosenZone = useAccountProfile()?.timezone ?? null;
  const { error, save } = useSaveAccountSetting();
  // Held as state so that the times in the list don't shift with every render. onOpen sets a new
  // Date, which makes useMemo build the options again with the present time.
  const [now, setNow] = useState(() => new Date());
  const items = useMemo(
    () => timezoneOptions({ locale, deviceZone: defaultTimezone(), chosenZone, now }, t),
    [locale, chosenZone, now, t],
  );
  return (
    <AccountSettingRow
      label={t('settings.timezone.label')}
      description={t('settings.timezone.description')}
      error={error}
      value={chosenZone ?? DEVICE_TIMEZONE}
      items={items}
      searchPlaceholder={t('settings.timezone.search')}
      emptyText={t('settings.timezone.empty')}
      onChange={(id) => void save({ timezone: id === DEVICE_TIMEZONE ? null : id })}
      onOpen={() => setNow(new Date())}
    />
  );
}

function CodingModelRow() {
  const t = useT();
  const chosenId = useAccountProfile()?.codingModelId ?? null;
  const { error, save } = useSaveAccountSetting();
  const { value: list, reload } = useLoaded(listModels, 0);
  // Empty until the first answer is there. Opening the list loads the models again, so it doesn't
  // rest on what was known when the row appeared.
  const models = list?.models ?? [];
  return (
    <AccountSettingRow
      label={t('settings.codingModel.label')}
      description={t('settings.codingModel.description')}
      error={error}
      value={chosenId ?? INHERIT_CODING_MODEL}
      items={codingModelOptions(models, chosenId, {
        inherit: t('settings.codingModel.sameAsBot'),
        current: t('settings.codingModel.current'),
        unavailable: t('settings.codingModel.unavailable'),
      })}
      searchPlaceholder={t('settings.codingModel.search')}
      emptyText={t('settings.codingModel.empty')}
      onChange={(id) => void save({ codingModelId: id === INHERIT_CODING_MODEL ? null : id })}
      onOpen={() => void reload()}
    />
  );
}
