/** Lets the person keep a text as a file. */
export function saveText(text: string, filename: string): void {
  const address = URL.createObjectURL(new Blob([text], { type: 'text/plain;charset=utf-8' }));
  Object.assign(document.createElement('a'), { href: address, download: filename }).click();
  // The browser begins to read it after this.
  setTimeout(() => URL.revokeObjectURL(address), 10_000);
}
