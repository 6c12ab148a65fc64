import type { Edition } from '@tovrane/shared/enums';
import type { Endpoint } from '../http/endpoint';
import type { Chat } from '../chat/chat';
import type { ChatServices } from '../chat/stage';
import type { FrameHandlers, PageHandlers } from '../socket/appSocket';
import type { SocketRoute } from '../socket/upgrades';

/** What every area works with. What only one area remembers stays in its own file. */
export interface Services extends ChatServices {
  chat: Chat;
  edition: Edition;
}

/** A family of routes with what belongs to it. */
export interface Area {
  endpoints?: readonly Endpoint[];
  /** What it does about the frames that pages send. */
  frames?: FrameHandlers;
  /** Who comes and goes, and what their hands do. */
  pages?: PageHandlers;
  /** Sockets of its own, beside the app's. */
  sockets?: readonly SocketRoute[];
}
