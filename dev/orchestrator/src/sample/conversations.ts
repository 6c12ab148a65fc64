// What the sample crew and its person said to each other lately.

/** How many minutes ago, who spoke ("robin" or a bot's id), and what. */
type Line = [minutesAgo: number, speaker: string, content: string];

/**
 * One bot's thread as addSampleCrew reads it: `lines` become the thread's messages and `unread`
 * its unreadCount, which is 0 when the field is left out. Nothing compares the two, so keep
 * `unread` no larger than the run of bot messages at the end. Juno's 2, for example, stands for
 * her lines at 50 and 48 minutes.
 */
interface Conversation {
  /** How many of the newest messages the person has not seen. */
  unread?: number;
  /**
   * Oldest first, so minutesAgo falls from one line to the next, as in 90, 84, 1. addSampleCrew
   * keeps this order and does not sort; a line put in the wrong place would stay there with a time
   * that contradicts its neighbours.
   */
  lines: Line[];
}

/**
 * Counted in minutes, the unit of minutesAgo, because addSampleCrew multiplies by 60_000 to get
 * milliseconds. The DAY_MS in dates.ts is in milliseconds already and must not be mixed with
 * these. Here 5 * HOUR - 9 is 291, so that line was said 4 hours and 51 minutes ago.
 */
const HOUR = 60;
/**
 * 1440 minutes. Taking something away from a multiple moves a line closer to now: 2 * DAY - 1 is
 * 2879, the answer one minute after the question at 2880. Adding moves it further back: DAY + 3 *
 * HOUR is 1620, or 27 hours ago.
 */
const DAY = 24 * HOUR;

/**
 * Keyed by the id of the bot that owns the thread; a bot without an entry gets an empty one. The
 * speaker decides the author: 'robin' becomes the person, and any other value is taken as the id
 * of the bot that sent the line, which is how Juno can speak in Otto's thread. The contents are
 * Markdown, so line breaks in the template strings count, and backticks inside them need a
 * backslash. Some facts recur elsewhere and have to change together: the € 29 refund is also the
 * approval in equipment.ts, and the double € 86.20 is also in march.csv.
 */
