import path from 'node:path';

/**
 * The one way to write a task's folder: both ends hash it, so they must agree on it.
 * Refuses whatever would lead out of the paired folder.
 */
export function normalizeRelativeCwd(relativeCwd = '.'): string {
  if (relativeCwd.includes('\0')) throw new Error('relativeCwd must not contain null bytes.');
  const text = relativeCwd.trim().replaceAll('\\', '/');
  if (text.startsWith('/') || /^[a-z]:/i.test(text)) {
    throw new Error('relativeCwd must be relative to the paired workspace root.');
  }
  const normal = path.posix.normalize(text).replace(/\/+$/, '');
  if (normal === '..' || normal.startsWith('../')) {
    throw new Error('relativeCwd must stay inside the paired workspace root.');
  }
  return normal;
}
