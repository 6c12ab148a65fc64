/*
 * Lists the built-in tools followed by the approved skills, so a draft or archived skill is not
 * offered.
 */
import { serve } from '../http/endpoint';
import { BUILT_IN_TOOLS } from '../library/tools';
import type { Area, Services } from './area';

export function tools({ state }: Services): Area {
  // The skill's name is reshaped for two uses: read_log gets the alias read-log and the label
  // "read log".
  const endpoint = serve('GET /tools', () => [
    ...BUILT_IN_TOOLS,
    ...state.skills.all
      .filter(({ status }) => status === 'APPROVED')
      .map(({ name, description }) => ({
        name,
        alias: name.replaceAll('_', '-'),
        label: name.replaceAll('_', ' '),
        summary: description,
        description,
        reach: 'contained' as const,
        origin: 'skill' as const,
      })),
  ]);
  return { endpoints: [endpoint] };
}
