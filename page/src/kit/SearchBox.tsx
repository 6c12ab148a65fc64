import { SearchField } from '@heroui/react';
import type { ComponentProps } from 'react';
import { useT } from '../text/translation';
import { joinClasses } from './classNames';

interface SearchBoxProps extends Omit<ComponentProps<typeof SearchField>, 'children'> {
  label: string;
  /** Read out before it, where the label alone says too little. */
  groupLabel?: string;
  placeholder?: string;
  /** `sm` stands in a bar, `xs` above a table. */
  size?: 'xs' | 'sm' | 'md';
  /** What else the field itself needs to know. */
  input?: ComponentProps<typeof SearchField.Input>;
}

/** The usual one fills its line, as high as what stands beside it. */
const HEIGHT = { xs: 'h-7 min-h-7', sm: 'h-8 min-h-8', md: 'h-full' };

/** A field that narrows what stands below it. */
export function SearchBox({
  label,
  groupLabel,
  placeholder = label,
  size = 'md',
  input,
  ...field
}: SearchBoxProps) {
  const t = useT();
  return (
    <SearchField {...field} aria-label={label}>
      <SearchField.Group aria-label={groupLabel} className={HEIGHT[size]}>
        <SearchField.SearchIcon />
        <SearchField.Input
          {...input}
          placeholder={placeholder}
          className={joinClasses('min-w-0', size === 'xs' && 'text-xs')}
        />
        <SearchField.ClearButton aria-label={t('work.viewSearch.clearSearch')} />
      </SearchField.Group>
    </SearchField>
  );
}
