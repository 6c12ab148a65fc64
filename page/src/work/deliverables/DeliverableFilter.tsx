import { DeliverableKindSchema, type DeliverableKind, type Goal } from '@tovrane/shared/work';
import type { MessageKey } from '../../text/messages';
import { useT } from '../../text/translation';
import { chosenOption } from '../frame/filterFields';
import { WorkFilter } from '../frame/WorkFilter';
import { useBotOptions } from '../workOptions';
import type { DeliverableFilters } from './deliverablesQuery';

const KIND_KEYS: Record<DeliverableKind, MessageKey> = {
  FILE: 'work.deliverablesView.files',
  LINK: 'work.deliverablesView.links',
  MESSAGE: 'work.deliverablesView.messages',
};

interface DeliverableFilterProps {
  filters: DeliverableFilters;
  goals: readonly Goal[];
  onChange(filters: DeliverableFilters): void;
}

export function DeliverableFilter({ filters, goals, onChange }: DeliverableFilterProps) {
  const t = useT();
  const bots = useBotOptions();
  const { isUnfiledOnly, ...values } = filters;
  return (
    <WorkFilter
      fields={[
        {
          kind: 'select',
          key: 'goal',
          label: t('work.deliverablePane.goal'),
          defaultValue: null,
          noneLabel: t('work.deliverablesView.anyGoal'),
          options: goals.map(({ id, title }) => ({ id, label: title })),
        },
        {
          kind: 'select',
          key: 'bot',
          label: t('work.deliverablesView.madeBy'),
          defaultValue: null,
          noneLabel: t('work.deliverablesView.anyBot'),
          options: bots,
        },
        {
          kind: 'select',
          key: 'kind',
          label: t('work.deliverablesView.kind'),
          defaultValue: null,
          noneLabel: t('work.deliverablesView.anyKind'),
          options: DeliverableKindSchema.options.map((id) => ({ id, label: t(KIND_KEYS[id]) })),
        },
        {
          kind: 'toggle',
          key: 'unfiled',
          label: t('work.deliverablesView.unfiledOnly'),
          defaultValue: false,
        },
      ]}
      values={{ ...values, unfiled: isUnfiledOnly }}
      onApply={({ goal, bot, kind, unfiled }) =>
        onChange({
          goal: chosenOption(goal),
          bot: chosenOption(bot),
          kind: chosenOption(kind) as DeliverableKind | null,
          isUnfiledOnly: unfiled === true,
        })
      }
    />
  );
}
