/** The colours offered for a bot; any other is drawn just as well. */
export const AVATAR_COLORS = [
  '#e8590c',
  '#f03e3e',
  '#d6336c',
  '#ae3ec9',
  '#4c6ef5',
  '#1098ad',
  '#2f9e44',
  '#8d6e4e',
] as const;

/** The colour of a new bot. */
export const DEFAULT_AVATAR_COLOR = AVATAR_COLORS[4];
