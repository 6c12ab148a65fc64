/*
 * Shows the steps of a timeline in the order in which the block lists them, with each step's
 * status turned into a state of the shared Timeline component.
 */
import type { VisualTimelineBlock, VisualTimelineStatus } from '@tovrane/shared/visuals';
import { Timeline } from '../../kit/Timeline';
import { Block } from './Block';

/**
 * The satisfies check makes a status without an entry here a type error, and as const keeps the
 * values as exact words rather than plain strings.
 */
const TIMELINE_STATE_BY_STATUS = {
  done: 'complete',
  active: 'current',
  upcoming: 'default',
  blocked: 'error',
} as const satisfies Record<VisualTimelineStatus, string>;

/**
 * A step without a status counts as upcoming and so gets the state “default”.
 */
export const TimelineBlock = ({ block }: { block: VisualTimelineBlock }) => (
  <Block kind="timeline" title={block.title}>
    <Timeline density="compact" size="sm">
      {block.items.map(({ date, title, detail, status = 'upcoming' }, index) => (
        // Steps may share a title, and none of them moves.
        <Timeline.Item key={index} status={TIMELINE_STATE_BY_STATUS[status]}>
          <Timeline.Rail />
          <Timeline.Content className="wrap-anywhere">
            <div className="flex flex-wrap items-baseline justify-between gap-x-3">
              <bdi className="font-medium">{title}</bdi>
              <bdi className="text-xs text-muted tabular-nums">{date}</bdi>
            </div>
            {detail && (
              <p className="text-muted">
                <bdi>{detail}</bdi>
              </p>
            )}
          </Timeline.Content>
        </Timeline.Item>
      ))}
    </Timeline>
  </Block>
);
