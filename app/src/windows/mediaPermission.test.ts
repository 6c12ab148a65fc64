import type { WebContents } from 'electron';
import { expect, it } from 'vitest';
import { registerMediaPermissions } from './mediaPermission';

it.each([
  ['media', ['audio'], true],
  ['media', ['video'], false],
  ['media', ['audio', 'video'], false],
  ['media', [], false],
  ['clipboard-sanitized-write', [], true],
  ['fullscreen', [], true],
  ['clipboard-read', [], false],
  ['notifications', [], false],
  ['geolocation', [], false],
] as const)(
  'permission %s %j is given to the own page alone: %s',
  (permission, mediaTypes, granted) => {
    const ownPage = {} as WebContents;
    const answers: boolean[] = [];
    registerMediaPermissions({
      session: {
        setPermissionCheckHandler() {},
        setPermissionRequestHandler(ask) {
          for (const page of [ownPage, {} as WebContents]) {
            ask?.(page, permission, (answer) => answers.push(answer), { mediaTypes } as never);
          }
        },
      },
      isRendererContents: (contents) => contents === ownPage,
    });
    expect(answers).toEqual([granted, false]);
  },
);
