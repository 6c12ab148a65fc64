import './visuals.css';
import type { VisualBlock } from '@tovrane/shared/visuals';
import { useHandoffActions } from '../navigation/useHandoffActions';
import { CalloutBlock } from './blocks/CalloutBlock';
import { ChartBlock } from './blocks/ChartBlock';
import { ChecksBlock } from './blocks/ChecksBlock';
import { ComparisonBlock } from './blocks/ComparisonBlock';
import { DiffBlock } from './blocks/DiffBlock';
import { HandoffBlock } from './blocks/HandoffBlock';
import { MetricsBlock } from './blocks/MetricsBlock';
import { TableBlock } from './blocks/TableBlock';
import { TimelineBlock } from './blocks/TimelineBlock';

export const VisualBlocks = ({ blocks }: { blocks: readonly VisualBlock[] }) =>
  blocks.map((block, index) => (
    // A visual never changes its blocks.
    <AnyBlock key={index} block={block} />
  ));

function AnyBlock({ block }: { block: VisualBlock }) {
  switch (block.kind) {
    case 'metrics':
      return <MetricsBlock block={block} />;
    case 'chart':
      return <ChartBlock block={block} />;
    case 'table':
      return <TableBlock block={block} />;
    case 'comparison':
      return <ComparisonBlock block={block} />;
    case 'timeline':
      return <TimelineBlock block={block} />;
    case 'callout':
      return <CalloutBlock block={block} />;
    case 'handoff':
      return <RoomHandoffBlock block={block} />;
    case 'checks':
      return <ChecksBlock block={block} />;
    case 'diff':
      return <DiffBlock block={block} />;
  }
}

type HandoffBlockOf = Extract<VisualBlock, { kind: 'handoff' }>;

const RoomHandoffBlock = ({ block }: { block: HandoffBlockOf }) => (
  <HandoffBlock block={block} actions={useHandoffActions()} />
);
