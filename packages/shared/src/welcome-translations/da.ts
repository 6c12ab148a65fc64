/*
 * Provides the Danish texts of the welcome, from greeting to guide, as a single constant without
 * behaviour.
 */
import type { WelcomeCopy } from '../welcome-copy';

/**
 * The placeholder in the named greeting must stay exactly as spelt, braces included, since it
 * isn't translated. Under earlier, index 2 is the first numbered item, because the opening line
 * and the empty one take 0 and 1. Its bold lead is the same in both wordings and just the sentence
 * after it differs.
 */
export const da: WelcomeCopy = {
  greeting: {
    named: 'Hej {firstName}, jeg er Tovrane.',
    unnamed: 'Hej, jeg er Tovrane.',
    lines: [
      'Fortæl mig, hvad du gerne vil have gjort. Jeg kan hjælpe direkte eller hente de rette specialister ind.',
      'Ny her? Jeg kan vise dig rundt først.',
    ],
  },
  replies: {
    TASK: 'Jeg har en opgave',
    CREW: 'Hjælp mig med at finde det rette team',
    TOUR: 'Vis mig rundt',
  },
  taskQuestion: 'Hvilken opgave vil du have hjælp til?',
  guide: [
    'Her er den korte version.',
    '',
    '1. **Begynd her med en opgave.** Jeg kan hjælpe direkte og holde styr på trådene.',
    '2. **Hent specialister ind, når det hjælper.** Jeg briefer dem, samler deres svar og bringer resultatet tilbage hertil.',
    '3. **Hver bot har sin egen skærm.** Se den arbejde, tag over, eller vis den én gang, hvordan du gør noget.',
    '4. **Forbind værktøjer, når de er nyttige.** Du vælger, hvilke konti og hvilke bots der får adgang.',
    '5. **Hold opgaver og leverancer samlet i Arbejde.** Rutiner gentages først, når du har valgt en tidsplan.',
  ],
  afterGuide: 'Vil du prøve noget nu?',
  assistantRole: 'Hovedassistent',
  earlier: {
    guide: {
      2: '1. **Begynd her med en opgave.** Jeg kan hjælpe direkte og holde sammen på trådene.',
    },
  },
};
