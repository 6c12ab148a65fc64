import { Spinner } from '@heroui/react';

export const PreviewLoadingStatus = ({ label }: { label: string }) => (
  <p role="status" className="flex items-center justify-center gap-2 text-sm">
    <Spinner size="sm" color="current" />
    {label}…
  </p>
);
