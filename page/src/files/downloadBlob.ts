/** Saves a file on the person's computer, under the name that it has here. */
export function downloadBlob(file: Blob, filename: string): void {
  const address = URL.createObjectURL(file);
  const link = document.createElement('a');
  Object.assign(link, { href: address, download: filename, rel: 'noopener', hidden: true });
  try {
    document.body.append(link);
    link.click();
    // The download has taken hold of the file by then.
    setTimeout(() => URL.revokeObjectURL(address), 0);
  } catch (error) {
    URL.revokeObjectURL(address);
    throw error;
  } finally {
    link.remove();
  }
}
