import { asPlainObject } from '../../messages/jsonValues';
import { isEmpty } from './toolFields';

/** The names of what lets somebody sign in. One too few is better than a command with a part left out. */
const SECRET =
  /(?:authorization|cookie|passphrase|password|secret|(?:access|api|auth|private|secret)[-_ ]?key)s?$/i;

/** A token may be a currency as well: “USDC”, or its address. */
const isSecretToken = (name: string, value: unknown) =>
  /token$/i.test(name) && /^(?:Bearer )?(?!0x)\S{20,}$/i.test(`${value}`);

/** What a bot asks to do, as anybody beside the person may read it. */
export function withoutSecrets(value: unknown, name = ''): unknown {
  if (isEmpty(value) || typeof value === 'boolean' || typeof value === 'number') return value;
  if (SECRET.test(name) || isSecretToken(name, value)) return '•••';
  if (Array.isArray(value)) return value.map((part) => withoutSecrets(part, name));
  const fields = asPlainObject(value);
  if (fields) {
    // Some write each header as { name, value }. But a name of several words is a title.
    const named = String(fields['name'] ?? fields['key'] ?? name);
    const nameOf = (key: string) => (key === 'value' && !/\s/.test(named) ? named : key);
    return Object.fromEntries(
      Object.entries(fields).map(([key, part]) => [key, withoutSecrets(part, nameOf(key))]),
    );
  }
  if (!/headers?$/i.test(name)) return value;
  return String(value).replaceAll(
    /^([\w-]+): *(.+)/gm,
    (_line, header: string, content: string) => `${header}: ${withoutSecrets(content, header)}`,
  );
}
