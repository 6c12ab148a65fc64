import { CircleAlert } from 'lucide-react';

/** What went wrong, beside what it went wrong with. */
export function FailureLine({ text }: { text: string | null | undefined }) {
  if (!text) return null;
  return (
    <p role="alert" className="mt-3 flex items-start gap-2 text-sm text-danger">
      <CircleAlert aria-hidden className="mt-0.5 size-4 shrink-0" />
      <span dir="auto">{text}</span>
    </p>
  );
}
