import { asPlainObject } from '../../messages/jsonValues';
import { isEmpty, isScalar } from './toolFields';

/** The names of what lets somebody sign in. One too few is better than a command with a part left out. */
const SECRET =
  /(?:authorization|cookie|passphrase|password|secret|(?:access|api|auth|private|secret)[-_ ]?key)s?$/i;

/** A token may be a currency as well: “USDC”, or its address. */
const isSecretToken = (name: string, text: string) =>
  /token$/i.test(name) && /^(?:Bearer )?(?!0x)\S{20,}$/i.test(text);

/** Some write all headers in one text, or each in one. */
const isSecretHeader = (name: string, text: string) =>
  /headers?$/i.test(name) &&
  /(?:authorization|cookie|(?:access|api|auth|private)-(?:key|token))["']?:/i.test(text);

/** What a bot asks to do, as anybody beside the person may read it. */
export function withoutSecrets(value: unknown, name = ''): unknown {
  if (isEmpty(value) || typeof value === 'boolean' || typeof value === 'number') return value;
  if (SECRET.test(name)) return '•••';
  if (typeof value === 'string') {
    return isSecretToken(name, value) || isSecretHeader(name, value) ? '•••' : value;
  }
  if (Array.isArray(value)) return value.map((part) => withoutSecrets(part, name));
  const fields = asPlainObject(value)!;
  // A name of several words beside a value is a title, not a header or a variable.
  const named = `${[fields['name'], fields['key']].find(isScalar) ?? name}`;
  const nameOf = (key: string) => (key === 'value' && !/\s/.test(named) ? named : key);
  return Object.fromEntries(
    Object.entries(fields).map(([key, part]) => [key, withoutSecrets(part, nameOf(key))]),
  );
}
