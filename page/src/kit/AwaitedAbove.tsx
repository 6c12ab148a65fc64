/**
 * In place of what comes in a moment: the sections below are seen together with it, so as not to jump
 * away from under the pointer. Of anything wider than sections, Chromium would style each list of the
 * page anew whenever something comes or goes in it.
 */
export const AwaitedAbove = () => <div className="[&~section]:invisible" />;
