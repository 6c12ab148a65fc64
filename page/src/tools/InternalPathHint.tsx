import { SandboxPathChip } from '../markdown/SandboxPathChip';
import { useT } from '../text/translation';

/** The whole path on the bot's computer, for the few who want to know. */
export function InternalPathHint({ path }: { path: string }) {
  const t = useT();
  return <SandboxPathChip path={path} label={t('tools.path')} className="tovrane-path-hint" />;
}