export const CONVERSATIONS: Record<string, Conversation> = {
  'bot-main': {
    lines: [
      [2 * DAY, 'robin', 'What should I look at first this week?'],
      [
        2 * DAY - 1,
        'bot-main',
        `Three things are waiting for you, the shortest first:

1. **Pax** wants to refund one customer and needs your yes.
2. **Juno** has two drafts of the new note screen. She prefers the second.
3. **Ada** found an invoice from March that was paid twice.

The rest can run without you until Thursday.`,
      ],
      [2 * DAY - 4, 'robin', 'Tell Juno the second one, and ask Otto how long it would take.'],
      [
        2 * DAY - 5,
        'bot-main',
        'Done. Otto thinks two days, most of it for the map. I’ve put it on the board as **Build the new note screen**, and he starts when you press Start.',
      ],
      [40, 'robin', 'Is the spring release still on track?'],
      [
        38,
        'bot-main',
        `Yes, with one soft spot.

| Part | Who | State |
| --- | --- | --- |
| Offline map | Otto | in review |
| New note screen | Juno, Otto | started today |
| Release notes | Iris | draft is ready |
| Store pictures | nobody yet | **open** |

Shall I ask Juno about the store pictures?`,
      ],
    ],
  },
  'bot-ada': {
    unread: 1,
    lines: [
      [3 * DAY, 'robin', 'How did we do last month?'],
      [
        3 * DAY - 2,
        'bot-ada',
        `A good month: **€ 8,412 in, € 5,270 out.**

- Subscriptions grew by 6%, mostly yearly ones.
- Hosting went up by € 41, because of the map tiles.
- Nothing is overdue.

The figures come from the bank export of the 1st and the store’s payout report.`,
      ],
      [
        3 * HOUR,
        'bot-ada',
        'Kestrel Hosting charged us twice for March: € 86.20 on the 4th and again on the 9th. I have drafted a message to them. Shall I send it?',
      ],
    ],
  },
  'bot-mira': {
    lines: [
      [
        90,
        'robin',
        'Which other apps can identify a bird by its call without a connection? I only care about those that people really use.',
      ],
      [
        84,
        'bot-mira',
        `Three matter, and only one works fully offline.

The big free one needs a 300 MB download first, then hears about 600 European species. The second sends each recording away. The third promises offline use, but its reviews say otherwise since autumn; I’d call that **likely, not certain**.

Nobody lets you correct a wrong guess outdoors. That may be our opening.`,
      ],
      [1, 'robin', 'Good find. What would a model for our 120 most common species weigh?'],
    ],
  },
  'bot-otto': {
    lines: [
      [
        5 * HOUR,
        'robin',
        'Notes vanish when someone closes the app while it syncs. Two people wrote in.',
      ],
      [
        5 * HOUR - 9,
        'bot-otto',
        `Found it. We delete the local copy *before* the server has answered:

\`\`\`ts
await queue.remove(note.id);
await upload(note);
\`\`\`

Swapping the two lines fixes it, but a note could then be sent twice. The server already ignores a second copy, so that is safe.`,
      ],
      [5 * HOUR - 11, 'robin', 'Do it, with a test that closes the app in between.'],
      [
        4 * HOUR,
        'bot-otto',
        'Fixed, and the test fails without the change. Both customers’ notes are still on their phones: they will appear after the update.',
      ],
      [
        25,
        'bot-juno',
        'Robin chose the second draft of the note screen. The measures are in the design file; the big button needs 64 points, for gloves.',
      ],
      [24, 'bot-otto', 'Thanks. I’ll start with the layout and leave the map for last.'],
    ],
  },
  'bot-juno': {
    unread: 2,
    lines: [
      [
        2 * DAY,
        'robin',
        'The note screen is hard to use in the cold. Could you rethink it for gloves?',
      ],
      [
        DAY + 3 * HOUR,
        'bot-juno',
        `I stood outside with the prototype for an hour, so to speak. Two drafts:

**One** keeps everything and makes it larger. Safe, a little crowded.

**Two** shows one big button: *Heard it* or *Saw it*. All else waits until you are home.

I prefer the second. Nobody writes essays at minus five.`,
      ],
      [50, 'bot-juno', 'I’ve handed the second draft to Otto, with all measures.'],
      [
        48,
        'bot-juno',
        'One question for you: may the button be orange? It is the only colour that stays readable in snow and in reeds.',
      ],
    ],
  },
  'bot-pax': {
    lines: [
      [70, 'robin', 'How is the inbox today?'],
      [
        69,
        'bot-pax',
        'Quiet: eleven messages, nine answered. Two are about lost notes, and I told them what Otto found.',
      ],
      [
        18,
        'bot-pax',
        'Helga Brandt bought the yearly plan twice by mistake, four minutes apart. I’d like to refund the second payment, € 29.',
      ],
    ],
  },
  'bot-wren': {
    lines: [
      [
        6 * DAY,
        'robin',
        'Sam and I want to see cranes in October. By train, not more than four days.',
      ],
      [
        6 * DAY - 6,
        'bot-wren',
        `Then go to the Bodden coast, **8 to 11 October**. Up to 60,000 cranes rest there around that week.

- Thursday: train at 9:06, there by 15:40. Sunset from the dyke.
- Friday: the hide at Pramort. It must be booked; I hold two places until Sunday.
- Saturday: free, with bicycles.
- Sunday: home by 20:15.

All in, € 640 for both of you.`,
      ],
      [6 * DAY - 30, 'robin', 'Lovely. Book the hide.'],
      [
        6 * DAY - 32,
        'bot-wren',
        'Booked. The tickets are in your files, and I’ll watch the trains.',
      ],
    ],
  },
  'bot-basil': {
    lines: [
      [DAY + 8 * HOUR, 'robin', 'Something warm for tonight, half an hour at most?'],
      [
        DAY + 8 * HOUR - 1,
        'bot-basil',
        'Red lentil soup with lemon and cumin: 25 minutes, and you have everything but the lemon. No nuts anywhere near it.',
      ],
    ],
  },
  'bot-iris': {
    unread: 1,
    lines: [
      [
        4 * HOUR,
        'bot-iris',
        `The release notes, in 60 words:

> **Spring in your pocket.** Maps now work where the signal doesn’t. Notes take one tap, gloves on. And a note that you write while the phone loses its mind will still be there when it comes back.

Too playful for the last line?`,
      ],
    ],
  },
};
