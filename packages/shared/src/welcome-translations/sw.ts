import type { WelcomeCopy } from '../welcome-translations';

export const sw: WelcomeCopy = {
  greeting: {
    named: 'Habari {firstName}, mimi ni Tovrane.',
    unnamed: 'Habari, mimi ni Tovrane.',
    lines: [
      'Niambie unachotaka kifanyike. Naweza kukusaidia moja kwa moja, au kuwaleta wataalamu wanaofaa.',
      'Ni mgeni hapa? Naweza kukutembeza kwanza.',
    ],
  },
  replies: {
    TASK: 'Nina jukumu',
    CREW: 'Nisaidie kupata timu inayofaa',
    TOUR: 'Nitembeze',
  },
  taskQuestion: 'Ungependa nikusaidie jukumu gani?',
  guide: [
    'Hapa kwa ufupi.',
    '',
    '1. **Anza hapa na jukumu.** Naweza kukusaidia moja kwa moja na kuhakikisha kila sehemu inaungana.',
    '2. **Walete wataalamu wanapohitajika.** Ninawapa maelezo, ninakusanya majibu yao na kuleta matokeo hapa.',
    '3. **Kila boti ana skrini yake mwenyewe.** Mtazame akifanya kazi, chukua udhibiti, au mwonyeshe mara moja jinsi unavyofanya kitu.',
    '4. **Unganisha zana zinapofaa.** Wewe unachagua akaunti zipi na boti zipi zinapata ufikiaji.',
    '5. **Weka majukumu na matokeo pamoja katika Kazi.** Ratiba hurudiwa tu baada ya wewe kuchagua wakati.',
  ],
  afterGuide: 'Ungependa kujaribu kitu sasa?',
  assistantRole: 'Msaidizi mkuu',
};
