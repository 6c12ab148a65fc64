import { isRtlLocale } from '@tovrane/shared/locale';
import { useEffect, useRef, useState, type KeyboardEvent, type PointerEvent } from 'react';
import { useLocale } from '../text/translation';

interface PaneSashProps {
  /** The side of the window on which its pane stands. */
  side: 'start' | 'end';
  value: number;
  min: number;
  max: number;
  label: string;
  onResize(width: number): void;
}

const STEP = 16;

/** The line between a pane and the main column: dragged, or moved with the arrow keys. */
export function PaneSash({ side, value, min, max, label, onResize }: PaneSashProps) {
  // Which way the pane grows: 1 to the right, -1 to the left.
  const growth = (side === 'start') === isRtlLocale(useLocale()) ? -1 : 1;
  const [isDragging, setDragging] = useState(false);
  const stopDrag = useRef<() => void>(undefined);
  useEffect(() => () => stopDrag.current?.(), []);

  const resize = (width: number) => onResize(Math.min(Math.max(width, min), max));

  function startDrag(press: PointerEvent) {
    if (press.button !== 0) return;
    press.preventDefault();
    const drag = new AbortController();
    const end = () => {
      drag.abort();
      setDragging(false);
    };
    stopDrag.current = () => drag.abort();
    const listen = { signal: drag.signal };
    window.addEventListener(
      'pointermove',
      (move) => resize(value + (move.clientX - press.clientX) * growth),
      listen,
    );
    window.addEventListener('pointerup', end, listen);
    window.addEventListener('pointercancel', end, listen);
    setDragging(true);
  }

  function onKeyDown(press: KeyboardEvent) {
    const step = press.shiftKey ? 2 * STEP : STEP;
    const width = {
      Home: min,
      End: max,
      ArrowRight: value + step * growth,
      ArrowLeft: value - step * growth,
    }[press.key];
    if (width === undefined) return;
    press.preventDefault();
    resize(width);
  }

  return (
    <div
      role="separator"
      aria-orientation="vertical"
      aria-label={label}
      aria-valuemin={min}
      aria-valuemax={max}
      aria-valuenow={Math.round(value)}
      tabIndex={0}
      data-pane-sash={side}
      data-dragging={isDragging || undefined}
      className="tovrane-pane-sash"
      onPointerDown={startDrag}
      onKeyDown={onKeyDown}
    />
  );
}
