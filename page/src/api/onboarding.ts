import {
  API_ROUTES,
  type OnboardingBootstrapBody,
  type UpdateOnboardingBody,
} from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { onboarding } = API_ROUTES;

export const bootstrapOnboarding = (client: ApiClient, body: OnboardingBootstrapBody) =>
  client.request(onboarding.bootstrap, { body });

export const updateOnboarding = (client: ApiClient, body: UpdateOnboardingBody) =>
  client.request(onboarding.update, { body });
