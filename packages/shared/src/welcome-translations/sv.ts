import type { WelcomeCopy } from '../welcome-copy';

export const sv: WelcomeCopy = {
  greeting: {
    named: 'Hej {firstName}, jag är Tovrane.',
    unnamed: 'Hej, jag är Tovrane.',
    lines: [
      'Berätta vad du vill få gjort. Jag kan hjälpa till direkt eller ta in rätt specialister.',
      'Ny här? Jag kan visa dig runt först.',
    ],
  },
  replies: {
    TASK: 'Jag har en uppgift',
    CREW: 'Hjälp mig att hitta rätt team',
    TOUR: 'Visa mig runt',
  },
  taskQuestion: 'Vilken uppgift vill du ha hjälp med?',
  guide: [
    'Här är den korta versionen.',
    '',
    '1. **Börja här med en uppgift.** Jag kan hjälpa till direkt och hålla i trådarna.',
    '2. **Ta in specialister när de gör nytta.** Jag briefar dem, samlar in deras svar och kommer tillbaka hit med resultatet.',
    '3. **Varje bot har en egen skärm.** Se den arbeta, ta över eller visa den en gång hur du gör något.',
    '4. **Anslut verktyg när de behövs.** Du väljer vilka konton och vilka botar som får åtkomst.',
    '5. **Samla uppgifter och leveranser i Work.** Rutiner upprepas först när du har valt ett schema.',
  ],
  afterGuide: 'Vill du prova något nu?',
  assistantRole: 'Huvudassistent',
  earlier: {
    guide: {
      2: '1. **Börja här med en uppgift.** Jag kan hjälpa till direkt och håller ihop delarna.',
      3: '2. **Ta in specialister när de gör nytta.** Jag briefar dem, samlar in deras svar och tar tillbaka resultatet hit.',
      6: '5. **Håll ihop uppgifter och leveranser i Work.** Rutiner upprepas först när du har valt ett schema.',
    },
  },
};
