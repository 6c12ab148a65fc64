/**
 * Loads the same thing whenever it is asked to, also while earlier loads are still out. An
 * answer counts unless that of a later load is there already.
 */
export function createLoader<Value>(loader: {
  request: () => Promise<Value>;
  loaded: (value: Value) => void;
  failed: (error: unknown) => void;
}): () => Promise<void> {
  let started = 0;
  let newestLoaded = 0;
  return async () => {
    started += 1;
    const load = started;
    let value: Value;
    try {
      value = await loader.request();
    } catch (error) {
      if (load > newestLoaded) loader.failed(error);
      return;
    }
    if (load < newestLoaded) return;
    newestLoaded = load;
    loader.loaded(value);
  };
}
