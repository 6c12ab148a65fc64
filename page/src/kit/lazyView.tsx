import { lazy, Suspense, type ComponentType } from 'react';

/** A view whose code is fetched when it is first drawn: most days pass without most of them. */
export function lazyView(load: () => Promise<ComponentType>): ComponentType {
  const View = lazy(async () => ({ default: await load() }));
  return () => (
    <Suspense>
      <View />
    </Suspense>
  );
}
