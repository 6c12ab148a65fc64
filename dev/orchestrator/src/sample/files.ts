// Files that the sample crew made.

interface SampleFile {
  /**
   * Handed to storeFile with the filename and MIME type. The deliverable refers to the id that
   * storeFile returns.
   */
  id: string;
  filename: string;
  mimeType: string;
  title: string;
  summary: string | null;
  botId: string;
  /**
   * Links the file to a task in work.ts, from which the deliverable takes its goal and project;
   * with null, both stay null.
   */
  taskId: string | null;
  contents: string;
}

/**
 * march.csv agrees with what Ada says in conversations.ts: its two incoming rows make 6120.40 +
 * 2291.60 = 8412.00, her “€ 8,412 in”. Its two equal Kestrel Hosting rows are the double payment
 * that task-hosting is about, so edit all of these together.
 */
export const FILES: SampleFile[] = [
  {
    id: 'file-notes',
    filename: 'release-notes.md',
    mimeType: 'text/markdown',
    title: 'Release notes, second draft',
    summary: 'For both stores, under 500 characters.',
    botId: 'bot-iris',
    taskId: 'task-notes',
    contents: `# Fieldnote 3

**Spring in your pocket.**

- Maps now work where the signal doesn’t.
- Notes take one tap, gloves on.
- A note that you write while the phone loses its mind will still be there when it comes back.
`,
  },
  {
    id: 'file-books',
    filename: 'march.csv',
    mimeType: 'text/csv',
    title: 'March, matched',
    summary: null,
    botId: 'bot-ada',
    taskId: 'task-hosting',
    contents: `date,who,amount,invoice
2026-03-02,App store,6120.40,A-118
2026-03-04,Kestrel Hosting,-86.20,K-2231
2026-03-09,Kestrel Hosting,-86.20,K-2231
2026-03-31,Yearly plans,2291.60,A-121
`,
  },
  {
    id: 'file-screen',
    filename: 'note-screen.svg',
    mimeType: 'image/svg+xml',
    title: 'Note screen, second draft',
    summary: 'One button, for gloves.',
    botId: 'bot-juno',
    taskId: 'task-screen',
    contents: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 640" font-family="sans-serif">
  <rect width="320" height="640" rx="36" fill="#eef3ee"/>
  <path d="M0 190 70 120l60 50 80-90 110 110v250H0z" fill="#cfdfd2"/>
  <text x="160" y="70" text-anchor="middle" font-size="22" fill="#1d1830">Reed bunting?</text>
  <circle cx="160" cy="470" r="104" fill="#e8590c"/>
  <text x="160" y="480" text-anchor="middle" font-size="32" font-weight="700" fill="#fff">Heard it</text>
</svg>
`,
  },
];
