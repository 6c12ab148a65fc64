import { ListBox, Select } from '@heroui/react';
import { useT } from '../text/translation';

/** No category begins like this. */
const ALL_CATEGORIES_KEY = '\0all';

interface PluginCategorySelectProps {
  categories: readonly string[];
  /** Null is all of them. */
  value: string | null;
  onChange(category: string | null): void;
}

export function PluginCategorySelect({ categories, value, onChange }: PluginCategorySelectProps) {
  const t = useT();
  const options = [
    { id: ALL_CATEGORIES_KEY, label: t('plugins.allCategories') },
    ...categories.map((category) => ({ id: category, label: category })),
  ];
  return (
    <Select
      aria-label={t('plugins.filterByCategory')}
      value={value ?? ALL_CATEGORIES_KEY}
      onChange={(id) => onChange(id === null || id === ALL_CATEGORIES_KEY ? null : String(id))}
      className="w-47.5"
    >
      <Select.Trigger>
        <Select.Value />
        <Select.Indicator />
      </Select.Trigger>
      <Select.Popover className="max-h-72 min-w-56">
        <ListBox>
          {options.map(({ id, label }) => (
            <ListBox.Item key={id} id={id} textValue={label}>
              {label}
              <ListBox.ItemIndicator />
            </ListBox.Item>
          ))}
        </ListBox>
      </Select.Popover>
    </Select>
  );
}
