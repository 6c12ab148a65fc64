export interface NamedFile {
  filename: string;
  mimeType: string;
}

/** In lower case. A name without a dot is its own extension. */
export const extensionOf = (filename: string): string =>
  filename.slice(filename.lastIndexOf('.') + 1).toLowerCase();
