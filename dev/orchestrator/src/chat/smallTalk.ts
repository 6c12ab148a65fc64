// What bots say when a message asks for nothing in particular, one answer after another.

export const SMALL_TALK: Record<string, readonly string[]> = {
  'bot-main': [
    'Gladly. Shall I do it myself, or is it something for **Ada** or **Otto**? I’d say Otto: he knows the map best.',
    `Here is how I’d split it:

1. Juno draws it today.
2. Otto builds it tomorrow.
3. I remind you on Thursday to have a look.

Say “go” and I’ll tell them.`,
    'Noted. Nothing else is urgent, so you could close the laptop for an hour.',
  ],
  'bot-ada': [
    'Good timing, I was just closing the week: **€ 1,940 in, € 312 out**, nothing overdue. Is there a figure that you’d like to see closer?',
    `Two small things, since you ask:

- The insurance goes up by € 4 in May. Fine with me.
- We pay for a map licence that nobody has used since **January**. That’s € 19 a month.

Shall I cancel the licence?`,
    'I’d rather not guess. Give me until tomorrow, when the bank’s export is there, and you’ll have the exact amount.',
    'That’s covered. We keep three months of costs aside, which is € 15,800, and there are € 18,240 in the account.',
  ],
  'bot-otto': [
    'It builds, the tests are green, and I touched nothing else. What’s next?',
    'Possible, about half a day. The risky part is the old database on phones that haven’t been updated since autumn; I’d start there.',
  ],
  'bot-juno': [
    'Yes, and with less on the screen. If something has to explain itself, it’s in the wrong place.',
    'I’ll try it in two sizes and look at both from three metres away. Back in a moment.',
  ],
  'bot-wren': [
    'Take the 9:06. It’s eleven minutes slower and saves you a change with two suitcases.',
    'The weather turns on Friday, so I’d swap the bicycles and the museum.',
  ],
  'bot-basil': [
    'Barley with mushrooms and sage: 30 minutes, one pot, no nuts. You have everything but the sage.',
    'Then pancakes. There are four eggs, and they want to be used by Sunday.',
  ],
  'bot-iris': [
    'Shorter. “Notes that survive the cold” says it all; the rest is us being proud of ourselves.',
    'I’d keep the second sentence and drop the first. It only clears its throat.',
  ],
};

export const UNKNOWN_BOT: readonly string[] = [
  'Happy to. Tell me what a good result looks like, and I’ll start.',
  'Understood. I’ll work through it step by step and come back with something that you can check.',
  'That makes sense. One question first: who is it for?',
];
