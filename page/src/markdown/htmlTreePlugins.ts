import { defaultRehypePlugins, type StreamdownProps } from 'streamdown/core';

type HtmlTreePlugins = NonNullable<StreamdownProps['rehypePlugins']>;
type Options = Readonly<Record<string, unknown>>;

interface SanitizerOptions extends Options {
  tagNames?: readonly unknown[];
  attributes?: Options;
}

/**
 * Keeps what our own Markdown plugins add and no more of the rest than before: no raw
 * HTML, no picture from anywhere, and links only as something to be asked about.
 */
export const HTML_TREE_PLUGINS: HtmlTreePlugins = createHtmlTreePlugins(defaultRehypePlugins);

export function createHtmlTreePlugins(defaults: Readonly<Record<string, unknown>>) {
  const [sanitize, sanitizerOptions] = pluginWithOptions(defaults, 'sanitize');
  const [harden, hardeningOptions] = pluginWithOptions(defaults, 'harden');
  const { tagNames = [], attributes }: SanitizerOptions = sanitizerOptions;

  return [
    [
      sanitize,
      {
        ...sanitizerOptions,
        tagNames: [
          ...tagNames.filter((name) => typeof name === 'string'),
          'mention',
          'sandboxpath',
        ],
        attributes: { ...attributes, mention: ['botid'], sandboxpath: ['path'] },
      },
    ],
    [
      harden,
      {
        ...hardeningOptions,
        allowedLinkPrefixes: ['*'],
        allowedProtocols: [],
        allowedImagePrefixes: [],
        allowDataImages: false,
        // Without it a refused link would read "[blocked]", in English.
        linkBlockPolicy: 'text-only',
      },
    ],
  ] as HtmlTreePlugins;
}

function pluginWithOptions(
  defaults: Readonly<Record<string, unknown>>,
  name: string,
): [plugin: unknown, options: Options] {
  const entry = defaults[name];
  if (Array.isArray(entry) && typeof entry[0] === 'function' && isOptions(entry[1]))
    return [entry[0], entry[1]];
  throw new Error(`The Markdown renderer's default plugin "${name}" has changed its shape.`);
}

function isOptions(value: unknown): value is Options {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
