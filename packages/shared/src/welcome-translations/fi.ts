/*
 * Contains the Finnish welcome as data alone, typed by the shape that the other languages share.
 */
import type { WelcomeCopy } from '../welcome-copy';

/**
 * Both greetings say the same with and without a name, so a change to one usually needs the other.
 * The guide's numbers are part of the text, not generated, so moving an item means renumbering it
 * and moving its earlier entry too. Those entries, at 2 and 6, keep the former first and fifth
 * items in full, number and bold marks included.
 */
export const fi: WelcomeCopy = {
  greeting: {
    named: 'Hei {firstName}, olen Tovrane.',
    unnamed: 'Hei, olen Tovrane.',
    lines: [
      'Kerro, mitä haluat saada aikaan. Voin auttaa itse tai kutsua mukaan oikeat asiantuntijat.',
      'Uusi täällä? Voin ensin esitellä paikat.',
    ],
  },
  replies: {
    TASK: 'Minulla on tehtävä',
    CREW: 'Auta löytämään oikea tiimi',
    TOUR: 'Esittele paikat',
  },
  taskQuestion: 'Missä tehtävässä haluat minun auttavan?',
  guide: [
    'Tässä lyhyesti.',
    '',
    '1. **Aloita täältä tehtävällä.** Voin auttaa itse ja pidän langat käsissäni.',
    '2. **Kutsu asiantuntijoita, kun heistä on apua.** Perehdytän heidät, kokoan heidän vastauksensa ja tuon tuloksen takaisin tänne.',
    '3. **Jokaisella botilla on oma näyttö.** Seuraa sen työtä, ota ohjat tai näytä kerran, miten teet jonkin asian.',
    '4. **Yhdistä työkaluja, kun niistä on hyötyä.** Sinä valitset, mitkä tilit otetaan käyttöön ja mitkä botit saavat käyttöoikeuden.',
    '5. **Pidä tehtävät ja tuotokset koossa Työ-näkymässä.** Rutiinit toistuvat vasta, kun olet valinnut aikataulun.',
  ],
  afterGuide: 'Haluatko kokeilla jotain nyt?',
  assistantRole: 'Pääavustaja',
  earlier: {
    guide: {
      2: '1. **Aloita täältä tehtävällä.** Voin auttaa itse ja pidän langat yhdessä.',
      6: '5. **Pidä tehtävät ja tuotokset yhdessä kohdassa Työ.** Rutiinit toistuvat vasta, kun olet valinnut aikataulun.',
    },
  },
};
