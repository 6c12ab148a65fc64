/**
 * To a page that was opened from a file, 'self' is every file of the disk. The application answers
 * for what the page itself loads, but nobody is asked about a worker: what a file holds could be
 * read from how it fails as a script.
 */
export function keepToOwnScripts(): void {
  const folder = new URL('.', location.href);
  if (folder.protocol !== 'file:') return;
  // Unlike 'self', an address with a path means only what is below it.
  const own = `file://*${folder.pathname.replaceAll(/[;,]/g, encodeURIComponent)} blob:`;
  const policy = document.createElement('meta');
  policy.httpEquiv = 'Content-Security-Policy';
  policy.content = `script-src ${own}; worker-src ${own}`;
  document.head.append(policy);
}
