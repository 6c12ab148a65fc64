export function withoutTrailingSlashes(address: string): string {
  return address.replace(/\/+$/, '');
}
