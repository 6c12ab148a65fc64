import { useAccountSettingsBusy } from '../../account/accountSettings';
import { SearchableSelect, type SelectOption } from '../../kit/SearchableSelect';
import { SettingsRow } from '../../kit/SettingsRow';

interface AccountSettingRowProps {
  label: string;
  description: string;
  error: string | null;
  value: string;
  items: readonly SelectOption[];
  searchPlaceholder: string;
  emptyText: string;
  onChange(id: string): void;
  onOpen?(): void;
}

/** A choice that the orchestrator keeps: it rests while any of them is being read or saved. */
export function AccountSettingRow({
  label,
  description,
  error,
  ...select
}: AccountSettingRowProps) {
  return (
    <SettingsRow
      label={label}
      description={
        <>
          {description}
          {error && (
            <span role="alert" className="text-danger">
              {' '}
              {error}
            </span>
          )}
        </>
      }
      control={<SearchableSelect {...select} label={label} isDisabled={useAccountSettingsBusy()} />}
    />
  );
}
