import { Button, Separator } from '@heroui/react';
import { useEdition } from '../account/useEdition';
import { FailureLine } from '../kit/FailureLine';
import { Spinner } from '../kit/Spinner';
import { useStore } from '../store/store';
import { useT } from '../text/translation';
import type { Launch } from './createLaunch';
import { launchStateText, type LaunchState } from './launchState';
import { OrchestratorAddressForm } from './OrchestratorAddressForm';
import { SignInCodeEntry } from './SignInCodeEntry';

interface GateStepProps {
  launch: Launch;
  state: Exclude<LaunchState, { kind: 'checking' | 'ready' }>;
}

/** What a person has to do, or to know, before they can be let in. */
export function GateStep({ launch, state }: GateStepProps) {
  const t = useT();
  const { signIn } = launch;
  const { isWaitingForBrowser, isBusy, problem } = useStore(signIn.view);
  const view = useStore(launch.view);
  const edition = useEdition();
  const isAddressMissing = state.kind === 'needs-address';
  const step = view.isChangingAddress ? ({ kind: 'needs-address' } as const) : state;
  const { title, body, action } = launchStateText(step, edition, t);
  const isWaiting = isWaitingForBrowser || isBusy;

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
            onPress={() => void (action === 'sign-in' ? signIn.start() : signIn.readAnew())}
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
        <FailureLine text={problem} />
      </div>

      {action === 'sign-in' && (
        <>
          <Separator className="my-4 bg-foreground/10" />
          <SignInCodeEntry isBusy={isBusy} onSubmit={(code) => void signIn.submitCode(code)} />
        </>
      )}
    </div>
  );
}
