// What a view of the work can be narrowed by, and how far it is.
import type { ReactNode } from 'react';
import type { SelectableOption } from '../../kit/OptionSelect';

export type FilterValue = string | boolean | null;
export type FilterValues = Readonly<Record<string, FilterValue>>;

interface SelectField {
  kind: 'select';
  key: string;
  label: string;
  /** What counts as no filter. */
  defaultValue: string | null;
  options: readonly SelectableOption[];
  /** With it, nothing can be chosen: that is null. */
  noneLabel?: string;
  /** Stands below the select. */
  footer?(closeMenu: () => void): ReactNode;
}

interface ToggleField {
  kind: 'toggle';
  key: string;
  label: string;
  defaultValue: false;
}

export type FilterField = SelectField | ToggleField;

export const filterValue = ({ key, defaultValue }: FilterField, values: FilterValues) =>
  Object.hasOwn(values, key) ? values[key]! : defaultValue;

export const filterDefaults = (fields: readonly FilterField[]): FilterValues =>
  Object.fromEntries(fields.map(({ key, defaultValue }) => [key, defaultValue]));

const activeFields = (fields: readonly FilterField[], values: FilterValues) =>
  fields.filter((field) => filterValue(field, values) !== field.defaultValue);

export const activeFilterCount = (fields: readonly FilterField[], values: FilterValues): number =>
  activeFields(fields, values).length;

/** A few words for each filter that has any. */
export function activeFilterChips(
  fields: readonly FilterField[],
  values: FilterValues,
): { key: string; label: string }[] {
  return activeFields(fields, values).flatMap((field) => {
    if (field.kind === 'toggle') return { key: field.key, label: field.label };
    const option = field.options.find(({ id }) => id === filterValue(field, values));
    return option ? { key: field.key, label: option.label } : [];
  });
}

/** What a select was applied with; null is no filter. */
export const chosenOption = (value: FilterValue | undefined): string | null =>
  typeof value === 'string' ? value : null;
