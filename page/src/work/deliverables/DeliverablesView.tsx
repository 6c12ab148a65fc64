import { Button } from '@heroui/react';
import { useEffect, useMemo, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { listGoals } from '../../api/work';
import { useCrewState } from '../../live/CrewContext';
import { useAnswer } from '../../live/useAnswer';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useT } from '../../text/translation';
import { useProjectById, useWorkScope } from '../frame/useWorkScope';
import { ViewSearch } from '../frame/ViewSearch';
import { WorkPane } from '../frame/WorkPane';
import { WorkBody, WorkEmptyState, WorkNoMatch } from '../frame/WorkStates';
import { DeliverableFilter } from './DeliverableFilter';
import { DeliverableRow } from './DeliverableRow';
import { deliverablesQuery, type DeliverableFilters } from './deliverablesQuery';
import { useDeliverables } from './useDeliverables';

const listAllGoals = (client: ApiClient) => listGoals(client);

/** What came of the work: every file, link and message that a bot handed over. */
export function DeliverablesView() {
  const t = useT();
  const { selectedDeliverable, openDeliverable } = useRoomNavigation();
  const { scope } = useWorkScope();
  const bots = useCrewState((crew) => crew.bots);
  const projectById = useProjectById();
  const goals = useAnswer(listAllGoals);
  const [filters, setFilters] = useState<DeliverableFilters>({
    goal: null,
    bot: null,
    kind: null,
    isUnfiledOnly: false,
  });
  const [search, setSearch] = useState('');
  const words = useSettled(search.trim());

  const query = useMemo(() => deliverablesQuery(scope, filters, words), [scope, filters, words]);
  const {
    items = [],
    isCurrent,
    total,
    failure,
    reload,
    isLoadingMore,
    loadMore,
  } = useDeliverables(query);

  function content() {
    if (items.length === 0) {
      const isFiltered = Object.keys(query).length > 0;
      return isFiltered ? <WorkNoMatch query={words} /> : <WorkEmptyState view="deliverables" />;
    }
    return (
      <div className="mx-auto w-full max-w-[1160px] px-4 pb-4">
        {total > 0 && (
          <p className="px-1 pb-2 text-sm text-muted">
            {t('work.deliverables.count', { count: total })}
          </p>
        )}
        <ul className="grid gap-3 @2xl:grid-cols-2 @5xl:grid-cols-3">
          {items.map((item) => (
            <li key={item.id} className="min-w-0">
              <DeliverableRow
                item={item}
                bot={bots.find(({ id }) => id === item.botId)}
                project={projectById.get(item.projectId ?? '')}
                isSelected={item.id === selectedDeliverable?.id}
                onOpen={openDeliverable}
              />
            </li>
          ))}
        </ul>
        {loadMore && (
          <Button
            variant="ghost"
            size="sm"
            isPending={isLoadingMore}
            className="mx-auto mt-4 flex"
            onPress={() => void loadMore()}
          >
            {t('work.deliverablesView.loadMore')}
          </Button>
        )}
      </div>
    );
  }

  return (
    <WorkPane
      view="deliverables"
      isColumn
      actions={
        <>
          <ViewSearch
            label={t('work.deliverablesView.searchDeliverables')}
            placeholder={t('work.deliverablesView.searchDeliverablesByNameOr')}
            value={search}
            onChange={setSearch}
          />
          <DeliverableFilter
            filters={filters}
            goals={Array.isArray(goals) ? goals : []}
            onChange={setFilters}
          />
        </>
      }
    >
      <WorkBody isLoaded={items.length > 0 || isCurrent} failure={failure} onRetry={reload}>
        {content()}
      </WorkBody>
    </WorkPane>
  );
}

/** The text once it has rested: not each letter is worth a question to the orchestrator. */
function useSettled(text: string): string {
  const [settled, setSettled] = useState(text);
  useEffect(() => {
    const rest = setTimeout(() => setSettled(text), 250);
    return () => clearTimeout(rest);
  }, [text]);
  return settled;
}
