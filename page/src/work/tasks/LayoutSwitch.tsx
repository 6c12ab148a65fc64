import { Tooltip } from '@heroui/react';
import { List, SquareKanban } from 'lucide-react';
import { Segment } from '../../kit/Segment';
import { useT } from '../../text/translation';

const LAYOUTS = [
  { id: 'board', Icon: SquareKanban },
  { id: 'list', Icon: List },
] as const;

export type Layout = (typeof LAYOUTS)[number]['id'];

interface LayoutSwitchProps {
  layout: Layout;
  isDisabled: boolean;
  onChange(layout: Layout): void;
}

export function LayoutSwitch({ layout, isDisabled, onChange }: LayoutSwitchProps) {
  const t = useT();
  return (
    <Segment
      aria-label={t('work.tasksView.layout')}
      size="sm"
      selectedKey={layout}
      isDisabled={isDisabled}
      onSelectionChange={(key) => onChange(key as Layout)}
    >
      {LAYOUTS.map(({ id, Icon }) => (
        <Tooltip key={id} delay={400}>
          <Segment.Item id={id} aria-label={t(`work.tasksView.${id}`)} className="px-2">
            <Icon aria-hidden size={15} />
          </Segment.Item>
          <Tooltip.Content placement="bottom">{t(`work.tasksView.${id}`)}</Tooltip.Content>
        </Tooltip>
      ))}
    </Segment>
  );
}
