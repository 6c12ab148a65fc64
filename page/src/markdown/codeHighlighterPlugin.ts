import type { PluginConfig } from 'streamdown/core';
import { LANGUAGE_NAMES, resolveLanguage } from './codeLanguages';
import { highlightCode, splitTokensIntoLines } from './highlightCode';

type CodePlugin = NonNullable<PluginConfig['code']>;

/** Colours the fenced code of Markdown. The themes are names only: code.css has the look. */
export const CODE_HIGHLIGHTER_PLUGIN: CodePlugin = {
  type: 'code-highlighter',
  name: 'shiki',
  getSupportedLanguages: () => [...LANGUAGE_NAMES],
  getThemes: () => ['github-light', 'github-dark'],
  supportsLanguage: (language) => resolveLanguage(language) !== null,
  highlight: ({ code, language }) => ({
    tokens: splitTokensIntoLines(highlightCode(code, language)).map((line) =>
      line.map(({ text, className }) => ({
        content: text,
        ...(className && { htmlAttrs: { className } }),
      })),
    ),
  }),
};
