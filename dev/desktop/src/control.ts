// How a test takes the person's place. The host offers it only to the program
// that started it with a channel between them; nobody else can reach it.
import type { Message } from './chromium/connection';

export interface MenuEntry {
  id?: string;
  label?: string;
  role?: string;
  submenu?: MenuEntry[];
}

/** What happens on the person's desktop. */
export type DesktopEvent =
  | { type: 'menu'; menu: MenuEntry[] }
  | { type: 'openExternal'; url: string }
  | { type: 'notification'; id: number; title: string; body: string }
  | { type: 'folderDialog'; id: number; title: string }
  | { type: 'errorBox'; title: string; content: string }
  /** A browser has started, and takes messages of its debugging protocol. */
  | { type: 'browser' }
  | { type: 'protocol'; message: Message };

/** What the person does there. */
export type PersonAction =
  | { type: 'clickMenu'; id: string }
  | { type: 'clickNotification'; id: number }
  | { type: 'chooseFolder'; id: number; folder: string | null }
  /** The person turns to another application. */
  | { type: 'leave' }
  | { type: 'quit' }
  | { type: 'protocol'; message: Message };

type Handlers = {
  [Type in PersonAction['type']]?: (action: Extract<PersonAction, { type: Type }>) => void;
};

export interface Control {
  tell(event: DesktopEvent): void;
  on<Type extends PersonAction['type']>(type: Type, handler: NonNullable<Handlers[Type]>): void;
}

export const control: Control | undefined = process.send && createControl();

function createControl(): Control {
  const handlers: Handlers = {};
  process.on('message', (action: PersonAction) => handlers[action.type]?.(action as never));
  return {
    tell: (event) => void (process.connected && process.send?.(event)),
    on(type, handler) {
      handlers[type] = handler as never;
    },
  };
}
