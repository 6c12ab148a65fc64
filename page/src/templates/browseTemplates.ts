/*
 * Narrows the template library down to what the browse view asks for: kind, category and query
 * must all match, and the library's order is kept.
 */
import { templateMatchesQuery, type Template } from '@tovrane/shared/templates';

export interface BrowseState {
  kind: Template['kind'];
  query: string;
  /** Empty stands for all. */
  category: string;
}

export const INITIAL_BROWSE_STATE: BrowseState = { kind: 'crew', query: '', category: '' };

export const filterTemplates = (
  templates: readonly Template[],
  { kind, query, category }: BrowseState,
): Template[] =>
  templates.filter(
    (template) =>
      template.kind === kind &&
      (category === '' || template.category === category) &&
      templateMatchesQuery(template, query),
  );

/**
 * Taken from crews alone, each once, in order of first appearance; a category that only bots have
 * is left out.
 */
export const templateCategories = (templates: readonly Template[]): string[] => [
  ...new Set(templates.filter(({ kind }) => kind === 'crew').map(({ category }) => category)),
];
