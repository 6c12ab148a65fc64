import { UpdateUserSettingsBodySchema, UserSettingsResponseSchema } from '@tovrane/shared/rest';
import { serve } from '../http/endpoint';
import type { Area, Services } from './area';

export function settings({ state }: Services): Area {
  const endpoints = [
    serve('GET /settings', { answer: UserSettingsResponseSchema }, () => ({
      settings: state.settings,
    })),
    serve(
      'PATCH /settings',
      { body: UpdateUserSettingsBodySchema, answer: UserSettingsResponseSchema },
      ({ body }) => {
        state.settings = { ...state.settings, ...body, updatedAt: new Date() };
        return { settings: state.settings };
      },
    ),
  ];
  return { endpoints };
}
