import { useEffect, useState } from 'react';
import { useReadAccountSettings } from '../../account/accountSettings';
import { createSignIn } from '../../account/createSignIn';
import { probeOrchestratorAddress } from '../../account/orchestratorAddress';
import { useSession } from '../../account/SessionContext';
import { useEdition } from '../../account/useEdition';
import { useReturnToWindow } from '../../account/useReturnToWindow';
import { authBridgeClient, tokenBridgeClient } from '../../bridge/bridgeClients';
import { FailureLine } from '../../kit/FailureLine';
import { useCrew } from '../../live/CrewContext';
import { useStore } from '../../store/store';
import { AppearanceRow } from '../preferences/AppearanceRow';
import { BotsSection } from '../preferences/BotsSection';
import { ShowBotWorkRow } from '../preferences/ShowBotWorkRow';
import { SystemSection } from '../preferences/SystemSection';
import { AccountCard } from './AccountCard';
import { probeModels } from './connectionCheck';
import { createOrchestratorAccess } from './createOrchestratorAccess';
import { OrchestratorSection } from './OrchestratorSection';

export function GeneralPane() {
  const { user } = useSession();
  const { applyCredentialChange } = useCrew();
  const [access] = useState(() =>
    createOrchestratorAccess({
      signIn: createSignIn(authBridgeClient, { status: 'signed-in', user }),
      credentials: tokenBridgeClient,
      reachAddress: probeOrchestratorAddress,
      probeModels,
      onCredentialsChanged: applyCredentialChange,
    }),
  );
  const { signIn } = access;
  const view = useStore(access.view);
  const { isWaitingForBrowser } = useStore(signIn.view);
  useEffect(() => access.open(), [access]);
  useReadAccountSettings();
  useReturnToWindow(isWaitingForBrowser, signIn.lookAgain);
  const isSelfHosted = useEdition() === 'selfhosted';

  return (
    <div className="flex flex-col gap-6">
      {view.readError && (
        <div className="-mt-3 px-4">
          <FailureLine text={view.readError} />
        </div>
      )}
      <AccountCard signIn={signIn} />
      {isSelfHosted && <OrchestratorSection access={access} view={view} />}
      <div className="tovrane-settings-preferences flex flex-col gap-6">
        <ShowBotWorkRow />
        <AppearanceRow />
        <SystemSection />
        <BotsSection />
      </div>
    </div>
  );
}
