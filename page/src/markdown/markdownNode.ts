/** As much of a Markdown tree's node as is read and written here. */
export interface MarkdownNode {
  type: string;
  value?: string;
  children?: MarkdownNode[];
  position?: { start: { line: number } };
  /** Of a link, and of what leads to it or to a note by name. */
  url?: string;
  identifier?: string;
  label?: string | null;
  /** Of a picture. */
  alt?: string | null;
  /** Of a heading. */
  depth?: number;
  /** Of a list, and of an item that can be ticked. */
  ordered?: boolean | null;
  start?: number | null;
  checked?: boolean | null;
  /** Of code. */
  lang?: string | null;
  /** Of a table, by column. */
  align?: readonly ('left' | 'right' | 'center' | null)[] | null;
  /** Where a file is on a bot's computer. */
  path?: string;
  /** The bot that is mentioned. */
  botId?: string;
}
