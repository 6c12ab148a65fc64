// The few globals that Node and browsers share. The contract runs in both, so
// it is compiled against neither's own types.
declare class URL {
  constructor(url: string, base?: string);
  readonly protocol: string;
  readonly username: string;
  readonly password: string;
  readonly host: string;
  readonly hostname: string;
  readonly port: string;
  readonly pathname: string;
  readonly search: string;
  readonly searchParams: URLSearchParams;
  readonly hash: string;
  readonly href: string;
}
declare class URLSearchParams {
  get(name: string): string | null;
  getAll(name: string): string[];
  readonly size: number;
  [Symbol.iterator](): IterableIterator<[string, string]>;
}
