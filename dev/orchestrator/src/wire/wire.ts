// Every record goes out through here, whether a call asked for it or a frame brings it.
import { z } from '@tovrane/shared/zod';
import { withoutDefaults } from './withoutDefaults';

export interface WireSwitches {
  /** Leaves out every field that has a default, as an older orchestrator does that never had it. */
  olderRecords(on: boolean): void;
}

export function createWire() {
  let older = false;
  const switches: WireSwitches = {
    olderRecords(on) {
      older = on;
    },
  };
  return {
    switches,
    /**
     * The record as JSON carries it, with the fields that the contract lists and no others.
     * One that the client would refuse fails here, by its name.
     */
    outgoing(name: string, schema: z.ZodType, record: unknown): unknown {
      const result = schema.safeParse(asJson(record));
      if (!result.success) {
        throw new Error(`${name}: the contract refuses this.\n${z.prettifyError(result.error)}`);
      }
      const json = asJson(result.data);
      return older ? withoutDefaults(schema, json) : json;
    },
  };
}

export type Wire = ReturnType<typeof createWire>;

const asJson = (value: unknown): unknown => JSON.parse(JSON.stringify(value) ?? 'null');
