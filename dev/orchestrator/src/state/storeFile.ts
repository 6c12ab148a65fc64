import { newId } from './newId';
import type { State, StoredFile } from './state';

type NewFile = Partial<StoredFile> & Pick<StoredFile, 'filename' | 'mimeType'>;

export function storeFile(
  state: State,
  file: NewFile,
  contents: Uint8Array<ArrayBuffer>,
): StoredFile {
  const id = file.id ?? newId('file');
  const stored: StoredFile = {
    id,
    messageId: null,
    sizeBytes: contents.length,
    storageKey: `files/${id}`,
    kind: 'FILE',
    durationMs: null,
    ...file,
  };
  state.files.add(stored);
  state.fileContents.set(id, contents);
  return stored;
}
