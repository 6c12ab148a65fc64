import type { WelcomeCopy } from '../welcome-copy';

export const it: WelcomeCopy = {
  greeting: {
    named: 'Ciao {firstName}, sono Tovrane.',
    unnamed: 'Ciao, sono Tovrane.',
    lines: [
      'Dimmi cosa vorresti fare. Posso aiutarti direttamente o coinvolgere gli specialisti giusti.',
      'È la prima volta qui? Posso farti fare prima un giro.',
    ],
  },
  replies: {
    TASK: 'Ho un’attività da svolgere',
    CREW: 'Aiutami a trovare la squadra giusta',
    TOUR: 'Fammi fare un giro',
  },
  taskQuestion: 'Con quale attività vorresti che ti aiutassi?',
  guide: [
    'Ecco l’essenziale.',
    '',
    '1. **Inizia qui con un’attività.** Posso aiutarti direttamente e tenere le fila di tutto.',
    '2. **Coinvolgi gli specialisti quando servono.** Do loro le istruzioni, raccolgo le risposte e riporto qui il risultato.',
    '3. **Ogni bot ha il suo schermo.** Guardalo lavorare, prendi il controllo o mostragli una volta come fai qualcosa.',
    '4. **Connetti gli strumenti quando sono utili.** Scegli tu quali account e quali bot hanno accesso.',
    '5. **Tieni insieme attività e risultati in Work.** Le routine si ripetono solo dopo che hai scelto una pianificazione.',
  ],
  afterGuide: 'Vuoi provare qualcosa adesso?',
  assistantRole: 'Assistente principale',
  earlier: {
    guide: {
      0: 'Ecco la versione breve.',
      2: '1. **Inizia qui con un’attività.** Posso aiutarti direttamente e tenere insieme i pezzi.',
    },
  },
};
