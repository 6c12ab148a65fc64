import { composeRenderProps } from 'react-aria-components/composeRenderProps';

/** The look of a part, then what its caller adds. */
export const joinClasses = (...names: (string | false | null | undefined)[]): string =>
  names.filter(Boolean).join(' ');

type ByState<State> =
  | string
  | ((state: State & { defaultClassName: string | undefined }) => string)
  | undefined;

/** The same for a control, whose caller may look at its state too. */
export const withClasses = <State extends object>(
  added: ByState<State>,
  own: string,
): ((state: State & { defaultClassName: string | undefined }) => string) =>
  composeRenderProps(added, (names) => joinClasses(own, names));
