import { createContext, useContext, useState, type ReactNode } from 'react';
import { apiFailureText } from '../crew/model/apiFailureText';
import type { MutationResult } from '../live/createCrewOperations';
import { createStore, type Store } from '../store/store';
import { translate } from '../text/translation';

export interface CrewReport {
  /** What went wrong last with the crew, in the person's language. The sidebar shows it. */
  botActionFailure: Store<string | null>;
  setBotActionFailure(text: string | null): void;
  /** Carries out a change that has no dialog of its own to fail in. */
  reportBotMutation(
    change: () => Promise<MutationResult<unknown>>,
    failureText?: typeof apiFailureText,
  ): Promise<void>;
}

export function createCrewReport(): CrewReport {
  const botActionFailure = createStore<string | null>(null);
  return {
    botActionFailure,
    setBotActionFailure: botActionFailure.set,
    async reportBotMutation(change, failureText = apiFailureText) {
      botActionFailure.set(null);
      const result = await change();
      if (!result.ok) botActionFailure.set(failureText(result.failure, translate));
    },
  };
}

const CrewReportContext = createContext<CrewReport | null>(null);

export function useCrewReport(): CrewReport {
  const report = useContext(CrewReportContext);
  if (!report) throw new Error('useCrewReport works only inside the room.');
  return report;
}

export function CrewReportProvider({ children }: { children: ReactNode }) {
  const [report] = useState(createCrewReport);
  return <CrewReportContext value={report}>{children}</CrewReportContext>;
}
