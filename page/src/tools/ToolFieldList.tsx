/*
 * Draws labels and values as a definition list, or nothing at all for an empty one. FieldValue
 * picks the look of each value from the field's flags.
 */
import { WholeText } from '../kit/WholeText';
import { InternalPathHint } from './InternalPathHint';
import { sandboxPathLabel, type ToolField } from './model/toolFields';

export function ToolFieldList({ fields }: { fields: readonly ToolField[] }) {
  if (fields.length === 0) return null;
  return (
    <dl data-selectable className="tovrane-tool-fields">
      {fields.map((field, index) => (
        <div key={index} className="contents">
          <dt>{field.label}</dt>
          <dd>
            <FieldValue {...field} />
          </dd>
        </div>
      ))}
    </dl>
  );
}

function FieldValue({ value, note, isInternalPath, isQuiet, isCode }: ToolField) {
  // The order of the checks matters: a quiet value ignores its other flags and its note, and an
  // internal path is drawn without its note too.
  if (isQuiet) return <span className="text-muted">{value}</span>;
  if (isInternalPath) {
    return (
      <>
        {sandboxPathLabel(value)} <InternalPathHint path={value} />
      </>
    );
  }
  const text = <WholeText isProse={!isCode}>{value}</WholeText>;
  return note === undefined ? (
    text
  ) : (
    <div className="flex flex-wrap items-baseline gap-x-2">
      {text}
      <div className="text-xs text-muted">
        <WholeText isProse>{note}</WholeText>
      </div>
    </div>
  );
}
