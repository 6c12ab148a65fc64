import type { Message } from '@tovrane/shared/models';

type Authorship = Pick<Message, 'author' | 'fromBotId'>;

/** A bot speaking in its own conversation. */
export const isOwnBotMessage = ({ author, fromBotId }: Authorship, botId: string): boolean =>
  author === 'BOT' && (fromBotId === null || fromBotId === botId);

/** Another bot speaking in this one's conversation. */
export const isPeerMessage = ({ author, fromBotId }: Authorship, botId: string): boolean =>
  author === 'BOT' && fromBotId !== null && fromBotId !== botId;
