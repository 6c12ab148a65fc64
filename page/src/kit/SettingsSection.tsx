import type { ReactNode } from 'react';

interface SettingsSectionProps {
  title: string;
  /** Beside the title, for all of the rows. */
  action?: ReactNode;
  children: ReactNode;
}

/** Rows that belong together, under their caption. */
export function SettingsSection({ title, action, children }: SettingsSectionProps) {
  return (
    <section className="tovrane-settings-section">
      <div className="mb-2 flex items-center justify-between gap-4 px-4">
        <h3 className="text-xs font-medium text-muted">{title}</h3>
        {action}
      </div>
      <div className="tovrane-settings-surface flex flex-col divide-y divide-separator rounded-[22px] bg-surface shadow-surface">
        {children}
      </div>
    </section>
  );
}
