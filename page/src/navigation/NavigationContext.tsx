import { createContext, useContext, useEffect, useMemo, type ReactNode } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { useApiClient } from '../api/ApiClientContext';
import { listDeliverables } from '../api/work';
import { readLocalText, writeLocalText } from '../store/localText';
import type { SearchChoice } from '../work/model/searchChoice';
import { useExperience } from './ExperienceContext';
import {
  railCollapsed,
  startingPlace,
  placeSteps,
  workDetailOpen,
  type RoomPlace,
} from './roomPlace';
import { useSession } from './SessionContext';
import { useTransitions, type Operations } from './useTransitions';

interface Navigation extends Omit<RoomPlace, 'rail'>, Operations<RoomPlace, typeof placeSteps> {
  railCollapsed: boolean;
  /** A task, a deliverable or a goal stands open in the rail. */
  workDetailOpen: boolean;
}

const NavigationContext = createContext<Navigation | null>(null);

/** Where the person is in the room, and the ways to get elsewhere. */
export function useNavigation(): Navigation {
  const navigation = useContext(NavigationContext);
  if (!navigation) throw new Error('useNavigation works only inside the room.');
  return navigation;
}

export function NavigationProvider({ children }: { children: ReactNode }) {
  const userId = useSession().user.id;
  const client = useApiClient();
  const experience = useExperience();
  const [place, operations] = useTransitions(placeSteps, () =>
    startingPlace({
      selectedId: readLocalText(selectedBotKey(userId)),
      railCollapsed: readFlag(railCollapsedKey(userId)),
      welcoming: experience?.assistant?.onboarding.welcomeSeen === false,
    }),
  );

  const { selectedId } = place;
  useEffect(() => {
    if (selectedId !== null) writeLocalText(selectedBotKey(userId), selectedId);
  }, [userId, selectedId]);

  const isDetailOpen = workDetailOpen(place);
  useEscape(isDetailOpen, operations.closeWorkDetail);

  const navigation = useMemo<Navigation>(() => {
    const { rail: _rail, ...shown } = place;
    const isCollapsed = railCollapsed(place);
    return {
      ...shown,
      ...operations,
      railCollapsed: isCollapsed,
      workDetailOpen: isDetailOpen,
      toggleRail() {
        writeLocalText(railCollapsedKey(userId), String(!isCollapsed));
        operations.toggleRail();
      },
      goTo(choice) {
        operations.goTo(choice);
        if (choice.kind === 'deliverable') {
          void findDeliverable(client, choice).then(
            (found) => found && operations.setSelectedDeliverable(found),
          );
        }
      },
    };
  }, [place, operations, isDetailOpen, userId, client]);
  return <NavigationContext value={navigation}>{children}</NavigationContext>;
}

const selectedBotKey = (userId: string) => `tovrane.selected-bot.${userId}`;
const railCollapsedKey = (userId: string) => `tovrane.rail-collapsed.${userId}`;

function readFlag(key: string): boolean | null {
  const text = readLocalText(key);
  return text === 'true' ? true : text === 'false' ? false : null;
}

/** A hit only names its deliverable; the record comes from the list that it must be in. */
async function findDeliverable(
  client: ApiClient,
  { id, taskId, goalId, botId }: Extract<SearchChoice, { kind: 'deliverable' }>,
) {
  const owner = taskId ? { taskId } : goalId ? { goalId } : botId ? { botId } : {};
  try {
    const { items } = await listDeliverables(client, { ...owner, limit: 100 });
    return items.find((item) => item.id === id);
  } catch {
    return undefined;
  }
}

/** Escape anywhere but in a text, unless something nearer has taken it. */
function useEscape(isActive: boolean, onEscape: () => void) {
  useEffect(() => {
    if (!isActive) return undefined;
    const listener = (press: KeyboardEvent) => {
      if (press.key !== 'Escape' || press.defaultPrevented) return;
      const isTyping =
        press.target instanceof Element &&
        press.target.closest('input, textarea, select, [contenteditable="true"]');
      if (!isTyping) onEscape();
    };
    window.addEventListener('keydown', listener);
    return () => window.removeEventListener('keydown', listener);
  }, [isActive, onEscape]);
}
