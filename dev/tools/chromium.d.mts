/**
 * Types the exports of `chromium.mjs` for the TypeScript that imports it.
 */
export function findChromium(): string | undefined;
export function installChromium(): boolean;
export function chromiumRemedy(): string;
export function hasScreen(): boolean;
