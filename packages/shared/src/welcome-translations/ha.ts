/*
 * Defines the Hausa welcome as typed data, with present wording only.
 */
import type { WelcomeCopy } from '../welcome-copy';

/**
 * There is no earlier field, which the type allows, so code that reads it must expect undefined.
 * The first time a line is reworded, the field has to be added with the old text: for the fourth
 * item, that is guide index 5. The assistant speaks to the person with the plural "ku" throughout.
 */
export const ha: WelcomeCopy = {
  greeting: {
    named: 'Sannu {firstName}, ni ne Tovrane.',
    unnamed: 'Sannu, ni ne Tovrane.',
    lines: [
      'Ku faɗa mini abin da kuke so a yi. Zan iya taimakawa kai tsaye, ko in kawo ƙwararrun da suka dace.',
      'Ku sababbi ne a nan? Zan iya fara zagayawa da ku.',
    ],
  },
  replies: {
    TASK: 'Ina da aiki',
    CREW: 'Taimaka mini in sami ƙungiyar da ta dace',
    TOUR: 'Zagaya da ni',
  },
  taskQuestion: 'Da wane aiki kuke so in taimaka muku?',
  guide: [
    'Ga bayanin a taƙaice.',
    '',
    '1. **Ku fara a nan da aiki.** Zan iya taimakawa kai tsaye kuma in riƙe komai a haɗe.',
    '2. **Ku kawo ƙwararru idan za su taimaka.** Ina ba su taƙaitaccen bayani, in tattara amsoshinsu, in dawo da sakamakon nan.',
    '3. **Kowane bot yana da allonsa.** Ku kalle shi yana aiki, ku karɓi iko, ko ku nuna masa sau ɗaya yadda kuke yin wani abu.',
    '4. **Ku haɗa kayan aiki idan suna da amfani.** Ku ne kuke zaɓar asusu da bots da za su sami dama.',
    '5. **Ku riƙe ayyuka da abubuwan fitarwa tare a Aiki.** Ayyukan maimaitawa suna maimaituwa ne kawai bayan kun zaɓi jadawali.',
  ],
  afterGuide: 'Kuna so ku gwada wani abu yanzu?',
  assistantRole: 'Babban mataimaki',
};
