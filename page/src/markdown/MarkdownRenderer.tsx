import { useMemo } from 'react';
import { Streamdown, type StreamdownProps, type StreamdownTranslations } from 'streamdown/core';
import { useHasBeen } from '../store/useHasBeen';
import type { Translate } from '../text/createTranslation';
import { useT } from '../text/translation';
import { CODE_HIGHLIGHTER_PLUGIN } from './codeHighlighterPlugin';
import { HTML_TREE_PLUGINS } from './htmlTreePlugins';
import { MARKDOWN_ELEMENTS, MentionContext } from './markdownElements';
import type { MarkdownTextProps } from './MarkdownText';
import { markdownTreePlugins } from './markdownTreePlugins';

const PLUGINS: StreamdownProps['plugins'] = { code: CODE_HIGHLIGHTER_PLUGIN };
const CONTROLS: StreamdownProps['controls'] = { code: true, table: true };
const LINK_SAFETY: StreamdownProps['linkSafety'] = { enabled: false };
// A link that is still being written is no link yet.
const COMPLETION: StreamdownProps['remend'] = { linkMode: 'text-only' };

const CONTROL_LABELS = [
  'copyCode',
  'downloadFile',
  'downloadDiagram',
  'downloadDiagramAsSvg',
  'downloadDiagramAsPng',
  'downloadDiagramAsMmd',
  'viewFullscreen',
  'exitFullscreen',
  'zoomIn',
  'zoomOut',
  'resetView',
  'copyTable',
  'copyTableAsMarkdown',
  'copyTableAsCsv',
  'copyTableAsTsv',
  'downloadTable',
  'downloadTableAsCsv',
  'downloadTableAsMarkdown',
  'imageNotAvailable',
  'downloadImage',
  'openExternalLink',
  'externalLinkWarning',
  'close',
  'copyLink',
  'copied',
  'openLink',
] as const satisfies readonly (keyof StreamdownTranslations)[];

const controlLabels = (t: Translate): Partial<StreamdownTranslations> =>
  Object.fromEntries(CONTROL_LABELS.map((name) => [name, t(`markdown.controls.${name}`)]));

export default function MarkdownRenderer({
  source,
  mentionBots,
  onBotMention,
  streaming = false,
}: Omit<MarkdownTextProps, 'className'>) {
  const t = useT();
  const labels = useMemo(() => controlLabels(t), [t]);
  const mentions = useMemo(
    () => ({ bots: mentionBots ?? [], onBotMention }),
    [mentionBots, onBotMention],
  );

  // Drawn as a whole at its end, a reply would lose what somebody has selected in it.
  const hasStreamed = useHasBeen(streaming);

  return (
    <MentionContext value={mentions}>
      <Streamdown
        mode={hasStreamed ? 'streaming' : 'static'}
        parseIncompleteMarkdown={streaming}
        remend={COMPLETION}
        remarkPlugins={markdownTreePlugins(mentionBots)}
        rehypePlugins={HTML_TREE_PLUGINS}
        components={MARKDOWN_ELEMENTS}
        plugins={PLUGINS}
        controls={CONTROLS}
        linkSafety={LINK_SAFETY}
        translations={labels}
        lineNumbers={false}
        // Long code and tables scroll with the conversation, not in a box of their own.
        codeBlockMaxHeight={0}
        tableMaxHeight={0}
        // Turns off the renderer's own classes, which are made for other themes: the
        // whole look is in markdown.css.
        prefix="renderer"
      >
        {source}
      </Streamdown>
    </MentionContext>
  );
}
