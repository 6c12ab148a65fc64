// Every schema takes zod from here. In its usual mode zod probes `new Function`
// on first use, which the page's content policy forbids.
import { z } from 'zod';

z.config({ jitless: true });

export { z };

/** A list that goes without those of its items that can't be read. */
export const readableItems = <Schema extends z.ZodType>(item: Schema) =>
  z.array(z.unknown()).transform((items) =>
    items.flatMap((each): z.output<Schema>[] => {
      const parsed = item.safeParse(each);
      return parsed.success ? [parsed.data] : [];
    }),
  );
