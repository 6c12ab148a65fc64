// The connectors paired on this computer, with their tokens, as one encrypted file.
import path from 'node:path';
import type { StorageFailure } from '@tovrane/shared/bridge';
import { CONNECTOR_TOKEN_PREFIX, LocalConnectorReportModeSchema } from '@tovrane/shared/connectors';
import { z } from '@tovrane/shared/zod';
import { NotBlankSchema, OrchestratorAddressSchema } from '../credentials/credentialBag';
import {
  createEncryptedFile,
  type FileSystem,
  type StringEncryption,
} from '../credentials/encryptedFile';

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
  /** Replaces the entry of the same connector. */
  upsert(entry: LocalConnectorEntry): { status: 'saved' } | StorageFailure;
  remove(connectorId: string): { status: 'saved' } | StorageFailure;
}

interface LocalConnectorStoreOptions {
  safeStorage: StringEncryption;
  userDataPath: string;
  fileSystem?: FileSystem;
}

const STORAGE_ERROR: StorageFailure = { status: 'error', code: 'STORAGE_ERROR' };

export function localConnectorStorePath(userDataPath: string): string {
  return path.join(userDataPath, 'local-connectors.encrypted');
}

export function createLocalConnectorStore({
  userDataPath,
  ...options
}: LocalConnectorStoreOptions): LocalConnectorStore {
  const file = createEncryptedFile({ ...options, filePath: localConnectorStorePath(userDataPath) });

  function list(): ReturnType<LocalConnectorStore['list']> {
    const stored = file.read();
    if (stored.status !== 'ok') return stored;
    // One bad entry fails them all: the next write would lose it for good.
    const connectors = parseEntries(stored.text ?? '[]');
    return connectors ? { status: 'ok', connectors } : STORAGE_ERROR;
  }

  function replace(connectorId: string, replacement: LocalConnectorEntry[]) {
    const stored = list();
    if (stored.status !== 'ok') return stored;
    const others = stored.connectors.filter((entry) => entry.connectorId !== connectorId);
    const connectors = [...others, ...replacement];
    if (connectors.length > 0) return file.write(JSON.stringify(connectors));
    const removal = file.remove();
    return removal.status === 'removed' ? ({ status: 'saved' } as const) : removal;
  }

  return {
    list,
    upsert(value) {
      const entry = LocalConnectorEntrySchema.safeParse(value);
      return entry.success ? replace(entry.data.connectorId, [entry.data]) : STORAGE_ERROR;
    },
    remove: (connectorId) => replace(connectorId, []),
  };
}

function parseEntries(text: string): LocalConnectorEntry[] | undefined {
  try {
    return z.array(LocalConnectorEntrySchema).parse(JSON.parse(text));
  } catch {
    return undefined;
  }
}
