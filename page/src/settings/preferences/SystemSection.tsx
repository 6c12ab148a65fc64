/*
 * Lets a person choose the microphone. useAudioInputs keeps the list of devices up to date, and
 * MicrophoneRow puts it below an entry for the system's default, which is stored as null. Names
 * are asked for only when the menu opens; listing on mount and on device changes goes without
 * that.
 */
import { ListBox, Select } from '@heroui/react';
import { useCallback, useEffect, useState } from 'react';
import { SettingsRow } from '../../kit/SettingsRow';
import { SettingsSection } from '../../kit/SettingsSection';
import {
  listAudioInputs,
  setMicrophonePreference,
  useMicrophonePreference,
  type AudioInput,
} from '../../preferences/microphone';
import { useT } from '../../text/translation';

const SYSTEM_DEFAULT = 'system';

export function SystemSection() {
  const t = useT();
  return (
    <SettingsSection title={t('settings.system.title')}>
      <MicrophoneRow />
    </SettingsSection>
  );
}

/** Null until they have been listed once. */
function useAudioInputs() {
  const [inputs, setInputs] = useState<readonly AudioInput[] | null>(null);
  // A failed listing gives an empty array, not null, so the row takes it as listed and a chosen
  // microphone then counts as disconnected. The empty dependencies keep this function the same
  // across renders, so the effect below doesn't subscribe anew each time.
  const list = useCallback((askForNames: boolean) => {
    void listAudioInputs(undefined, { askForNames }).then(setInputs, () => setInputs([]));
  }, []);
  useEffect(() => {
    // The same function is added and removed, since removeEventListener only finds the very
    // reference that was added. Browsers leave mediaDevices undefined on pages outside a secure
    // context, hence the optional chaining.
    const relist = () => list(false);
    relist();
    navigator.mediaDevices?.addEventListener('devicechange', relist);
    return () => navigator.mediaDevices?.removeEventListener('devicechange', relist);
  }, [list]);
  return { inputs, list };
}

function MicrophoneRow() {
  const t = useT();
  const chosen = useMicrophonePreference();
  const { inputs, list } = useAudioInputs();
  // Also false before the first listing, which is why the description checks inputs as well before
  // it says that the microphone is disconnected.
  const isConnected = inputs?.some(({ id }) => id === chosen) ?? false;
  // An input without a name is numbered by its place among all inputs: the labels '', 'USB' and ''
  // give unnamed 1, USB and unnamed 3.
  const options = [
    { id: SYSTEM_DEFAULT, label: t('settings.microphone.systemDefault') },
    ...(inputs ?? []).map(({ id, label }, index) => ({
      id,
      label: label || t('settings.microphone.unnamed', { number: index + 1 }),
    })),
  ];
  const label = t('settings.microphone.label');

  return (
    <SettingsRow
      label={label}
      description={
        chosen && inputs && !isConnected
          ? t('settings.microphone.disconnected')
          : t('settings.microphone.description')
      }
      control={
        <Select
          aria-label={label}
          // One that isn't connected stays the value: only so can the default be chosen instead.
          value={chosen ?? SYSTEM_DEFAULT}
          placeholder={t('settings.microphone.systemDefault')}
          onChange={(id) => setMicrophonePreference(id === SYSTEM_DEFAULT ? null : String(id))}
          onOpenChange={(isOpen) => isOpen && list(true)}
          className="max-w-[min(340px,50vw)] min-w-0"
        >
          <Select.Trigger>
            <Select.Value className="truncate text-sm" />
            <Select.Indicator />
          </Select.Trigger>
          <Select.Popover placement="bottom end">
            <ListBox items={options}>
              {(option: { id: string; label: string }) => (
                <ListBox.Item id={option.id} textValue={option.label}>
                  {option.label}
                  <ListBox.ItemIndicator />
                </ListBox.Item>
              )}
            </ListBox>
          </Select.Popover>
        </Select>
      }
    />
  );
}
