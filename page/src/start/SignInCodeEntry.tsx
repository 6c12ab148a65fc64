import { Button, Input, TextField } from '@heroui/react';
import { useSignInCode } from '../account/useSignInCode';
import { useT } from '../text/translation';

interface SignInCodeEntryProps {
  isBusy: boolean;
  onSubmit(code: string): void;
}

/** For when the browser can't bring the person back: they carry the code themselves. */
export function SignInCodeEntry({ isBusy, onSubmit }: SignInCodeEntryProps) {
  const t = useT();
  const { isShown, toggle, field, canSubmit, submit } = useSignInCode(isBusy, onSubmit);

  return (
    <>
      <Button
        variant="ghost"
        size="sm"
        className="text-muted"
        aria-expanded={isShown}
        onPress={toggle}
      >
        {isShown ? t('launch.launchGate.hideCodeEntry') : t('launch.launchGate.pasteACodeInstead')}
      </Button>
      {isShown && (
        <form noValidate onSubmit={submit} className="mt-2">
          <p className="text-muted">{t('launch.launchGate.theSignInPageShows')}</p>
          <div className="mt-3 flex gap-2">
            <TextField
              id="launch-auth-code"
              className="min-w-0 grow"
              aria-label={t('launch.launchGate.pasteTheCodeFromThe')}
              autoFocus
              autoComplete="off"
              {...field}
            >
              <Input spellCheck={false} placeholder={t('launch.launchGate.pasteTheCodeFromThe')} />
            </TextField>
            <Button type="submit" variant="secondary" isDisabled={!canSubmit}>
              {t('launch.launchGate.useCode')}
            </Button>
          </div>
        </form>
      )}
    </>
  );
}
