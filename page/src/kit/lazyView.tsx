import { lazy, Suspense, type ComponentType } from 'react';
import { FaultBoundary } from './FaultBoundary';

interface LazyViewOptions {
  /** A fault in it shows nothing. */
  isSilent?: boolean;
  /** What stands below comes together with it, at the nearest `Suspense`, and need not make room. */
  isAwaited?: boolean;
}

/** A view whose code is fetched when it is first drawn: most days pass without most of them. */
export function lazyView<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  { isSilent, isAwaited }: LazyViewOptions = {},
): ComponentType<Props> {
  const View = lazy(async () => ({ default: await load() })) as unknown as ComponentType<Props>;
  return (props: Props) => (
    <FaultBoundary isSilent={isSilent}>
      {isAwaited ? (
        <View {...props} />
      ) : (
        <Suspense>
          <View {...props} />
        </Suspense>
      )}
    </FaultBoundary>
  );
}
