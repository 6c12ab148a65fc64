/** The newest version first. What isn't a version is older than any. */
export function compareSemverDesc(left: string, right: string): number {
  const [leftNumbers, rightNumbers] = [versionNumbers(left), versionNumbers(right)];
  for (const index of [0, 1, 2]) {
    const difference = (rightNumbers[index] ?? 0) - (leftNumbers[index] ?? 0);
    if (difference !== 0) return difference;
  }
  return 0;
}

function versionNumbers(version: string): number[] {
  return version
    .replace(/^v/i, '')
    .split('.')
    .map((part) => Number.parseInt(part, 10) || 0);
}
