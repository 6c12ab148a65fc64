import type { WelcomeCopy } from '../welcome-copy';

export const nb: WelcomeCopy = {
  greeting: {
    named: 'Hei {firstName}, jeg er Tovrane.',
    unnamed: 'Hei, jeg er Tovrane.',
    lines: [
      'Fortell meg hva du vil få gjort. Jeg kan hjelpe direkte eller hente inn de rette spesialistene.',
      'Ny her? Jeg kan vise deg rundt først.',
    ],
  },
  replies: {
    TASK: 'Jeg har en oppgave',
    CREW: 'Hjelp meg å finne det rette teamet',
    TOUR: 'Vis meg rundt',
  },
  taskQuestion: 'Hvilken oppgave vil du ha hjelp med?',
  guide: [
    'Her er kortversjonen.',
    '',
    '1. **Begynn her med en oppgave.** Jeg kan hjelpe direkte og holde trådene samlet.',
    '2. **Hent inn spesialister når det hjelper.** Jeg gir dem oppdraget, samler svarene deres og kommer tilbake hit med resultatet.',
    '3. **Hver bot har sin egen skjerm.** Se den jobbe, ta over, eller vis den én gang hvordan du gjør noe.',
    '4. **Koble til verktøy når de er nyttige.** Du velger hvilke kontoer og hvilke boter som får tilgang.',
    '5. **Hold oppgaver og leveranser samlet i Work.** Rutiner gjentas først når du har valgt en tidsplan.',
  ],
  afterGuide: 'Vil du prøve noe nå?',
  assistantRole: 'Hovedassistent',
  earlier: {
    guide: {
      3: '2. **Hent inn spesialister når det hjelper.** Jeg gir dem oppdraget, samler svarene deres og tar resultatet tilbake hit.',
    },
  },
};
