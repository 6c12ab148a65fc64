import { createContext, useContext, type ComponentProps } from 'react';
import { joinClasses } from './classNames';

const SPACES = { compact: 'pb-2.5', comfortable: 'pb-4', spacious: 'pb-6' };
const MARKER_SIZES = { sm: 'size-2', md: 'size-2.5', lg: 'size-3' };
/** So that a marker stands at the middle of the first line of text. */
const RAIL_TOPS = { sm: 'pt-1.5', md: 'pt-[5px]', lg: 'pt-1' };
const MARKER_COLOURS = {
  default: 'bg-muted/50',
  complete: 'bg-success',
  current: 'bg-accent ring-4 ring-accent-soft',
  error: 'bg-danger',
  warning: 'bg-warning',
};

type Density = keyof typeof SPACES;
type Size = keyof typeof MARKER_SIZES;
type Status = keyof typeof MARKER_COLOURS;

const LookContext = createContext<{ density: Density; size: Size }>({
  density: 'compact',
  size: 'sm',
});
const StatusContext = createContext<Status>('default');

function TimelineRoot({
  density = 'compact',
  size = 'sm',
  className,
  ...props
}: ComponentProps<'ol'> & { density?: Density; size?: Size }) {
  return (
    <LookContext value={{ density, size }}>
      <ol data-slot="timeline" {...props} className={joinClasses('flex flex-col', className)} />
    </LookContext>
  );
}

const TimelineItem = ({
  status = 'default',
  className,
  ...props
}: ComponentProps<'li'> & { status?: Status }) => (
  <StatusContext value={status}>
    <li
      data-slot="timeline-item"
      data-status={status}
      aria-current={status === 'current' || undefined}
      {...props}
      className={joinClasses('group/item flex gap-3', className)}
    />
  </StatusContext>
);

function TimelineMarker({
  status,
  className,
  ...props
}: ComponentProps<'span'> & { status?: Status }) {
  const { size } = useContext(LookContext);
  const itemStatus = useContext(StatusContext);
  const shown = status ?? itemStatus;
  return (
    <span
      aria-hidden
      data-slot="timeline-marker"
      data-status={shown}
      {...props}
      className={joinClasses(
        'shrink-0 rounded-full',
        MARKER_SIZES[size],
        MARKER_COLOURS[shown],
        className,
      )}
    />
  );
}

const TimelineConnector = ({ className, ...props }: ComponentProps<'span'>) => (
  <span
    aria-hidden
    data-slot="timeline-connector"
    {...props}
    className={joinClasses('w-px flex-1 bg-border group-last/item:hidden', className)}
  />
);

function TimelineRail({ className, children, ...props }: ComponentProps<'div'>) {
  const { size } = useContext(LookContext);
  return (
    <div
      data-slot="timeline-rail"
      {...props}
      className={joinClasses(
        'flex w-3 shrink-0 flex-col items-center gap-1',
        RAIL_TOPS[size],
        className,
      )}
    >
      {children ?? (
        <>
          <TimelineMarker />
          <TimelineConnector />
        </>
      )}
    </div>
  );
}

function TimelineContent({ className, ...props }: ComponentProps<'div'>) {
  const { density } = useContext(LookContext);
  return (
    <div
      data-slot="timeline-content"
      {...props}
      className={joinClasses(
        'min-w-0 flex-1 text-sm group-last/item:pb-0',
        SPACES[density],
        className,
      )}
    />
  );
}

/** What happened, one thing under another. */
export const Timeline = Object.assign(TimelineRoot, {
  Item: TimelineItem,
  Rail: TimelineRail,
  Marker: TimelineMarker,
  Connector: TimelineConnector,
  Content: TimelineContent,
});
