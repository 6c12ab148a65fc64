// The names of everything that passes between a page and the main process. The
// sandboxed bridge script is bundled with this module: keep it free of imports.

// Requests of a page, each answered through `guardedIpc`.
export const TOKEN_GET_CHANNEL = 'tovrane:token:get';
export const TOKEN_SET_CHANNEL = 'tovrane:token:set';
export const AUTH_STATUS_CHANNEL = 'tovrane:auth:status';
export const AUTH_START_CHANNEL = 'tovrane:auth:start';
export const AUTH_COMPLETE_CHANNEL = 'tovrane:auth:complete';
export const AUTH_SIGN_OUT_CHANNEL = 'tovrane:auth:signOut';
export const OPEN_EXTERNAL_CHANNEL = 'tovrane:shell:openExternal';
export const APP_INFO_CHANNEL = 'tovrane:app:info';
export const LOCALE_CHANNEL = 'tovrane:locale:set';
export const WINDOW_THEME_CHANNEL = 'tovrane:window:theme';
export const UPDATE_GET_CHANNEL = 'tovrane:update:get';
export const UPDATE_INSTALL_CHANNEL = 'tovrane:update:install';
export const DETECT_HARNESSES_CHANNEL = 'tovrane:local-connector:detect-harnesses';
export const PICK_FOLDER_CHANNEL = 'tovrane:local-connector:pick-folder';
export const LIST_CONNECTORS_CHANNEL = 'tovrane:local-connector:list';
export const PAIR_CONNECTOR_CHANNEL = 'tovrane:local-connector:pair';
export const START_CONNECTOR_CHANNEL = 'tovrane:local-connector:start';
export const PAUSE_CONNECTOR_CHANNEL = 'tovrane:local-connector:pause';
export const UPDATE_CONNECTOR_CHANNEL = 'tovrane:local-connector:update';
export const UNPAIR_CONNECTOR_CHANNEL = 'tovrane:local-connector:unpair';
export const CURRENT_PROMPT_CHANNEL = 'tovrane:local-connector:current-prompt';
export const RESPOND_PROMPT_CHANNEL = 'tovrane:local-connector:respond-prompt';

// Facts and commands that the main process sends to pages.
export const AUTH_CHANGED_CHANNEL = 'tovrane:auth:changed';
export const UPDATE_CHANGED_CHANNEL = 'tovrane:update:changed';
export const LOCAL_CONNECTOR_STATE_CHANNEL = 'tovrane:local-connector:state';
export const LOCAL_CONNECTOR_PROMPT_CHANNEL = 'tovrane:local-connector:prompt';
export const NEW_BOT_CHANNEL = 'tovrane:menu:new-bot';
export const WINDOW_FULLSCREEN_CHANNEL = 'tovrane:window:fullscreen';
