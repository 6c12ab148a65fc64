import { Search, SearchX } from 'lucide-react';
import { useState } from 'react';
import { useComposerDrafts } from '../chat/composerDrafts';
import { CommandPalette } from '../kit/CommandPalette';
import { EmptyState } from '../kit/EmptyState';
import { FailureLine } from '../kit/FailureLine';
import { RetryButton } from '../kit/RetryButton';
import { Segment } from '../kit/Segment';
import { useRoomDialogs } from '../navigation/DialogsContext';
import { useRoomNavigation } from '../navigation/NavigationContext';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';
import type { SearchChoice } from '../work/model/searchChoice';
import { SearchResults } from './SearchResults';
import { SEARCH_SCOPES, useSearch, type SearchScope } from './useSearch';

/** As much as the orchestrator looks for at once. */
const QUERY_MAX = 200;

const SCOPE_LABELS: Record<SearchScope, MessageKey> = {
  all: 'work.search.all',
  tasks: 'work.search.tasks',
  files: 'work.search.files',
  chat: 'work.search.chat',
};

const SCOPES = Object.keys(SEARCH_SCOPES) as SearchScope[];

/** One search over the work and every conversation. */
export function SearchPalette() {
  const t = useT();
  const { searchQuery, setSearchQuery } = useRoomDialogs();
  const { goTo } = useRoomNavigation();
  const { focus } = useComposerDrafts();
  const [asked, setAsked] = useState(searchQuery);
  const [query, setQuery] = useState(searchQuery ?? '');
  const [scope, setScope] = useState<SearchScope>('all');
  if (searchQuery !== asked) {
    setAsked(searchQuery);
    if (searchQuery !== null) setQuery(searchQuery);
  }
  const isOpen = searchQuery !== null;
  const { results, isCurrent, failure, retry } = useSearch(query, scope, isOpen);
  const text = query.trim();
  const close = () => setSearchQuery(null);

  function choose(choice: SearchChoice) {
    close();
    goTo(choice);
    if (choice.kind === 'message') focus(choice.botId);
  }

  const label = t('work.searchPalette.searchEverything');
  const searchResultCount =
    results && Object.values(results).reduce((sum, hits) => sum + hits.length, 0);
  return (
    <CommandPalette>
      <CommandPalette.Backdrop
        variant="blur"
        isOpen={isOpen}
        onOpenChange={(opens) => !opens && close()}
      >
        <CommandPalette.Container className="pt-[12vh]">
          <CommandPalette.Dialog
            aria-label={label}
            inputValue={query}
            onInputChange={setQuery}
            // Every hit matches, though perhaps not by its title.
            filter={() => true}
            className="w-[min(560px,92vw)] max-w-none"
          >
            <CommandPalette.InputGroup aria-label={label}>
              <CommandPalette.InputGroupPrefix>
                <Search aria-hidden className="size-4" />
              </CommandPalette.InputGroupPrefix>
              <CommandPalette.InputGroupInput
                maxLength={QUERY_MAX}
                placeholder={t('work.searchPalette.searchTasksGoalsFilesAnd')}
              />
              <CommandPalette.InputGroupClearButton aria-label={t('work.viewSearch.clearSearch')} />
            </CommandPalette.InputGroup>
            {(text || scope !== 'all') && (
              <Segment
                aria-label={t('work.searchPalette.searchIn')}
                size="sm"
                selectedKey={scope}
                onSelectionChange={(key) => setScope(key as SearchScope)}
                className="mx-4 mt-3 shrink-0"
              >
                {SCOPES.map((id) => (
                  <Segment.Item key={id} id={id}>
                    {t(SCOPE_LABELS[id])}
                  </Segment.Item>
                ))}
              </Segment>
            )}
            {failure ? (
              <div className="flex items-center justify-between gap-2 px-4 pt-2 pb-4 *:mt-0">
                <FailureLine text={failure} />
                <RetryButton onRetry={retry} />
              </div>
            ) : (
              results &&
              (searchResultCount !== 0 ? (
                <SearchResults label={label} results={results} onChoose={choose} />
              ) : (
                isCurrent && (
                  <EmptyState className="py-10">
                    <EmptyState.Header>
                      <EmptyState.Media variant="icon">
                        <SearchX />
                      </EmptyState.Media>
                      <EmptyState.Title>
                        {t('work.search.nothingFound', { query: text })}
                      </EmptyState.Title>
                    </EmptyState.Header>
                  </EmptyState>
                )
              ))
            )}
          </CommandPalette.Dialog>
        </CommandPalette.Container>
      </CommandPalette.Backdrop>
    </CommandPalette>
  );
}
