import type { WelcomeCopy } from '../welcome-copy';

export const nl: WelcomeCopy = {
  greeting: {
    named: 'Hoi {firstName}, ik ben Tovrane.',
    unnamed: 'Hoi, ik ben Tovrane.',
    lines: [
      'Vertel me wat je gedaan wilt krijgen. Ik kan direct helpen of de juiste specialisten erbij halen.',
      'Nieuw hier? Ik kan je eerst even rondleiden.',
    ],
  },
  replies: {
    TASK: 'Ik heb een taak',
    CREW: 'Help me het juiste team te vinden',
    TOUR: 'Leid me rond',
  },
  taskQuestion: 'Bij welke taak wil je dat ik help?',
  guide: [
    'Hier is de korte versie.',
    '',
    '1. **Begin hier met een taak.** Ik kan direct helpen en houd alles bij elkaar.',
    '2. **Haal er specialisten bij als dat helpt.** Ik brief ze, verzamel hun antwoorden en breng het resultaat hier terug.',
    '3. **Elke bot heeft zijn eigen scherm.** Kijk mee terwijl hij werkt, neem het over of doe één keer voor hoe jij iets doet.',
    '4. **Koppel hulpmiddelen als ze nuttig zijn.** Jij kiest welke accounts en welke bots toegang krijgen.',
    '5. **Houd taken en resultaten bij elkaar in Work.** Routines worden pas herhaald als jij een schema kiest.',
  ],
  afterGuide: 'Wil je nu iets proberen?',
  assistantRole: 'Hoofdassistent',
  earlier: {
    guide: {
      6: '5. **Houd taken en resultaten bij elkaar in Work.** Routines herhalen pas als jij een schema kiest.',
    },
  },
};
