import type { VisualChecksBlock, VisualCheckStatus } from '@tovrane/shared/visuals';
import {
  CircleAlert,
  CircleCheck,
  CircleDashed,
  CircleSlash,
  CircleX,
  type LucideIcon,
} from 'lucide-react';
import { useT } from '../../text/translation';
import { useShortPaths } from '../useShortPaths';
import { Block } from './Block';

const STATUS_LOOKS: Readonly<Record<VisualCheckStatus, { Icon: LucideIcon; className: string }>> = {
  done: { Icon: CircleCheck, className: 'text-success' },
  warning: { Icon: CircleAlert, className: 'text-warning' },
  failed: { Icon: CircleX, className: 'text-danger' },
  pending: { Icon: CircleDashed, className: 'text-muted stroke-[1.5]' },
  skipped: { Icon: CircleSlash, className: 'text-muted stroke-[1.5]' },
};

export function ChecksBlock({ block }: { block: VisualChecksBlock }) {
  const shorten = useShortPaths();
  return (
    <Block kind="checks" title={block.title && shorten(block.title)}>
      <ul className="flex flex-col gap-1.5 text-sm">
        {block.items.map(({ label, result, status }, index) => {
          const isOpen = status === 'pending' || status === 'skipped';
          return (
            <li
              // Checks may share a label, and none of them moves.
              key={index}
              data-check-item
              data-check-status={status}
              className={`flex gap-2 ${isOpen ? 'text-muted' : ''}`}
            >
              <CheckStatusIcon status={status} />
              <span className="min-w-0 wrap-anywhere">
                <bdi>{shorten(label)}</bdi>
                {result && (
                  <span className={isOpen ? '' : 'text-foreground/75'}>
                    <span aria-hidden className="mx-1.5 inline-block text-muted rtl:-scale-x-100">
                      →
                    </span>
                    <bdi>{shorten(result)}</bdi>
                  </span>
                )}
              </span>
            </li>
          );
        })}
      </ul>
    </Block>
  );
}

function CheckStatusIcon({ status }: { status: VisualCheckStatus }) {
  const t = useT();
  const { Icon, className } = STATUS_LOOKS[status];
  return (
    <Icon
      role="img"
      aria-label={t(`visuals.checks.status.${status}`)}
      className={`mt-0.5 size-4 shrink-0 ${className}`}
    />
  );
}
