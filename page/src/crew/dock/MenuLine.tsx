/*
 * Gives a menu item its icon, text and colour, and uses the text as the item's plain text value
 * too.
 */
import type { LucideIcon } from 'lucide-react';
import { ContextMenu } from '../../kit/ContextMenu';

interface MenuLineProps {
  id: string;
  icon: LucideIcon;
  text: string;
  isDanger?: boolean;
  isDisabled?: boolean;
  isChecked?: boolean;
}

/** One line of the sidebar's menus. */
export function MenuLine({ id, icon: Icon, text, isDanger, isDisabled, isChecked }: MenuLineProps) {
  // Danger wins over checked. A checked line colours only its icon, while a dangerous one colours
  // its text too.
  const tone = isDanger ? 'text-danger' : isChecked ? 'text-accent' : 'text-muted';
  return (
    <ContextMenu.Item id={id} textValue={text} isDisabled={isDisabled}>
      <Icon aria-hidden className={`size-4 shrink-0 ${tone}`} />
      <span className={`truncate ${isDanger ? 'text-danger' : ''}`}>{text}</span>
    </ContextMenu.Item>
  );
}
