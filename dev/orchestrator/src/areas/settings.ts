/*
 * Reads and patches the one settings object; a patch builds a new object in which fields missing
 * from the body keep their value and updatedAt is renewed.
 */
import { serve } from '../http/endpoint';
import type { Area, Services } from './area';

export function settings({ state }: Services): Area {
  const endpoints = [
    serve('GET /settings', () => ({
      settings: state.settings,
    })),
    serve('PATCH /settings', ({ body }) => {
      state.settings = { ...state.settings, ...body, updatedAt: new Date() };
      return { settings: state.settings };
    }),
  ];
  return { endpoints };
}
