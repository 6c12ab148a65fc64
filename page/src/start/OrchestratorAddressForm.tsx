import { Button, Input, Label, TextField } from '@heroui/react';
import { ArrowRight } from 'lucide-react';
import type { FormEvent } from 'react';
import { DEFAULT_ORCHESTRATOR_URL } from '../account/orchestratorAddress';
import { FailureLine } from '../kit/FailureLine';
import { Spinner } from '../kit/Spinner';
import { useT } from '../text/translation';

interface OrchestratorAddressFormProps {
  address: string;
  problem: string | null;
  isChecking: boolean;
  onType(address: string): void;
  onSubmit(): void;
  /** Absent while there is no address to go back to. */
  onCancel?: () => void;
}

export function OrchestratorAddressForm({
  address,
  problem,
  isChecking,
  onType,
  onSubmit,
  onCancel,
}: OrchestratorAddressFormProps) {
  const t = useT();

  function submit(event: FormEvent) {
    event.preventDefault();
    onSubmit();
  }

  return (
    <form noValidate onSubmit={submit} className="text-start">
      <TextField
        id="launch-base-url"
        type="url"
        fullWidth
        autoFocus
        autoComplete="off"
        value={address}
        onChange={onType}
        isReadOnly={isChecking}
        isInvalid={problem !== null}
        validationBehavior="aria"
      >
        <Label>{t('launch.launchGate.orchestratorAddress')}</Label>
        <Input
          dir="ltr"
          inputMode="url"
          spellCheck={false}
          placeholder={DEFAULT_ORCHESTRATOR_URL}
          aria-describedby={problem === null ? undefined : 'launch-base-url-problem'}
        />
      </TextField>
      <div id="launch-base-url-problem">
        <FailureLine text={problem} />
      </div>
      <Button
        type="submit"
        size="lg"
        fullWidth
        className="mt-5 opacity-100"
        variant={isChecking ? 'tertiary' : 'primary'}
        isPending={isChecking}
      >
        {isChecking ? (
          <>
            <Spinner color="current" />
            {t('launch.launchGate.checking')}
          </>
        ) : (
          <>
            {t('launch.launchGate.continue')}
            <ArrowRight aria-hidden className="rtl:-scale-x-100" />
          </>
        )}
      </Button>
      {onCancel && (
        <Button
          variant="ghost"
          size="lg"
          fullWidth
          className="mt-2"
          isDisabled={isChecking}
          onPress={onCancel}
        >
          {t('launch.launchGate.cancel')}
        </Button>
      )}
    </form>
  );
}
