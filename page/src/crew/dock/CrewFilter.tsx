import { Search } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { Button } from 'react-aria-components/Button';
import { isComposingKey } from '../../kit/isComposingKey';
import { SearchBox } from '../../kit/SearchBox';
import { useT } from '../../text/translation';

interface CrewFilterProps {
  /** The filter holds also while its field is closed. */
  isOpen: boolean;
  text: string;
  onChange(text: string): void;
  searchEverything(query: string): void;
}

/** Narrows the list of bots, and leads on to a search of everything else. */
export function CrewFilter({ isOpen, text, onChange, searchEverything }: CrewFilterProps) {
  const t = useT();
  const query = text.trim();

  function onKeyDown(press: KeyboardEvent) {
    // Enter also confirms what an input method proposes, and then it searches nothing.
    if (press.key !== 'Enter' || isComposingKey(press)) return;
    if (query === '') return;
    press.preventDefault();
    press.stopPropagation();
    searchEverything(query);
  }

  return (
    <>
      {isOpen && (
        <SearchBox
          autoFocus
          fullWidth
          label={t('sidebar.search')}
          placeholder={t('sidebar.searchPlaceholder')}
          value={text}
          onChange={onChange}
          className="px-2 pb-2"
          input={{ 'aria-keyshortcuts': 'Meta+K', onKeyDownCapture: onKeyDown }}
        />
      )}
      {query !== '' && (
        <Button className="tovrane-crew-search" onPress={() => searchEverything(query)}>
          <Search aria-hidden className="size-4 shrink-0 text-muted" />
          <span className="min-w-0 flex-1 truncate text-start">
            {t('sidebar.searchEverything', { query })}
          </span>
          <kbd aria-hidden className="text-xs text-muted">
            ↵
          </kbd>
        </Button>
      )}
    </>
  );
}
