/*
 * Writes a number of bytes in the interface's language, in steps of 1024, with megabytes as the
 * largest unit.
 */
import { currentLocale, translate } from './translation';

const KILOBYTE = 1024;
const MEGABYTE = 1024 * KILOBYTE;

const written = (value: number, digits: number) =>
  new Intl.NumberFormat(currentLocale(), {
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
  }).format(value);

export function formatByteSize(bytes: number): string {
  if (bytes < KILOBYTE) return translate('units.bytes', { value: written(bytes, 0) });
  // The unit is chosen before rounding: 1536 bytes read as 2 in kilobytes, and 1,048,575 as 1,024.
  if (bytes < MEGABYTE)
    return translate('units.kilobytes', { value: written(bytes / KILOBYTE, 0) });
  return translate('units.megabytes', { value: written(bytes / MEGABYTE, 1) });
}
