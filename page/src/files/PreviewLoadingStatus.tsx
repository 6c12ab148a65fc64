import { Spinner } from '../kit/Spinner';

export const PreviewLoadingStatus = ({ label }: { label: string }) => (
  <p role="status" className="flex items-center justify-center gap-2 text-sm">
    <Spinner color="current" />
    {label}…
  </p>
);
