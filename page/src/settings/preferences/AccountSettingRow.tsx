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
          <SettingErrorText text={error} />
        </>
      }
      control={<SearchableSelect {...select} label={label} isDisabled={useAccountSettingsBusy()} />}
    />
  );
}

const SettingErrorText = ({ text }: { text: string | null }) =>
  text && (
    <span role="alert" className="text-danger">
      {' '}
      {text}
    </span>
  );
