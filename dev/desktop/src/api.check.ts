// Electron must offer all that the host's types promise, in the same shape: else
// an application that compiles for the host fails in Electron.
import type * as electron from 'electron';
import type * as host from './electron';

declare const offered: typeof electron;
offered satisfies typeof host;
