import { ApiClient } from './ApiClient';

/** For tests: a client of an orchestrator that gives each call the same answer, and what it was sent. */
export function fakeOrchestrator(
  answer: () => Response | Promise<Response>,
  credentials: object = {
    orchestratorBaseUrl: 'https://home.test/orch',
    orchestratorToken: 'secret',
  },
) {
  const requests: Request[] = [];
  const client = new ApiClient({
    credentialsProvider: async () => credentials,
    async fetchFn(url, init) {
      requests.push(new Request(url, init));
      return answer();
    },
  });
  return { client, requests };
}
