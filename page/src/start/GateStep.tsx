import { Button, Separator } from '@heroui/react';
import { useEdition } from '../account/model/useEdition';
import { FailureLine } from '../kit/FailureLine';
import { Spinner } from '../kit/Spinner';
import { useT } from '../text/translation';
import type { Launch, LaunchView } from './createLaunch';
import { launchStateText, type LaunchState } from './launchState';
import { OrchestratorAddressForm } from './OrchestratorAddressForm';
import { SignInCodeEntry } from './SignInCodeEntry';

interface GateStepProps {
  launch: Launch;
  view: LaunchView;
  state: Exclude<LaunchState, { kind: 'checking' | 'ready' }>;
}

/** What a person has to do, or to know, before they can be let in. */
export function GateStep({ launch, view, state }: GateStepProps) {
  const t = useT();
  const edition = useEdition();
  const isAddressMissing = state.kind === 'needs-address';
  const step = view.isChangingAddress ? ({ kind: 'needs-address' } as const) : state;
  const { title, body, action } = launchStateText(step, edition, t);
  const isWaiting = view.isWaitingForBrowser || view.isBusy;

  return (
    <div key={title} className="tovrane-gate-step">
      <h1 className="text-2xl font-semibold tracking-tight text-balance">{title}</h1>
      <p className="mt-2 mb-7 text-pretty text-muted">{body}</p>

      {action === 'set-address' ? (
        <OrchestratorAddressForm
          address={view.address}
          problem={view.addressProblem}
          isChecking={view.isCheckingAddress}
          onType={launch.typeAddress}
          onSubmit={() => void launch.submitAddress()}
          onCancel={isAddressMissing ? undefined : launch.keepAddress}
        />
      ) : (
        <>
          <Button
            autoFocus
            size="lg"
            fullWidth
            isPending={isWaiting}
            variant={isWaiting ? 'tertiary' : 'primary'}
            className="opacity-100"
            onPress={() => void (action === 'sign-in' ? launch.startSignIn() : launch.retry())}
          >
            {isWaiting && <Spinner color="current" />}
            {isWaiting
              ? t('launch.launchGate.waitingForTheBrowser')
              : action === 'sign-in'
                ? t('launch.launchGate.signInWithBrowser')
                : t('launch.launchGate.tryAgain')}
          </Button>
          {edition === 'selfhosted' && (
            <Button
              variant="ghost"
              fullWidth
              className="mt-2 text-muted"
              onPress={launch.changeAddress}
            >
              {t('launch.launchGate.changeOrchestratorAddress')}
            </Button>
          )}
        </>
      )}

      <div className="mx-auto w-fit text-start">
        <FailureLine text={view.signInProblem} />
      </div>

      {action === 'sign-in' && (
        <>
          <Separator className="my-4 bg-foreground/10" />
          <SignInCodeEntry isBusy={view.isBusy} onSubmit={(code) => void launch.submitCode(code)} />
        </>
      )}
    </div>
  );
}
