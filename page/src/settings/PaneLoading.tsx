import { Skeleton } from '@heroui/react';
import { RetryButton } from '../kit/RetryButton';
import { SettingsRow } from '../kit/SettingsRow';
import { SettingsSection } from '../kit/SettingsSection';

interface PaneLoadingProps {
  title: string;
  /** Read aloud while the pane waits. */
  label: string;
  /** Why there is nothing to wait for. */
  problem?: string | null;
  onRetry(): Promise<void>;
}

/** Stands in for a section until what it shows has arrived. */
export const PaneLoading = ({ title, label, problem, onRetry }: PaneLoadingProps) => (
  <SettingsSection title={title}>
    {problem ? (
      <SettingsRow
        label={problem}
        control={<RetryButton size="sm" variant="secondary" onRetry={onRetry} />}
      />
    ) : (
      <div role="status" aria-busy aria-label={label} className="flex flex-col gap-2 p-4">
        <Skeleton className="h-4 w-40 rounded-full" />
        <Skeleton className="h-3 w-64 rounded-full" />
      </div>
    )}
  </SettingsSection>
);
