import {
  createContext,
  Suspense,
  use,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type ReactNode,
} from 'react';

interface KeptProps {
  isHidden: boolean;
  children: ReactNode;
}

interface Sight {
  returned(): void;
  left(): void;
}

const WatchersContext = createContext<Set<Sight> | null>(null);

/**
 * Keeps all that stands and goes on in it while it is hidden: what was typed and opened, how far
 * somebody has read. Until it is seen again, it is not drawn and hears no news, though its effects
 * stay. So whatever in it waits for a change, or can be heard or go out by itself, needs `useSeen`.
 */
export function Kept({ isHidden, children }: KeptProps) {
  const [watchers] = useState(() => new Set<Sight>());
  const wasHidden = useRef(isHidden);
  useLayoutEffect(() => {
    if (isHidden === wasHidden.current) return;
    wasHidden.current = isHidden;
    for (const watcher of watchers) watcher[isHidden ? 'left' : 'returned']();
  }, [isHidden, watchers]);
  return (
    <WatchersContext value={watchers}>
      <Suspense>
        <Drawn isHidden={isHidden}>{children}</Drawn>
      </Suspense>
    </WatchersContext>
  );
}

const NEVER = new Promise<never>(() => {});

/** What waits is hidden by React, with its state and its effects, and its news wait with it. */
function Drawn({ isHidden, children }: KeptProps) {
  if (isHidden) use(NEVER);
  return children;
}

/**
 * For what stands in a `Kept`: the moments in which it is hidden and seen again, and not those in
 * which it comes and goes. Once it is hidden, the refs to its elements are empty.
 */
export function useSeen({ returned, left }: Partial<Sight>): void {
  const watchers = useContext(WatchersContext);
  const onReturned = useEffectEvent(() => returned?.());
  const onLeft = useEffectEvent(() => left?.());
  useEffect(() => {
    const watcher = { returned: () => onReturned(), left: () => onLeft() };
    watchers?.add(watcher);
    return () => void watchers?.delete(watcher);
  }, [watchers]);
}
