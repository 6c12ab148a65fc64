import type { OnboardingBootstrap, UpdateOnboardingBody } from '@tovrane/shared/rest';
import {
  createContext,
  useCallback,
  useContext,
  useEffect,
  useMemo,
  useState,
  type ReactNode,
} from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { bootstrapOnboarding, updateOnboarding } from '../api/onboarding';
import { currentLocale } from '../text/translation';

/** What the templates dialog opens on. */
export interface TemplatesTarget {
  /** Null opens the whole catalogue. */
  id: string | null;
  /** Straight into setting the template up. */
  setup: boolean;
  prefill?: unknown;
}

interface Experience {
  /** The main bot and how far the person has come with it; null while unknown. */
  assistant: OnboardingBootstrap | null;
  templates: TemplatesTarget | null;
  openTemplates(id?: string | null, setup?: boolean, prefill?: unknown): void;
  closeTemplates(): void;
  progress(update: UpdateOnboardingBody): Promise<void>;
}

const ExperienceContext = createContext<Experience | null>(null);

/** Null outside the provider. */
export const useExperience = (): Experience | null => useContext(ExperienceContext);

/** The longest that the room waits to know whether it should welcome somebody. */
export const EXPERIENCE_GATE_MAX_WAIT_MS = 4000;

export function ExperienceProvider({ children }: { children: ReactNode }) {
  const client = useApiClient();
  const [isShown, setShown] = useState(false);
  const [assistant, setAssistant] = useState<OnboardingBootstrap | null>(null);
  const [templates, setTemplates] = useState<TemplatesTarget | null>(null);

  useEffect(() => {
    let isMounted = true;
    const show = () => isMounted && setShown(true);
    const timer = setTimeout(show, EXPERIENCE_GATE_MAX_WAIT_MS);
    bootstrapOnboarding(client, { language: currentLocale() })
      .then((answer) => isMounted && setAssistant(answer))
      // Without an answer there is nobody to welcome, and the room works all the same.
      .catch(() => {})
      .finally(show);
    return () => {
      isMounted = false;
      clearTimeout(timer);
    };
  }, [client]);

  const progress = useCallback(
    async (update: UpdateOnboardingBody) => {
      const onboarding = await updateOnboarding(client, update);
      setAssistant((current) => current && { ...current, onboarding });
    },
    [client],
  );

  const experience = useMemo<Experience>(
    () => ({
      assistant,
      templates,
      openTemplates: (id = null, setup = false, prefill) => setTemplates({ id, setup, prefill }),
      closeTemplates: () => setTemplates(null),
      progress,
    }),
    [assistant, templates, progress],
  );

  if (!isShown) return <div className="tovrane-gate" aria-busy="true" />;
  return <ExperienceContext value={experience}>{children}</ExperienceContext>;
}
