import type { Orchestrator } from '@tovrane/orchestrator/start';

/** Changes a record from elsewhere, or deletes it. */
export function anotherSignIn({ url, account }: Orchestrator) {
  const token = account.signIn();
  return (path: string, changes: object | null) =>
    fetch(`${url}/api/v1${path}`, {
      method: changes ? 'PATCH' : 'DELETE',
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: changes && JSON.stringify(changes),
    });
}
