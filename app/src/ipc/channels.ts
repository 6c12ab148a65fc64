// The names of everything that passes between a page and the main process, each
// with the type of its method in the bridge. The sandboxed bridge script is
// bundled with this module: import nothing but types.
import type { TovraneBridge, Unsubscribe } from '@tovrane/shared/bridge';

declare const method: unique symbol;

/** Holds both ends to one method: an answer on the wrong channel doesn't compile. */
export type Channel<Method> = string & { readonly [method]?: Method };

/** Tells listeners of the page. */
export type EventChannel<Value> = Channel<(listener: (value: Value) => void) => Unsubscribe>;

type App = TovraneBridge['app'];
type Auth = TovraneBridge['auth'];
type LocalConnector = TovraneBridge['localConnector'];
type Token = TovraneBridge['token'];
type Update = TovraneBridge['update'];

// Requests of a page, each answered through `guardedIpc`.
export const TOKEN_GET_CHANNEL: Channel<Token['get']> = 'tovrane:token:get';
export const TOKEN_SET_CHANNEL: Channel<Token['set']> = 'tovrane:token:set';
export const AUTH_STATUS_CHANNEL: Channel<Auth['status']> = 'tovrane:auth:status';
export const AUTH_START_CHANNEL: Channel<Auth['start']> = 'tovrane:auth:start';
export const AUTH_COMPLETE_CHANNEL: Channel<Auth['complete']> = 'tovrane:auth:complete';
export const AUTH_SIGN_OUT_CHANNEL: Channel<Auth['signOut']> = 'tovrane:auth:signOut';
export const OPEN_EXTERNAL_CHANNEL: Channel<TovraneBridge['shell']['openExternal']> =
  'tovrane:shell:openExternal';
export const APP_INFO_CHANNEL: Channel<App['info']> = 'tovrane:app:info';
export const LOCALE_CHANNEL: Channel<App['setLocale']> = 'tovrane:locale:set';
export const WINDOW_THEME_CHANNEL: Channel<App['setTheme']> = 'tovrane:window:theme';
export const UPDATE_GET_CHANNEL: Channel<Update['state']> = 'tovrane:update:get';
export const UPDATE_INSTALL_CHANNEL: Channel<Update['install']> = 'tovrane:update:install';
export const DETECT_HARNESSES_CHANNEL: Channel<LocalConnector['detectHarnesses']> =
  'tovrane:local-connector:detect-harnesses';
export const PICK_FOLDER_CHANNEL: Channel<LocalConnector['pickFolder']> =
  'tovrane:local-connector:pick-folder';
export const LIST_CONNECTORS_CHANNEL: Channel<LocalConnector['list']> =
  'tovrane:local-connector:list';
export const PAIR_CONNECTOR_CHANNEL: Channel<LocalConnector['pair']> =
  'tovrane:local-connector:pair';
export const START_CONNECTOR_CHANNEL: Channel<LocalConnector['start']> =
  'tovrane:local-connector:start';
export const PAUSE_CONNECTOR_CHANNEL: Channel<LocalConnector['pause']> =
  'tovrane:local-connector:pause';
export const UPDATE_CONNECTOR_CHANNEL: Channel<LocalConnector['update']> =
  'tovrane:local-connector:update';
export const UNPAIR_CONNECTOR_CHANNEL: Channel<LocalConnector['unpair']> =
  'tovrane:local-connector:unpair';
export const CURRENT_PROMPT_CHANNEL: Channel<LocalConnector['currentPrompt']> =
  'tovrane:local-connector:current-prompt';
export const RESPOND_PROMPT_CHANNEL: Channel<LocalConnector['respondPrompt']> =
  'tovrane:local-connector:respond-prompt';

// Facts and commands that the main process sends to pages.
export const AUTH_CHANGED_CHANNEL: Channel<Auth['onChanged']> = 'tovrane:auth:changed';
export const UPDATE_CHANGED_CHANNEL: Channel<Update['onChanged']> = 'tovrane:update:changed';
export const LOCAL_CONNECTOR_STATE_CHANNEL: Channel<LocalConnector['onStateChanged']> =
  'tovrane:local-connector:state';
export const LOCAL_CONNECTOR_PROMPT_CHANNEL: Channel<LocalConnector['onPrompt']> =
  'tovrane:local-connector:prompt';
export const NEW_BOT_CHANNEL: Channel<TovraneBridge['menu']['onNewBot']> = 'tovrane:menu:new-bot';
export const WINDOW_FULLSCREEN_CHANNEL: EventChannel<boolean> = 'tovrane:window:fullscreen';
