import { expect, it } from 'vitest';
import { isPageFile } from './pageFiles';

it.each([
  ['file:///opt/Tovrane%20Lite/page/assets/a.js?x#y', true],
  ['file:///opt/Tovrane%20Lite/page/../app/main.js', false],
  ['file:///opt/Tovrane%20Lite/page/%2e%2e/app/main.js', false],
  ['file:///opt/Tovrane%20Lite/page/..%2fapp/main.js', false],
  ['file:///opt/Tovrane%20Lite/page-other/a.js', false],
  ['file://server/opt/Tovrane%20Lite/page/a.js', false],
  ['file:///etc/passwd', false],
])('a page gets %s: %s', (address, isGiven) => {
  expect(isPageFile(address, '/opt/Tovrane Lite/page')).toBe(isGiven);
});
