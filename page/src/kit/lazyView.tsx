import { lazy, Suspense, type ComponentType } from 'react';

/** A view whose code is fetched when it is first drawn: most days pass without most of them. */
export function lazyView<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ComponentType<Props> {
  const View = lazy(async () => ({ default: await load() })) as unknown as ComponentType<Props>;
  return (props: Props) => (
    <Suspense>
      <View {...props} />
    </Suspense>
  );
}
