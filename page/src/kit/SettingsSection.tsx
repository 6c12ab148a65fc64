import type { ReactNode } from 'react';

/** Rows that belong together, under their caption. */
export function SettingsSection({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="tovrane-settings-section">
      <h3 className="mb-2 px-4 text-xs font-medium text-muted">{title}</h3>
      <div className="tovrane-settings-surface flex flex-col divide-y divide-separator rounded-[22px] bg-surface shadow-surface">
        {children}
      </div>
    </section>
  );
}
