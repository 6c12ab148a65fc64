/*
 * Holds the assistant's welcome in Afrikaans as plain data, which the table of translations picks
 * up under the key af.
 */
import type { WelcomeCopy } from '../welcome-copy';

/**
 * The type fixes the guide at seven entries with an empty second one, so a dropped line fails to
 * compile. Item n stands at index n + 1: the earlier wordings under 3, 4 and 6 belong to items 2,
 * 3 and 5. When a line is reworded, its old text goes under its index. The curly apostrophe in
 * "’n" doesn't end the single-quoted string.
 */
export const af: WelcomeCopy = {
  greeting: {
    named: 'Hallo {firstName}, ek is Tovrane.',
    unnamed: 'Hallo, ek is Tovrane.',
    lines: [
      'Vertel my wat jy gedoen wil hê. Ek kan direk help of die regte spesialiste betrek.',
      'Nuut hier? Ek kan jou eers rondwys.',
    ],
  },
  replies: {
    TASK: 'Ek het ’n taak',
    CREW: 'Help my om die regte span te vind',
    TOUR: 'Wys my rond',
  },
  taskQuestion: 'Met watter taak moet ek jou help?',
  guide: [
    'Hier is die kort weergawe.',
    '',
    '1. **Begin hier met ’n taak.** Ek kan direk help en alles bymekaar hou.',
    '2. **Betrek spesialiste wanneer dit help.** Ek lig hulle in, versamel hul antwoorde en bring die resultaat hierheen terug.',
    '3. **Elke bot het sy eie skerm.** Kyk hoe die bot werk, neem oor, of wys een keer hoe jy iets doen.',
    '4. **Verbind hulpmiddels wanneer hulle nuttig is.** Jy kies watter rekeninge en watter bots toegang kry.',
    '5. **Hou take en resultate bymekaar in Werk.** Roetines word eers herhaal nadat jy ’n skedule gekies het.',
  ],
  afterGuide: 'Wil jy nou iets probeer?',
  assistantRole: 'Hoofassistent',
  earlier: {
    guide: {
      3: '2. **Bring spesialiste in wanneer dit help.** Ek lig hulle in, versamel hul antwoorde en bring die resultaat hierheen terug.',
      4: '3. **Elke bot het sy eie skerm.** Kyk hoe dit werk, neem oor, of wys dit een keer hoe jy iets doen.',
      6: '5. **Hou take en resultate bymekaar in Werk.** Roetines herhaal eers nadat jy ’n skedule kies.',
    },
  },
};
