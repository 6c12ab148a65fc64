import type { WelcomeCopy } from '../welcome-copy';

export const hu: WelcomeCopy = {
  greeting: {
    named: 'Szia, {firstName}! Tovrane vagyok.',
    unnamed: 'Szia! Tovrane vagyok.',
    lines: [
      'Mondd el, mit szeretnél elintézni. Segíthetek én magam, vagy bevonhatom a megfelelő szakértőket.',
      'Új vagy itt? Előbb körbevezethetlek.',
    ],
  },
  replies: {
    TASK: 'Van egy feladatom',
    CREW: 'Segíts megtalálni a megfelelő csapatot',
    TOUR: 'Vezess körbe',
  },
  taskQuestion: 'Milyen feladatban segítsek?',
  guide: [
    'Íme röviden.',
    '',
    '1. **Kezdd itt egy feladattal.** Segíthetek közvetlenül, és kézben tartom a szálakat.',
    '2. **Vonj be szakértőket, amikor jól jönnek.** Eligazítom őket, összegyűjtöm a válaszaikat, és idehozom az eredményt.',
    '3. **Minden botnak saját képernyője van.** Nézd, ahogy dolgozik, vedd át az irányítást, vagy mutasd meg neki egyszer, hogyan csinálsz valamit.',
    '4. **Csatlakoztass eszközöket, amikor hasznosak.** Te döntöd el, mely botok mely fiókokhoz férnek hozzá.',
    '5. **Tartsd együtt a feladatokat és az eredményeket a Munkában.** A rutinok csak akkor ismétlődnek, ha ütemezést választottál.',
  ],
  afterGuide: 'Kipróbálnál most valamit?',
  assistantRole: 'Fő asszisztens',
  earlier: {
    guide: {
      2: '1. **Kezdd itt egy feladattal.** Segíthetek közvetlenül, és egyben tartom a szálakat.',
      5: '4. **Csatlakoztass eszközöket, amikor hasznosak.** Te döntöd el, mely fiókokhoz és mely botok férnek hozzá.',
    },
  },
};
