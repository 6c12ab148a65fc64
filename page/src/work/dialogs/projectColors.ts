import type { Project } from '@tovrane/shared/work';

export const PROJECT_COLORS = [
  '#4F46E5',
  '#0891B2',
  '#16A34A',
  '#CA8A04',
  '#DC2626',
  '#DB2777',
  '#7C3AED',
  '#475569',
] as const;

/** One that no project has yet, as long as there is any. */
export function nextProjectColor(projects: readonly Pick<Project, 'color'>[]): string {
  const taken = new Set(projects.map(({ color }) => color.toUpperCase()));
  return (
    PROJECT_COLORS.find((color) => !taken.has(color)) ??
    PROJECT_COLORS[projects.length % PROJECT_COLORS.length]!
  );
}
