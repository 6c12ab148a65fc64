import { Chip } from '@heroui/react';
import type {
  VisualCell,
  VisualComparisonBlock,
  VisualComparisonOption,
} from '@tovrane/shared/visuals';
import { Check, Minus, Plus, X, type LucideIcon } from 'lucide-react';
import { Figure } from '../../kit/Figure';
import { useT } from '../../text/translation';
import { formatChartNumber } from '../charts/chartText';
import { Block } from './Block';

export function ComparisonBlock({ block }: { block: VisualComparisonBlock }) {
  const { title, options, criteria = [] } = block;
  const tellsMore = options.some(
    ({ summary, pros, cons }) => summary || pros?.length || cons?.length,
  );
  return (
    <Block kind="comparison" title={title}>
      {tellsMore && (
        <div className="grid grid-cols-[repeat(auto-fit,minmax(min(100%,180px),1fr))] gap-2.5">
          {options.map((option, index) => (
            // Options may share a name, and none of them moves.
            <OptionCard key={index} option={option} />
          ))}
        </div>
      )}
      {criteria.length > 0 && <CriteriaTable options={options} criteria={criteria} />}
    </Block>
  );
}

function OptionCard({ option }: { option: VisualComparisonOption }) {
  const t = useT();
  const { name, highlight: isHighlighted = false, summary, pros = [], cons = [] } = option;
  const badge = option.badge ?? (isHighlighted && t('visuals.recommended'));
  return (
    <article
      data-highlighted={isHighlighted || undefined}
      className="flex min-w-0 flex-col gap-2 rounded-xl border border-separator p-3 text-sm wrap-anywhere data-highlighted:border-accent data-highlighted:bg-accent-soft/40"
    >
      <header className="flex flex-wrap items-center justify-between gap-x-2 gap-y-1">
        <h3 dir="auto" className="max-w-full truncate font-semibold" title={name}>
          {name}
        </h3>
        {badge && (
          <Chip size="sm" variant="soft" color={isHighlighted ? 'accent' : 'default'}>
            <bdi>{badge}</bdi>
          </Chip>
        )}
      </header>
      {summary && (
        <p>
          <bdi>{summary}</bdi>
        </p>
      )}
      <PointList label={t('visuals.pros')} points={pros} Icon={Plus} iconClass="text-success" />
      <PointList
        label={t('visuals.cons')}
        points={cons}
        Icon={Minus}
        iconClass="text-danger"
        className="text-muted"
      />
    </article>
  );
}

interface PointListProps {
  label: string;
  points: readonly string[];
  Icon: LucideIcon;
  iconClass: string;
  className?: string;
}

const PointList = ({ label, points, Icon, iconClass, className = '' }: PointListProps) =>
  points.length > 0 && (
    <ul aria-label={label} className={`flex flex-col gap-1 ${className}`}>
      {points.map((point, index) => (
        <li key={index} className="flex gap-1.5">
          <Icon aria-hidden className={`mt-1 size-3 shrink-0 ${iconClass}`} />
          <bdi className="min-w-0">{point}</bdi>
        </li>
      ))}
    </ul>
  );

function CriteriaTable({
  options,
  criteria,
}: Required<Pick<VisualComparisonBlock, 'options' | 'criteria'>>) {
  const t = useT();
  return (
    <div className="tovrane-table-box" data-selectable>
      <table className="tovrane-table">
        <thead>
          <tr>
            <th scope="col">{t('visuals.criteria')}</th>
            {options.map(({ name }, index) => (
              <th key={index} scope="col">
                <bdi>{name}</bdi>
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {criteria.map(({ label, values }, index) => (
            <tr key={index}>
              <th scope="row">
                <bdi>{label}</bdi>
              </th>
              {options.map((_, option) => (
                <td key={option}>
                  <ComparisonValue value={values[option] ?? null} />
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

function ComparisonValue({ value }: { value: VisualCell }) {
  const t = useT();
  if (value === null) return <span className="text-muted">—</span>;
  if (typeof value === 'boolean') {
    return (
      <span className="relative">
        {value ? (
          <Check aria-hidden className="size-4 text-success" />
        ) : (
          <X aria-hidden className="size-4 text-muted" />
        )}
        {/* Who copies the table takes a word along. */}
        <span className="sr-only">{t(value ? 'visuals.yes' : 'visuals.no')}</span>
      </span>
    );
  }
  return typeof value === 'number' ? (
    <Figure>{formatChartNumber(value)}</Figure>
  ) : (
    <bdi>{value}</bdi>
  );
}
