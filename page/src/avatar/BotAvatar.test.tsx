import type { BotStatus } from '@tovrane/shared/enums';
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { BotAvatar, type AvatarSize } from './BotAvatar';

const bot = { name: 'Ada', avatarColor: '#4c6ef5' };

test.each<[BotStatus, AvatarSize, boolean | undefined, string[]]>([
  ['ACTING', 'row', undefined, ['data-activity="acting"']],
  ['ACTING', 'md', undefined, ['data-activity="acting"', 'tovrane-mascot-ring']],
  ['THINKING', 'row', undefined, ['data-activity="thinking"']],
  ['THINKING', 'xs', true, ['data-activity="thinking"', 'data-mascot-thinking']],
  ['THINKING', 'lg', false, ['data-activity="thinking"']],
  ['AWAITING_APPROVAL', 'lg', undefined, []],
  ['ERROR', 'lg', undefined, []],
])('%s at size %s with detail %s shows %j', (status, size, detail, shown) => {
  const drawing = renderToStaticMarkup(
    <BotAvatar bot={bot} status={status} size={size} detail={detail} />,
  );
  const marks = /data-activity="\w+"|tovrane-mascot-ring|data-mascot-thinking/g;
  expect([...new Set(drawing.match(marks))].toSorted()).toEqual(shown.toSorted());
});

test('each mascot is tinted by a filter of its own', () => {
  const crew = renderToStaticMarkup(
    <>
      <BotAvatar bot={bot} />
      <BotAvatar bot={{ ...bot, avatarColor: '#2f9e44' }} />
    </>,
  );
  const ids = [...crew.matchAll(/<filter id="(clay-[\w-]+)"/g)].map((match) => match[1]);
  expect(new Set(ids).size).toBe(2);
  expect([...crew.matchAll(/url\(#(.+?)\)/g)].map((match) => match[1])).toEqual(ids);
});
