import type { GoalRoutine } from '@tovrane/shared/work';
import { useT } from '../../text/translation';
import { DetailSection } from './DetailSection';

export function GoalRoutines({ routines }: { routines: readonly GoalRoutine[] }) {
  const t = useT();
  if (routines.length === 0) return null;
  return (
    <DetailSection title={t('work.goalDetailsPane.routines')}>
      {routines.map(({ id, name }) => (
        <p key={id}>{name}</p>
      ))}
    </DetailSection>
  );
}
