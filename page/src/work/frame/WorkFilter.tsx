import { decodeWorkScope, encodeWorkScope } from '../model/workScope';
import type { FilterField, FilterValues } from './filterFields';
import { FilterMenu } from './FilterMenu';
import { useProjectFilterField } from './useProjectFilterField';
import { useWorkScope } from './useWorkScope';

interface WorkFilterProps {
  /** What this view can be narrowed by besides the project. */
  fields: readonly FilterField[];
  values: FilterValues;
  onApply(values: FilterValues): void;
}

/** The filter of a view. Its project counts for all of them. */
export function WorkFilter({ fields, values, onApply }: WorkFilterProps) {
  const projectField = useProjectFilterField();
  const { scope, setScope } = useWorkScope();
  return (
    <FilterMenu
      fields={[projectField, ...fields]}
      values={{ ...values, project: encodeWorkScope(scope) }}
      onApply={(applied) => {
        setScope(decodeWorkScope(applied.project));
        onApply(applied);
      }}
    />
  );
}
