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
    /** The record as JSON carries it. A record that the client would refuse fails here, by its name. */
    outgoing(name: string, schema: z.ZodType, record: unknown): unknown {
      const json: unknown = JSON.parse(JSON.stringify(record) ?? 'null');
      const result = schema.safeParse(json);
      if (!result.success) {
        throw new Error(`${name}: the contract refuses this.\n${z.prettifyError(result.error)}`);
      }
      return older ? withoutDefaults(schema, json) : json;
    },
  };
}

export type Wire = ReturnType<typeof createWire>;
