/*
 * Searches tasks, goals, projects, deliverables and chat messages for the words of one query. Each
 * group is narrowed first by project or bot, then goes through hits, which matches, sorts and cuts
 * it. Groups with longer text get an excerpt around the first match from excerptOf.
 */
import type { SearchResponse, SearchType } from '@tovrane/shared/work';
import { serve } from '../http/endpoint';
import { newestFirst } from '../work/views';
import type { Area, Services } from './area';

export function search({ state }: Services): Area {
  const endpoint = serve('GET /search', ({ query: { q, types, botId, projectId, limit } }) => {
    const words = q.toLowerCase().split(/\s+/);
    // Without a projectId everything passes. The filter serves tasks, goals and deliverables;
    // projects and messages are searched regardless of it.
    const inProject = (entry: { projectId: string | null }) =>
      !projectId || entry.projectId === projectId;

    /** The hits of one group: the entries of which `textOf` holds every word. */
    function hits<Entry extends { createdAt: Date }>(
      type: SearchType,
      entries: readonly Entry[],
      textOf: (entry: Entry) => string,
    ): Entry[] {
      if (types && !types.includes(type)) return [];
      // Words match as parts of words and in any order: "pond bun" finds "Bunting by the pond".
      // Both sides are in lower case by now.
      const matches = entries.filter((entry) => {
        const text = textOf(entry).toLowerCase();
        return words.every((word) => text.includes(word));
      });
      // The limit applies to each group by itself, after sorting, so a full group takes no room
      // from another.
      return newestFirst(matches).slice(0, limit);
    }

    // A message takes its botId from the thread that holds it, since the hits are no longer
    // grouped by thread.
    const messages = [...state.threads.values()]
      .filter((thread) => !botId || thread.botId === botId)
      .flatMap((thread) => thread.messages.map((message) => ({ ...message, botId: thread.botId })));

    // Titles are searched but excerpts come from the longer text alone, so a task found by its
    // title has a null excerpt. A message falls back to its first 120 characters instead.
    return {
      tasks: hits(
        'task',
        state.tasks.all.filter(inProject),
        ({ title, brief }) => `${title} ${brief ?? ''}`,
      ).map((task) => ({ ...task, excerpt: excerptOf(task.brief, words) })),
      goals: hits(
        'goal',
        state.goals.all.filter(inProject),
        ({ title, outcome }) => `${title} ${outcome ?? ''}`,
      ).map((goal) => ({ ...goal, excerpt: excerptOf(goal.outcome, words) })),
      projects: hits('project', state.projects.all, ({ name }) => name),
      deliverables: hits(
        'deliverable',
        state.deliverables.all.filter(inProject),
        ({ title, summary }) => `${title} ${summary ?? ''}`,
      ).map((entry) => ({ ...entry, excerpt: excerptOf(entry.summary, words) })),
      messages: hits('message', messages, ({ content }) => content).map((message) => ({
        ...message,
        excerpt: excerptOf(message.content, words) ?? message.content.slice(0, 120),
      })),
    } satisfies SearchResponse;
  });
  return { endpoints: [endpoint] };
}

/** The surroundings of the first match, with every match between "<<" and ">>". */
export function excerptOf(text: string | null, words: readonly string[]): string | null {
  // Signs with a meaning in patterns are escaped, so that "c++" is looked for as written and does
  // not break the expression.
  const literal = words.map((word) => word.replaceAll(/[.*+?^${}()|[\]\\]/g, '\\$&'));
  // replaceAll demands the g flag; search ignores it and still starts at the beginning.
  const pattern = new RegExp(literal.join('|'), 'gi');
  const first = text?.search(pattern) ?? -1;
  if (!text || first < 0) return null;
  const start = Math.max(0, first - 40);
  // With the first match at 60 in a text of 300, characters 20 to 159 are kept and both ends get
  // an ellipsis. The marks go in after cutting, so they are not cut themselves.
  const passage = text.slice(start, first + 100).replaceAll(pattern, (match) => `<<${match}>>`);
  return `${start > 0 ? '…' : ''}${passage}${first + 100 < text.length ? '…' : ''}`;
}
