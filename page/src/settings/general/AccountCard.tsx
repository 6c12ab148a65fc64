import { Button, Input, TextField } from '@heroui/react';
import type { SignInStatus } from '@tovrane/shared/bridge';
import type { SignIn, SignInView } from '../../account/createSignIn';
import {
  ACCOUNT_TONE_CLASSES,
  accountStatusLine,
  isAuthConfigured,
} from '../../account/signInTexts';
import { useSignInCode } from '../../account/useSignInCode';
import { FailureLine } from '../../kit/FailureLine';
import { SettingsSection } from '../../kit/SettingsSection';
import { Spinner } from '../../kit/Spinner';
import { useStore } from '../../store/store';
import { useT } from '../../text/translation';
import { AccountSummary } from '../AccountSummary';

/** Who is signed in, or how to. */
export function AccountCard({ signIn }: { signIn: SignIn }) {
  const t = useT();
  const view = useStore(signIn.view);
  const { status, isBusy, problem } = view;
  return (
    <SettingsSection title={t('settings.account.title')}>
      <div className="p-4">
        {status?.status === 'signed-in' ? (
          <div className="flex items-center gap-4">
            <AccountSummary user={status.user} />
            <Button
              data-grave
              variant="secondary"
              size="sm"
              isPending={isBusy}
              onPress={signIn.signOut}
            >
              {t('settings.account.signOut')}
            </Button>
          </div>
        ) : (
          status && <SignInForm signIn={signIn} {...view} status={status} />
        )}
        <FailureLine text={problem} />
      </div>
    </SettingsSection>
  );
}

interface SignInFormProps extends Pick<SignInView, 'isBusy' | 'isWaitingForBrowser'> {
  signIn: SignIn;
  status: SignInStatus;
}

function SignInForm({ signIn, status, isBusy, isWaitingForBrowser }: SignInFormProps) {
  const t = useT();
  const code = useSignInCode(isBusy, (pasted) => void signIn.submitCode(pasted));
  const { text, tone } = accountStatusLine(status);

  return (
    <>
      <p className={ACCOUNT_TONE_CLASSES[tone]}>{text}</p>
      <div className="mt-3 flex flex-wrap gap-2">
        <Button
          size="sm"
          isPending={isBusy || isWaitingForBrowser}
          isDisabled={!isAuthConfigured(status)}
          onPress={signIn.start}
        >
          {isWaitingForBrowser && <Spinner color="current" />}
          {t('settings.account.signIn')}
        </Button>
        <Button variant="ghost" size="sm" aria-expanded={code.isShown} onPress={code.toggle}>
          {code.isShown ? t('settings.account.hideCode') : t('settings.account.pasteInstead')}
        </Button>
      </div>
      {code.isShown && (
        <form noValidate onSubmit={code.submit} className="mt-4">
          <p className="text-sm text-muted">{t('settings.account.pasteHint')}</p>
          <div className="mt-2 flex gap-2">
            <TextField
              id="settings-auth-code"
              className="min-w-0 grow"
              aria-label={t('settings.account.codeLabel')}
              autoComplete="off"
              {...code.field}
            >
              <Input
                dir="ltr"
                spellCheck={false}
                placeholder={t('settings.account.codePlaceholder')}
              />
            </TextField>
            <Button type="submit" variant="secondary" isDisabled={!code.canSubmit}>
              {t('settings.account.useCode')}
            </Button>
          </div>
        </form>
      )}
    </>
  );
}
