/*
 * Shows the top of the sidebar: an optional title, a button that opens or closes the filter, and
 * one for a new bot. It holds no state of its own; the parent owns `isFilterOpen` and gets the
 * opposite value on a press.
 */
import { ListFilter, Plus } from 'lucide-react';
import { memo } from 'react';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';

interface CrewHeaderProps {
  /** None where only the avatars have room. */
  title: 'sidebar.crew' | 'sidebar.crewShort' | null;
  isFilterOpen: boolean;
  onFilterOpenChange(isOpen: boolean): void;
  /**
   * Called without arguments, so the button's press event does not reach the parent.
   */
  onCreateBot(): void;
}

export const CrewHeader = memo(function CrewHeader({
  title,
  isFilterOpen,
  onFilterOpenChange,
  onCreateBot,
}: CrewHeaderProps) {
  const t = useT();
  return (
    <header className="tovrane-crew-header">
      {title && <h2 className="min-w-0 flex-1 truncate text-lg font-semibold">{t(title)}</h2>}
      <IconButton
        label={t('sidebar.filter')}
        aria-expanded={isFilterOpen}
        className="tovrane-crew-filter-toggle"
        onPress={() => onFilterOpenChange(!isFilterOpen)}
      >
        <ListFilter />
      </IconButton>
      <IconButton label={t('sidebar.newBot')} onPress={() => onCreateBot()}>
        <Plus />
      </IconButton>
    </header>
  );
});
