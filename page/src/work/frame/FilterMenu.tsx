/*
 * Shows how far a view is narrowed and lets the person change that in a popover. The button's
 * count and the chips read the applied values, while the form works on a pending copy that starts
 * from them. Apply hands that copy to the owner and Reset hands over the defaults, both through
 * one function that also closes the popover. Closing it in another way tells the owner nothing, so
 * the applied values stay as they were.
 */
import { Button, Popover } from '@heroui/react';
import { SlidersHorizontal } from 'lucide-react';
import { useState } from 'react';
import { OptionSelect } from '../../kit/OptionSelect';
import { Switch } from '../../kit/Switch';
import { useT } from '../../text/translation';
import {
  activeFilterChips,
  activeFilterCount,
  filterDefaults,
  filterValue,
  type FilterField,
  type FilterValue,
  type FilterValues,
} from './filterFields';

interface FilterMenuProps {
  fields: readonly FilterField[];
  /**
   * May lack the key of a field, which then counts as being at its default.
   */
  values: FilterValues;
  /**
   * Gets a whole set of values, not just the changed ones. After a reset it holds the keys of the
   * fields and no others.
   */
  onApply(values: FilterValues): void;
}

/** Narrows a view: nothing changes until the person applies it. */
export function FilterMenu({ fields, values, onApply }: FilterMenuProps) {
  const t = useT();
  // Controlled here, so that applying, resetting and a field's footer can close the popover as
  // well.
  const [isOpen, setOpen] = useState(false);
  const count = activeFilterCount(fields, values);
  // Three active filters give two chips and a count of 3. A field whose value matches no option is
  // counted too, but has no chip.
  const chips = activeFilterChips(fields, values).slice(0, 2);

  function apply(applied: FilterValues) {
    setOpen(false);
    onApply(applied);
  }

  return (
    <>
      {chips.map(({ key, label }) => (
        <span
          key={key}
          className="hidden max-w-36 truncate rounded-full bg-accent-soft px-2 py-0.5 text-xs font-medium text-accent @4xl:block"
        >
          {label}
        </span>
      ))}
      <Popover isOpen={isOpen} onOpenChange={setOpen}>
        <Button
          variant="ghost"
          size="sm"
          aria-label={count > 0 ? t('work.filter.active', { count }) : t('work.filterMenu.filter')}
        >
          <SlidersHorizontal aria-hidden />
          {t('work.filterMenu.filter')}
          {count > 0 && (
            <span className="grid size-4 place-items-center rounded-full bg-accent text-xs font-semibold text-accent-foreground tabular-nums">
              {count}
            </span>
          )}
        </Button>
        <Popover.Content placement="bottom end" className="w-72">
          <Popover.Dialog aria-label={t('work.filterMenu.filter')} className="p-0">
            <FilterForm
              fields={fields}
              values={values}
              onApply={apply}
              onClose={() => setOpen(false)}
            />
          </Popover.Dialog>
        </Popover.Content>
      </Popover>
    </>
  );
}

/** Drawn anew for each opening, so that what was chosen and not applied is gone. */
function FilterForm({ fields, values, onApply, onClose }: FilterMenuProps & { onClose(): void }) {
  const t = useT();
  // Read only when the form mounts: values that change while it is open do not reach this copy.
  const [pending, setPending] = useState(values);
  // Builds on the latest copy, so two choices made in quick succession both remain.
  const choose = (key: string, value: FilterValue) =>
    setPending((chosen) => ({ ...chosen, [key]: value }));
  // A select's value is cast, not checked: its key must hold a string or null, never a boolean.
  // The caption above it is hidden from screen readers, since the select carries the same text as
  // its label.
  return (
    <>
      <div className="flex flex-col gap-3.5 p-4">
        {fields.map((field) =>
          field.kind === 'toggle' ? (
            <Switch
              key={field.key}
              size="sm"
              isSelected={filterValue(field, pending) === true}
              onChange={(isOn) => choose(field.key, isOn)}
              isAtEnd
              className="text-sm"
            >
              {field.label}
            </Switch>
          ) : (
            <div key={field.key} className="flex flex-col gap-1">
              <span aria-hidden className="text-xs font-medium text-muted">
                {field.label}
              </span>
              <OptionSelect
                label={field.label}
                value={filterValue(field, pending) as string | null}
                options={field.options}
                noneLabel={field.noneLabel}
                onChange={(id) => choose(field.key, id)}
              />
              {field.footer?.(onClose)}
            </div>
          ),
        )}
      </div>
      <div className="flex justify-end gap-2 border-t border-separator px-4 py-3">
        <Button size="sm" variant="tertiary" onPress={() => onApply(filterDefaults(fields))}>
          {t('work.filterMenu.reset')}
        </Button>
        <Button size="sm" onPress={() => onApply(pending)}>
          {t('work.filterMenu.apply')}
        </Button>
      </div>
    </>
  );
}
