/*
 * Swaps an icon button for a search field and back; the text belongs to the caller, and only the
 * swap is kept here.
 */
import { Search } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../kit/IconButton';
import { SearchBox } from '../../kit/SearchBox';

interface ViewSearchProps {
  label: string;
  placeholder: string;
  value: string;
  onChange(value: string): void;
}

/** A magnifier that opens into a field, and closes again when nothing stands in it. */
export function ViewSearch({ label, placeholder, value, onChange }: ViewSearchProps) {
  // 'left by key' draws the same button but focuses it, because Escape removes the field that had
  // the focus. After a blur the focus stays where the person moved it.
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
    <SearchBox
      autoFocus
      label={label}
      placeholder={placeholder}
      size="sm"
      variant="secondary"
      value={value}
      onChange={onChange}
      onBlur={() => value === '' && setState('button')}
      onKeyDown={(press) => {
        // Escape closes only an empty field; other presses go on to the handlers further out.
        if (press.key !== 'Escape' || value !== '') return press.continuePropagation();
        press.preventDefault();
        setState('left by key');
      }}
      className="w-60"
    />
  );
}
