// Where a window stands before it can show the room, and how that reads.
import type { SignedInUser, SignInErrorCode, SignInStatus } from '@tovrane/shared/bridge';
import type { Edition } from '@tovrane/shared/enums';
import type { Translate } from '../text/createTranslation';

type BlockedReason = 'storage' | 'ipc' | 'refused';

export type LaunchState =
  | { kind: 'checking' }
  | { kind: 'needs-address' }
  | { kind: 'unreachable' }
  | { kind: 'signed-out' }
  | { kind: 'blocked'; reason: BlockedReason }
  | { kind: 'ready'; user: SignedInUser };

/** Null while nobody has answered. */
export function launchStateFromAuth(status: SignInStatus | null): LaunchState {
  if (!status) return { kind: 'checking' };
  switch (status.status) {
    case 'signed-in':
      return { kind: 'ready', user: status.user };
    case 'unconfigured':
      return { kind: 'needs-address' };
    case 'error':
      return launchStateFromError(status.code);
    default:
      return { kind: 'signed-out' };
  }
}

function launchStateFromError(code: SignInErrorCode): LaunchState {
  switch (code) {
    case 'NETWORK':
      return { kind: 'unreachable' };
    case 'STORAGE':
      return { kind: 'blocked', reason: 'storage' };
    case 'IPC_ERROR':
      return { kind: 'blocked', reason: 'ipc' };
    default:
      return { kind: 'blocked', reason: 'refused' };
  }
}

interface LaunchText {
  title: string;
  body: string;
  action: 'set-address' | 'retry' | 'sign-in' | null;
}

/** Nothing for `ready`: the room speaks for itself. */
export function launchStateText(
  state: Exclude<LaunchState, { kind: 'ready' }>,
  edition: Edition | null,
  t: Translate,
): LaunchText {
  switch (state.kind) {
    case 'checking':
      return {
        title: t('launch.launchGate.connecting'),
        body: t('launch.launchGate.checkingYourOrchestratorAndWho'),
        action: null,
      };
    case 'needs-address':
      return {
        title: t('launch.launchGate.pointThisAppAtAn'),
        body: t('launch.launchGate.tovraneRunsItsAgentsOn'),
        action: 'set-address',
      };
    case 'unreachable':
      return edition === 'cloud'
        ? {
            title: t('launch.launchState.tovraneIsNotAnswering'),
            body: t('launch.launchState.unavailableNothingOnThisMachineFull'),
            action: 'retry',
          }
        : {
            title: t('launch.launchState.nothingAnsweredAtThatAddress'),
            body: t('launch.launchState.machineHasBeenChangedFull'),
            action: 'retry',
          };
    case 'signed-out':
      return {
        title: t('launch.launchState.signInToTovrane'),
        body: t('launch.launchState.inOpensYourBrowserThisFull'),
        action: 'sign-in',
      };
    case 'blocked':
      return {
        title: t('launch.launchState.cannotSignInOnThis'),
        body: blockedReasonText(state.reason, t),
        action: 'retry',
      };
  }
}

function blockedReasonText(reason: BlockedReason, t: Translate): string {
  switch (reason) {
    case 'storage':
      return t('launch.launchState.toSignInWithOnFull');
    case 'ipc':
      return t('launch.launchState.theAppCouldNotReach');
    case 'refused':
      return t('launch.launchState.thatSignInDidNot');
  }
}
