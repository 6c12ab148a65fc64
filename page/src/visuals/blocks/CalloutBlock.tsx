import type { VisualCalloutBlock, VisualTone } from '@tovrane/shared/visuals';
import { CircleAlert, CircleCheck, Info, TriangleAlert, type LucideIcon } from 'lucide-react';

interface ToneLook {
  Icon: LucideIcon;
  iconClass: string;
  surfaceClass: string;
}

const TONES: Readonly<Record<VisualTone, ToneLook>> = {
  info: {
    Icon: Info,
    iconClass: 'text-accent-soft-foreground',
    surfaceClass: 'border-separator bg-surface-secondary',
  },
  success: {
    Icon: CircleCheck,
    iconClass: 'text-success',
    surfaceClass: 'border-success/25 bg-success/8',
  },
  warning: {
    Icon: TriangleAlert,
    iconClass: 'text-warning',
    surfaceClass: 'border-warning/30 bg-warning/10',
  },
  danger: {
    Icon: CircleAlert,
    iconClass: 'text-danger',
    surfaceClass: 'border-danger/25 bg-danger/8',
  },
};

export function CalloutBlock({ block }: { block: VisualCalloutBlock }) {
  const { tone, title, body, points = [] } = block;
  const { Icon, iconClass, surfaceClass } = TONES[tone];
  return (
    <section
      data-visual-block="callout"
      data-tone={tone}
      className={`flex gap-2.5 rounded-xl border p-3 ${surfaceClass}`}
    >
      <Icon aria-hidden className={`mt-0.5 size-4 shrink-0 ${iconClass}`} />
      <div className="flex min-w-0 flex-col gap-1 wrap-anywhere">
        <h3 className="text-sm font-semibold">
          <bdi>{title}</bdi>
        </h3>
        <p className="text-sm whitespace-pre-line">
          <bdi>{body}</bdi>
        </p>
        {points.length > 0 && (
          <ul className="mt-0.5 flex list-disc flex-col gap-0.5 ps-4 text-sm marker:text-muted">
            {points.map((point, index) => (
              // Points may repeat, and none of them moves.
              <li key={index}>
                <bdi>{point}</bdi>
              </li>
            ))}
          </ul>
        )}
      </div>
    </section>
  );
}
