// The widths of the room's two side panes, and how they give way to the window.
import { readLocalText, writeLocalText } from '../store/localText';

export interface PaneLayout {
  sidebarWidth: number;
  railWidth: number;
}

export type Pane = 'sidebar' | 'rail';

interface WidthBounds {
  min: number;
  max: number;
  default: number;
}

export const SIDEBAR_WIDTH_BOUNDS: WidthBounds = { min: 72, max: 360, default: 256 };
export const RAIL_WIDTH_BOUNDS: WidthBounds = { min: 300, max: 700, default: 456 };
const BOUNDS = { sidebar: SIDEBAR_WIDTH_BOUNDS, rail: RAIL_WIDTH_BOUNDS };

export const DEFAULT_PANE_LAYOUT: PaneLayout = {
  sidebarWidth: SIDEBAR_WIDTH_BOUNDS.default,
  railWidth: RAIL_WIDTH_BOUNDS.default,
};

const PANE_LAYOUT_STORAGE_KEY = 'tovrane.pane-layout.v1';

const MAIN_COLUMN = 400;
const GUTTER = 24;

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max);

function normalWidth(pane: Pane, width: number | undefined, fallback = BOUNDS[pane].default) {
  const { min, max } = BOUNDS[pane];
  return clamp(Number.isFinite(width) ? Math.round(width!) : fallback, min, max);
}

/** What a window of this width leaves for both panes; undefined while it isn't known. */
function roomForPanes(containerWidth: number | undefined): number | undefined {
  if (!containerWidth || !Number.isFinite(containerWidth) || containerWidth < 0) return undefined;
  return Math.max(0, Math.floor(containerWidth) - MAIN_COLUMN - GUTTER);
}

/** Narrows the panes to the window: the rail first, then the sidebar. */
export function fitPaneLayout(layout: Partial<PaneLayout>, containerWidth?: number): PaneLayout {
  const sidebarWidth = normalWidth('sidebar', layout.sidebarWidth);
  const railWidth = normalWidth('rail', layout.railWidth);
  const room = roomForPanes(containerWidth);
  if (room === undefined) return { sidebarWidth, railWidth };

  const excess = Math.max(0, sidebarWidth + railWidth - room);
  const fromRail = Math.min(excess, railWidth - RAIL_WIDTH_BOUNDS.min);
  const fromSidebar = Math.min(excess - fromRail, sidebarWidth - SIDEBAR_WIDTH_BOUNDS.min);
  return { sidebarWidth: sidebarWidth - fromSidebar, railWidth: railWidth - fromRail };
}

/** Gives one pane the width asked for, as far as the main column keeps its own. */
export function resizePane(
  layout: PaneLayout,
  pane: Pane,
  requestedWidth: number,
  containerWidth?: number,
): PaneLayout {
  const current = fitPaneLayout(layout);
  const [own, other] =
    pane === 'sidebar'
      ? [current.sidebarWidth, current.railWidth]
      : [current.railWidth, current.sidebarWidth];
  const { min, max } = BOUNDS[pane];
  const room = roomForPanes(containerWidth);
  const limit = room === undefined ? max : Math.min(max, Math.max(min, room - other));
  const width = clamp(normalWidth(pane, requestedWidth, own), min, limit);
  return pane === 'sidebar'
    ? { ...current, sidebarWidth: width }
    : { ...current, railWidth: width };
}

/** As they were left on this computer. */
export const loadPaneLayout = (): PaneLayout =>
  fitPaneLayout(parsePaneLayout(readLocalText(PANE_LAYOUT_STORAGE_KEY)) ?? {});

export const savePaneLayout = ({ sidebarWidth, railWidth }: PaneLayout) =>
  writeLocalText(PANE_LAYOUT_STORAGE_KEY, JSON.stringify({ sidebarWidth, railWidth }));

export function parsePaneLayout(text: string | null): Partial<PaneLayout> | null {
  if (text === null) return null;
  try {
    const stored: unknown = JSON.parse(text);
    if (typeof stored !== 'object' || stored === null || Array.isArray(stored)) return null;
    const { sidebarWidth, railWidth } = stored as Record<string, unknown>;
    return {
      ...(typeof sidebarWidth === 'number' && { sidebarWidth }),
      ...(typeof railWidth === 'number' && { railWidth }),
    };
  } catch {
    return null;
  }
}
