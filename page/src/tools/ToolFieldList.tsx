import { WholeText } from '../kit/WholeText';
import { InternalPathHint } from './InternalPathHint';
import { sandboxPathLabel, type ToolField } from './toolFields';

export function ToolFieldList({ fields }: { fields: readonly ToolField[] }) {
  if (fields.length === 0) return null;
  return (
    <dl data-selectable className="tovrane-tool-fields">
      {fields.map(({ label, value, isInternalPath, isCode }, index) => (
        <div key={index} className="contents">
          <dt>{label}</dt>
          <dd>
            {isInternalPath ? (
              <>
                {sandboxPathLabel(value)} <InternalPathHint path={value} />
              </>
            ) : isCode ? (
              <WholeText>{value}</WholeText>
            ) : (
              <bdi>{value}</bdi>
            )}
          </dd>
        </div>
      ))}
    </dl>
  );
}
