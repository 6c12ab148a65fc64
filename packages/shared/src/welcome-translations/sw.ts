import type { WelcomeCopy } from '../welcome-copy';

export const sw: WelcomeCopy = {
  greeting: {
    named: 'Habari {firstName}, mimi ni Tovrane.',
    unnamed: 'Habari, mimi ni Tovrane.',
    lines: [
      'Niambie unachotaka kifanyike. Naweza kukusaidia moja kwa moja, au kuwaleta wataalamu wanaofaa.',
      'Wewe ni mgeni hapa? Naweza kukutembeza kwanza.',
    ],
  },
  replies: {
    TASK: 'Nina jukumu la kukupa',
    CREW: 'Nisaidie kupata timu inayofaa',
    TOUR: 'Nitembeze',
  },
  taskQuestion: 'Ungependa nikusaidie jukumu gani?',
  guide: [
    'Kwa ufupi ni hivi.',
    '',
    '1. **Anza hapa na jukumu.** Naweza kukusaidia moja kwa moja na kuhakikisha kila sehemu inaungana.',
    '2. **Walete wataalamu wanapohitajika.** Ninawapa maelezo, ninakusanya majibu yao na kuleta matokeo hapa.',
    '3. **Kila boti ana skrini yake mwenyewe.** Mtazame akifanya kazi, chukua udhibiti, au mwonyeshe mara moja tu jinsi unavyofanya kitu.',
    '4. **Unganisha zana zinapofaa.** Wewe unachagua akaunti zipi na boti zipi zinapata ufikiaji.',
    '5. **Weka majukumu na matokeo pamoja katika Kazi.** Ratiba hurudiwa tu baada ya wewe kuchagua wakati.',
  ],
  afterGuide: 'Ungependa kujaribu kitu sasa?',
  assistantRole: 'Msaidizi mkuu',
  earlier: {
    guide: {
      0: 'Hapa kwa ufupi.',
      4: '3. **Kila boti ana skrini yake mwenyewe.** Mtazame akifanya kazi, chukua udhibiti, au mwonyeshe mara moja jinsi unavyofanya kitu.',
    },
  },
};
