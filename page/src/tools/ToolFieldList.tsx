import { InternalPathHint } from './InternalPathHint';
import { sandboxPathLabel, type ToolField } from './model/toolFields';

export function ToolFieldList({ fields }: { fields: readonly ToolField[] }) {
  if (fields.length === 0) return null;
  return (
    <dl data-selectable className="tovrane-tool-fields">
      {fields.map(({ label, value, isInternalPath }) => (
        <div key={label} className="contents">
          <dt>{label}</dt>
          <dd>
            {isInternalPath ? (
              <>
                {sandboxPathLabel(value)} <InternalPathHint path={value} />
              </>
            ) : (
              value
            )}
          </dd>
        </div>
      ))}
    </dl>
  );
}
