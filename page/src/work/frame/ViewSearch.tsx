import { SearchField } from '@heroui/react';
import { Search } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';

interface ViewSearchProps {
  label: string;
  placeholder: string;
  value: string;
  onChange(value: string): void;
}

/** A magnifier that opens into a field, and closes again when nothing stands in it. */
export function ViewSearch({ label, placeholder, value, onChange }: ViewSearchProps) {
  const t = useT();
  const [state, setState] = useState<'button' | 'field' | 'left by key'>('button');
  if (state !== 'field') {
    return (
      <IconButton
        label={label}
        autoFocus={state === 'left by key'}
        onPress={() => setState('field')}
      >
        <Search />
      </IconButton>
    );
  }
  return (
    <SearchField
      autoFocus
      aria-label={label}
      variant="secondary"
      value={value}
      onChange={onChange}
      onBlur={() => value === '' && setState('button')}
      onKeyDown={(press) => {
        if (press.key !== 'Escape' || value !== '') return;
        press.preventDefault();
        setState('left by key');
      }}
      className="w-60"
    >
      <SearchField.Group className="h-8 min-h-8">
        <SearchField.SearchIcon />
        <SearchField.Input placeholder={placeholder} className="min-w-0" />
        <SearchField.ClearButton aria-label={t('work.viewSearch.clearSearch')} />
      </SearchField.Group>
    </SearchField>
  );
}
