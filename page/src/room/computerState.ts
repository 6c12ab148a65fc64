import type { SandboxState } from '@tovrane/shared/enums';
import type { Translate } from '../text/createTranslation';

export function computerStatusText(state: SandboxState, translate: Translate): string {
  switch (state) {
    case 'RUNNING':
      return translate('app.shell.computer.running');
    case 'STARTING':
      return translate('app.shell.computer.starting');
    case 'STOPPED':
      return translate('app.shell.computer.stopped');
    case 'UNHEALTHY':
    case 'ERROR':
      return translate('app.shell.computer.trouble');
  }
}

export const COMPUTER_DOT: Record<SandboxState, string> = {
  RUNNING: 'bg-success',
  STARTING: 'bg-warning motion-safe:animate-pulse',
  STOPPED: 'bg-muted/60',
  UNHEALTHY: 'bg-danger',
  ERROR: 'bg-danger',
};
