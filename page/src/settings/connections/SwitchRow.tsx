import { Switch } from '../../kit/Switch';

interface SwitchRowProps {
  label: string;
  hint: string;
  isSelected: boolean;
  isDisabled: boolean;
  onChange(isSelected: boolean): void;
}

/** A switch that says beside itself what it means. */
export function SwitchRow({ label, hint, ...choice }: SwitchRowProps) {
  return (
    <Switch {...choice} isAtEnd className="gap-4">
      <span className="min-w-0">
        <span className="block text-sm">{label}</span>
        <span className="block text-xs font-normal text-pretty text-muted">{hint}</span>
      </span>
    </Switch>
  );
}
