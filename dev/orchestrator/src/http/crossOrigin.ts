// The desktop app's page is a file and the development server's comes from this
// computer: both are of another origin than ours.
const DEVELOPMENT_SERVER = /^http:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/;

export function crossOriginHeaders(origin: string | undefined): Record<string, string> {
  if (!origin || (origin !== 'file://' && !DEVELOPMENT_SERVER.test(origin))) return {};
  return {
    'access-control-allow-origin': origin,
    'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
    'access-control-allow-headers':
      'authorization, content-type, idempotency-key, x-tovrane-wire-version',
    'access-control-max-age': '600',
    vary: 'origin',
  };
}
