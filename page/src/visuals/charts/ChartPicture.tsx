import './charts.css';
import type { ReactNode, Ref } from 'react';
import { joinClasses } from '../../kit/classNames';

interface ChartPictureProps {
  ref?: Ref<HTMLDivElement>;
  /** In units of the picture. */
  letterSize?: number;
  slot: string;
  width: number;
  height: number;
  ariaLabel: string;
  orientation?: string;
  className?: string;
  onPointerLeave(): void;
  /** Beside the point that the person looks at. */
  tooltip: ReactNode;
  children: ReactNode;
}

/** A chart as wide as its place, with room for a tooltip over it. */
export const ChartPicture = ({
  ref,
  letterSize,
  slot,
  width,
  height,
  ariaLabel,
  orientation,
  className,
  onPointerLeave,
  tooltip,
  children,
}: ChartPictureProps) => (
  <div
    ref={ref}
    data-slot={slot}
    data-orientation={orientation}
    className={joinClasses('relative @container', className)}
  >
    <svg
      role="img"
      aria-label={ariaLabel}
      viewBox={`0 0 ${width} ${height}`}
      className="tovrane-chart"
      style={{ fontSize: letterSize }}
      onPointerLeave={onPointerLeave}
    >
      {children}
    </svg>
    {tooltip}
  </div>
);
