/*
 * Carries the German welcome as typed data, together with two guide lines in their former wording.
 */
import type { WelcomeCopy } from '../welcome-copy';

/**
 * The assistant says "du" throughout, so a new line should do the same. The earlier entries sit at
 * the index of the line they preceded: 2 is the first item, 6 the fifth and last. In the fifth the
 * bold lead itself changed, so the lead can't serve to match an old line with its present one; the
 * index does that.
 */
export const de: WelcomeCopy = {
  greeting: {
    named: 'Hallo {firstName}, ich bin Tovrane.',
    unnamed: 'Hallo, ich bin Tovrane.',
    lines: [
      'Sag mir, was du erledigen möchtest. Ich kann direkt helfen oder die richtigen Spezialisten dazuholen.',
      'Neu hier? Ich kann dir erst einmal alles zeigen.',
    ],
  },
  replies: {
    TASK: 'Ich habe eine Aufgabe',
    CREW: 'Hilf mir, das richtige Team zu finden',
    TOUR: 'Zeig mir alles',
  },
  taskQuestion: 'Bei welcher Aufgabe soll ich dir helfen?',
  guide: [
    'Hier die Kurzfassung.',
    '',
    '1. **Beginne hier mit einer Aufgabe.** Ich kann direkt helfen und behalte den Überblick.',
    '2. **Hol Spezialisten dazu, wenn sie helfen.** Ich briefe sie, sammle ihre Antworten und bringe das Ergebnis hierher zurück.',
    '3. **Jeder Bot hat seinen eigenen Bildschirm.** Sieh ihm bei der Arbeit zu, übernimm selbst oder zeig ihm einmal, wie du etwas machst.',
    '4. **Verbinde Tools, wenn sie nützlich sind.** Du entscheidest, welche Konten und welche Bots Zugriff bekommen.',
    '5. **Sammle Aufgaben und Ergebnisse unter Arbeit.** Routinen wiederholen sich erst, wenn du einen Zeitplan wählst.',
  ],
  afterGuide: 'Möchtest du gleich etwas ausprobieren?',
  assistantRole: 'Hauptassistent',
  earlier: {
    guide: {
      2: '1. **Beginne hier mit einer Aufgabe.** Ich kann direkt helfen und behalte alles im Zusammenhang.',
      6: '5. **Behalte Aufgaben und Ergebnisse unter Arbeit zusammen.** Routinen wiederholen sich erst, wenn du einen Zeitplan wählst.',
    },
  },
};
