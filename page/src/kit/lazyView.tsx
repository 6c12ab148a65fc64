import { lazy, Suspense, type ComponentType } from 'react';
import { FaultBoundary } from './FaultBoundary';

/** A view whose code is fetched when it is first drawn: most days pass without most of them. */
export function lazyView<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  { isSilent }: { isSilent?: boolean } = {},
): ComponentType<Props> {
  const View = lazy(async () => ({ default: await load() })) as unknown as ComponentType<Props>;
  return (props: Props) => (
    <FaultBoundary isSilent={isSilent}>
      <Suspense>
        <View {...props} />
      </Suspense>
    </FaultBoundary>
  );
}
