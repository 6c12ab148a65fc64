import { useEffect, useState, type ReactNode } from 'react';
import { probeOrchestratorAddress } from '../account/orchestratorAddress';
import { useReturnToWindow } from '../account/useReturnToWindow';
import { authBridgeClient, tokenBridgeClient } from '../bridge/bridgeClients';
import { findWindowStorage, forgetWindowRecords } from '../store/windowRecord';
import { lazyView } from '../kit/lazyView';
import type { Session } from '../account/SessionContext';
import { useStore } from '../store/store';
import { forgetRemembered } from '../store/useRemembered';
import { createLaunch, type LaunchServices } from './createLaunch';
import { GateConnecting } from './GateConnecting';
import { GateFrame } from './GateFrame';
import { launchStateFromAuth } from './launchState';

/** Most starts go past it. */
const GateStep = lazyView(async () => (await import('./GateStep')).GateStep);

const SERVICES: LaunchServices = {
  signIn: authBridgeClient,
  reachAddress: probeOrchestratorAddress,
  credentials: tokenBridgeClient,
  forget() {
    forgetWindowRecords();
    forgetRemembered();
  },
  storage: findWindowStorage,
};

interface LaunchGateProps {
  /** What a signed-in person sees. */
  children(session: Session): ReactNode;
  services?: LaunchServices;
}

/** Lets a person in once it's known which orchestrator is theirs and who they are there. */
export function LaunchGate({ children, services = SERVICES }: LaunchGateProps) {
  const [launch] = useState(() => createLaunch(services));
  const { signIn } = launch;
  const { status, isWaitingForBrowser } = useStore(signIn.view);
  useEffect(() => launch.open(), [launch]);
  useReturnToWindow(isWaitingForBrowser, signIn.lookAgain);

  const state = launchStateFromAuth(status);
  if (state.kind === 'ready') return children({ user: state.user, signOut: signIn.signOut });
  return (
    <GateFrame>
      {state.kind === 'checking' ? <GateConnecting /> : <GateStep launch={launch} state={state} />}
    </GateFrame>
  );
}
