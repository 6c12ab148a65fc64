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
import { useCrew } from '../live/CrewContext';
import { keepAsking } from '../store/keepAsking';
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
  /** It's still unknown whether to welcome somebody, and nobody sees the room. */
  isAwaited: boolean;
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

/** The longest that the room stays unseen to learn whether it should welcome somebody. */
const EXPERIENCE_GATE_MAX_WAIT_MS = 4000;

/** The room connects and reads all it needs meanwhile. */
export function ExperienceProvider({ children }: { children: ReactNode }) {
  const client = useApiClient();
  const { reloadBots, askAgain } = useCrew();
  const [isAwaited, setAwaited] = useState(true);
  const [assistant, setAssistant] = useState<OnboardingBootstrap | null>(null);
  const [templates, setTemplates] = useState<TemplatesTarget | null>(null);

  useEffect(() => {
    const view = new AbortController();
    const { signal } = view;
    const show = () => !signal.aborted && setAwaited(false);
    const timer = setTimeout(show, EXPERIENCE_GATE_MAX_WAIT_MS);
    const bootstrap = () => bootstrapOnboarding(client, { language: currentLocale() });
    // Until there is an answer there is nobody to welcome, and the room works all the same.
    void keepAsking(bootstrap, askAgain, signal, show).then(async (answer) => {
      if (!answer) return;
      // The welcome makes a newcomer's first bot, and the crew may have been read before.
      if (answer.isNewAccount) await reloadBots();
      if (signal.aborted) return;
      setAssistant(answer);
      show();
    });
    return () => {
      view.abort();
      clearTimeout(timer);
    };
  }, [client, reloadBots, askAgain]);

  const progress = useCallback(
    async (update: UpdateOnboardingBody) => {
      const onboarding = await updateOnboarding(client, update);
      setAssistant((current) => current && { ...current, onboarding });
    },
    [client],
  );

  const experience = useMemo<Experience>(
    () => ({
      isAwaited,
      assistant,
      templates,
      openTemplates: (id = null, setup = false, prefill) => setTemplates({ id, setup, prefill }),
      closeTemplates: () => setTemplates(null),
      progress,
    }),
    [isAwaited, assistant, templates, progress],
  );

  return (
    <ExperienceContext value={experience}>
      <div className="contents" inert={isAwaited}>
        {children}
      </div>
      {isAwaited && (
        <div className="fixed inset-0 z-50">
          <div className="tovrane-gate" aria-busy="true" />
        </div>
      )}
    </ExperienceContext>
  );
}
