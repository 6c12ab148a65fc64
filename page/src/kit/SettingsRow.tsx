import type { ReactNode } from 'react';

interface SettingsRowProps {
  label: string;
  description?: ReactNode;
  control?: ReactNode;
  /** Puts the control under the label, where it has the whole width. */
  stacked?: boolean;
  /** The control's element id. */
  htmlFor?: string;
}

/** One thing to choose or to read. */
export function SettingsRow({
  label,
  description,
  control,
  stacked = false,
  htmlFor,
}: SettingsRowProps) {
  return (
    <div
      className={`flex min-h-13 px-4 py-3 ${stacked ? 'flex-col gap-3' : 'items-center gap-4 max-sm:flex-wrap'}`}
    >
      <div className={`min-w-0 flex-1 ${stacked ? '' : 'max-sm:min-w-48'}`}>
        {htmlFor ? <label htmlFor={htmlFor}>{label}</label> : <span>{label}</span>}
        {description && <p className="text-sm text-pretty text-muted">{description}</p>}
      </div>
      {control}
    </div>
  );
}
