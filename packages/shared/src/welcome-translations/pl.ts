import type { WelcomeCopy } from '../welcome-copy';

export const pl: WelcomeCopy = {
  greeting: {
    named: 'Cześć, {firstName}! Jestem Tovrane.',
    unnamed: 'Cześć! Jestem Tovrane.',
    lines: [
      'Napisz, co chcesz załatwić. Pomogę ci od razu albo zaproszę do tego odpowiednich specjalistów.',
      'Jesteś tu pierwszy raz? Mogę cię najpierw oprowadzić.',
    ],
  },
  replies: {
    TASK: 'Mam zadanie',
    CREW: 'Pomóż mi dobrać ekipę',
    TOUR: 'Oprowadź mnie',
  },
  taskQuestion: 'W jakim zadaniu mam ci pomóc?',
  guide: [
    'Oto krótka wersja.',
    '',
    '1. **Zacznij tutaj od zadania.** Mogę pomóc bezpośrednio i dopilnować, żeby wszystko składało się w całość.',
    '2. **Zapraszaj specjalistów, kiedy się przydadzą.** Wprowadzam ich w temat, zbieram odpowiedzi i przynoszę wynik tutaj.',
    '3. **Każdy bot ma własny ekran.** Patrz, jak pracuje, przejmij kontrolę albo pokaż mu raz, jak coś robisz.',
    '4. **Podłączaj narzędzia, kiedy są potrzebne.** Ty wybierasz, które konta i które boty dostaną dostęp.',
    '5. **Trzymaj zadania i wyniki razem w Pracy.** Rutyny powtarzają się dopiero wtedy, gdy wybierzesz harmonogram.',
  ],
  afterGuide: 'Chcesz teraz czegoś spróbować?',
  assistantRole: 'Główny asystent',
  earlier: {
    guide: {
      2: '1. **Zacznij tutaj od zadania.** Mogę pomóc bezpośrednio i dopilnować, żeby wszystko się łączyło.',
    },
  },
};
