import { useCallback, useEffect, useState, type RefObject } from 'react';
import {
  fitPaneLayout,
  loadPaneLayout,
  resizePane,
  savePaneLayout,
  type PaneLayout,
} from './paneLayout';

/** The panes' widths in this container: remembered on this computer, narrowed with the window. */
export function usePaneLayout(container: RefObject<HTMLElement | null>) {
  const [layout, setLayout] = useState(loadPaneLayout);
  const [containerWidth, setContainerWidth] = useState<number>();

  useEffect(() => {
    const element = container.current;
    if (!element) return undefined;
    const measure = () => {
      const width = Math.round(element.getBoundingClientRect().width) || undefined;
      setContainerWidth(width);
      // What a narrower window took from the panes a wider one does not give back.
      setLayout((current) => {
        const fitted = fitPaneLayout(current, width);
        return isSame(fitted, current) ? current : fitted;
      });
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, [container]);

  const { sidebarWidth, railWidth } = layout;
  useEffect(() => {
    savePaneLayout({ sidebarWidth, railWidth });
  }, [sidebarWidth, railWidth]);

  const resizeSidebar = useCallback(
    (width: number) => setLayout((now) => resizePane(now, 'sidebar', width, containerWidth)),
    [containerWidth],
  );
  const resizeRail = useCallback(
    (width: number) => setLayout((now) => resizePane(now, 'rail', width, containerWidth)),
    [containerWidth],
  );
  return { sidebarWidth, railWidth, resizeSidebar, resizeRail };
}

const isSame = (one: PaneLayout, other: PaneLayout) =>
  one.sidebarWidth === other.sidebarWidth && one.railWidth === other.railWidth;
