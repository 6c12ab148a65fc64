// A bot's hands and eyes on the screen of its computer.
import { z } from '../zod';

/**
 * Shared by moving and clicking, so both count from the top left corner. Fractions are refused. No
 * upper bound is set, as the schema does not know the size of the screen.
 */
const point = {
  x: z.int().describe('Pixels from the left edge.'),
  y: z.int().describe('Pixels from the top edge.'),
};

/**
 * Both fields of `keyboard` are optional, so an empty object passes the parse. A scroll without
 * `amount` parses to undefined; the 3 in its description is not filled in here. The tools with an
 * empty object need no input.
 */
export const screenTools = {
  use_identity: z.object({
    identity: z
      .string()
      .describe(
        'The browser login to use: letters, digits, underscores and hyphens. Reuse a name that the person gave; a new one begins signed out.',
      ),
  }),
  capture_screen: z.object({}),
  record_screen_start: z.object({}),
  record_screen_stop: z.object({}),
  mouse_move: z.object(point),
  mouse_click: z.object({
    ...point,
    button: z
      .enum(['left', 'middle', 'right', 'double'])
      .optional()
      .describe('Left if left out; "double" is a double click.'),
  }),
  mouse_scroll: z.object({
    direction: z.enum(['up', 'down']),
    amount: z.int().min(1).max(10).optional().describe('Wheel steps; 3 if left out.'),
  }),
  keyboard: z.object({
    text: z.string().optional().describe('Text to type, line breaks included.'),
    keys: z
      .array(z.string())
      .optional()
      .describe('Keys to press in order, such as "ctrl+s". Modifiers: ctrl, alt, shift, super.'),
  }),
};
