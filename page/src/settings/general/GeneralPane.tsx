import { useEffect, useState } from 'react';
import { probeOrchestratorAddress } from '../../account/model/orchestratorAddress';
import { useEdition } from '../../account/model/useEdition';
import { useReturnToWindow } from '../../account/model/useReturnToWindow';
import { authBridgeClient, tokenBridgeClient } from '../../bridge/bridgeClients';
import { FailureLine } from '../../kit/FailureLine';
import { useCrew } from '../../live/CrewContext';
import { useSession } from '../../navigation/SessionContext';
import { useStore } from '../../store/store';
import { useReadAccountSettings } from '../model/accountSettings';
import { AppearanceSection } from '../preferences/AppearanceSection';
import { BotsSection } from '../preferences/BotsSection';
import { ConversationsSection } from '../preferences/ConversationsSection';
import { SystemSection } from '../preferences/SystemSection';
import { AccountCard } from './AccountCard';
import { countModels } from './connectionCheck';
import { createOrchestratorAccess } from './createOrchestratorAccess';
import { OrchestratorSection } from './OrchestratorSection';

export function GeneralPane() {
  const { user } = useSession();
  const { applyCredentialChange } = useCrew();
  const [access] = useState(() =>
    createOrchestratorAccess(user, {
      signIn: authBridgeClient,
      credentials: tokenBridgeClient,
      probeAddress: probeOrchestratorAddress,
      countModels,
      onCredentialsChanged: applyCredentialChange,
    }),
  );
  const view = useStore(access.view);
  useEffect(() => access.open(), [access]);
  useReadAccountSettings();
  useReturnToWindow(view.isWaitingForBrowser, access.stopWaiting);
  const isSelfHosted = useEdition() === 'selfhosted';

  return (
    <div className="flex flex-col gap-6">
      {view.readError && (
        <div className="-mt-3 px-4">
          <FailureLine text={view.readError} />
        </div>
      )}
      <AccountCard access={access} view={view} />
      {isSelfHosted && <OrchestratorSection access={access} view={view} />}
      <div className="tovrane-settings-preferences flex flex-col gap-6">
        <ConversationsSection />
        <AppearanceSection />
        <SystemSection />
        <BotsSection />
      </div>
    </div>
  );
}
