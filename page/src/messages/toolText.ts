// How what goes into a tool and comes out of it is put into words.
import { PLUGIN_BRIDGE_TOOL_NAME, PluginBridgeCallSchema } from '@tovrane/shared/agent';
import { translate } from '../text/translation';

/** Cuts a long text and tells how long it was. */
export const truncateWithCount = (text: string, limit: number): string =>
  text.length <= limit
    ? text
    : // Filled in, it would get direction marks, which a copied command must not have.
      text.slice(0, limit) + translate('tools.truncated', { text: '', count: text.length });

/** Never throws, whatever a tool was given. */
export function safeStringify(value: unknown, indent?: number): string {
  try {
    return JSON.stringify(value, null, indent) ?? String(value);
  } catch {
    return String(value);
  }
}

const plain = (value: unknown) => (typeof value === 'string' ? value : safeStringify(value));

/** A tool's input on one line. */
export function summarizeToolInput(input: unknown, limit = 120): string {
  if (input === undefined || input === null) return '';
  const fields = typeof input === 'object' && !Array.isArray(input) ? Object.entries(input) : null;
  if (fields?.length === 0) return '';
  if (!fields) return truncateWithCount(plain(input), limit);
  const [only, ...others] = fields;
  return truncateWithCount(
    only && others.length === 0
      ? plain(only[1])
      : fields.map(([name, value]) => `${name}=${plain(value)}`).join(' '),
    limit,
  );
}

export function toolErrorText(error: unknown): string {
  const message =
    typeof error === 'object' && error !== null && 'message' in error ? error.message : error;
  return typeof message === 'string' && message ? message : translate('tools.failedGeneric');
}

/** A plugin's tool is called through one of ours; people are told of the plugin's. */
export function unwrapPluginToolCall(
  toolName: string,
  input: unknown,
): { toolName: string; input: unknown } {
  if (toolName !== PLUGIN_BRIDGE_TOOL_NAME) return { toolName, input };
  const { data: call } = PluginBridgeCallSchema.safeParse(input);
  return call ? { toolName: call.tool, input: call.arguments ?? {} } : { toolName, input };
}
