// The connectors paired on this computer, with their tokens, as one encrypted file.
import path from 'node:path';
import type { StorageFailure } from '@tovrane/shared/bridge';
import { CONNECTOR_TOKEN_PREFIX, LocalConnectorReportModeSchema } from '@tovrane/shared/connectors';
import { z } from '@tovrane/shared/zod';
import { NotBlankSchema, OrchestratorAddressSchema } from '../credentials/credentialBag';
import {
  createEncryptedFile,
  STORAGE_ERROR,
  type FileSystem,
  type StringEncryption,
} from '../credentials/encryptedFile';

const STORE_FILE_NAME = 'local-connectors.encrypted';

export const LocalConnectorEntrySchema = z.object({
  connectorId: NotBlankSchema,
  name: NotBlankSchema,
  /** The real path of the paired folder. */
  directory: NotBlankSchema,
  serverUrl: OrchestratorAddressSchema,
  token: z.string().startsWith(CONNECTOR_TOKEN_PREFIX).min(24),
  reportMode: LocalConnectorReportModeSchema,
  confirmInApp: z.boolean(),
  autoStart: z.boolean(),
});
export type LocalConnectorEntry = z.infer<typeof LocalConnectorEntrySchema>;

export interface LocalConnectorStore {
  list(): { status: 'ok'; connectors: LocalConnectorEntry[] } | StorageFailure;
  /**
   * Replaces the entry of the same connector. A damaged file is set aside under another name,
   * which is answered: no folder could ever be lent again.
   */
  upsert(entry: LocalConnectorEntry): { status: 'saved'; setAside?: string } | StorageFailure;
  remove(connectorId: string): { status: 'saved' } | StorageFailure;
}

interface LocalConnectorStoreOptions {
  safeStorage: StringEncryption;
  userDataPath: string;
  fileSystem?: FileSystem;
}

export function localConnectorStorePath(userDataPath: string): string {
  return path.join(userDataPath, STORE_FILE_NAME);
}

export function createLocalConnectorStore({
  userDataPath,
  ...options
}: LocalConnectorStoreOptions): LocalConnectorStore {
  const file = createEncryptedFile({ ...options, filePath: localConnectorStorePath(userDataPath) });

  /** Every entry that can be used, and whether the file holds anything else. */
  function read() {
    const stored = file.read();
    if (stored.status === 'damaged')
      return { status: 'ok', connectors: [], isDamaged: true } as const;
    if (stored.status !== 'ok') return stored;
    const entries = parseList(stored.text ?? '[]');
    const connectors = (entries ?? []).flatMap(
      (entry) => LocalConnectorEntrySchema.safeParse(entry).data ?? [],
    );
    return { status: 'ok', connectors, isDamaged: connectors.length !== entries?.length } as const;
  }

  function writeAll(connectors: LocalConnectorEntry[]): { status: 'saved' } | StorageFailure {
    if (connectors.length > 0) return file.write(JSON.stringify(connectors));
    const removal = file.remove();
    return removal.status === 'removed' ? { status: 'saved' } : removal;
  }

  function list(): ReturnType<LocalConnectorStore['list']> {
    const stored = read();
    if (stored.status !== 'ok') return stored;
    const { connectors, isDamaged } = stored;
    return isDamaged ? STORAGE_ERROR : { status: 'ok', connectors };
  }

  return {
    list,

    upsert(value) {
      const entry = LocalConnectorEntrySchema.safeParse(value);
      if (!entry.success) return STORAGE_ERROR;
      const stored = read();
      if (stored.status !== 'ok') return stored;
      const aside = stored.isDamaged ? file.setAside() : undefined;
      if (aside && aside.status !== 'kept') return aside;
      const written = writeAll([...without(stored.connectors, entry.data.connectorId), entry.data]);
      return aside && written.status === 'saved' ? { ...written, setAside: aside.name } : written;
    },

    remove(connectorId) {
      const stored = list();
      return stored.status === 'ok' ? writeAll(without(stored.connectors, connectorId)) : stored;
    },
  };
}

const without = (connectors: readonly LocalConnectorEntry[], connectorId: string) =>
  connectors.filter((entry) => entry.connectorId !== connectorId);

function parseList(text: string): unknown[] | undefined {
  try {
    return z.array(z.unknown()).parse(JSON.parse(text));
  } catch {
    return undefined;
  }
}
