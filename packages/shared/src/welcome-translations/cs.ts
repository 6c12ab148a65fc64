/*
 * Supplies the Czech welcome as one constant with no logic, typed so that a missing text is a
 * compile error.
 */
import type { WelcomeCopy } from '../welcome-copy';

/**
 * The assistant addresses the person formally ("vám"), while the replies, spoken by the person,
 * address the assistant informally ("Pomoz mi"); keep the two apart when editing. The earlier
 * entry at index 3 is the former second item, which differs from today's in the verb for
 * collecting the answers.
 */
export const cs: WelcomeCopy = {
  greeting: {
    named: 'Dobrý den, {firstName}, jsem Tovrane.',
    unnamed: 'Dobrý den, jsem Tovrane.',
    lines: [
      'Řekněte mi, co potřebujete zařídit. Pomůžu přímo, nebo přizvu ty správné specialisty.',
      'Jste tu poprvé? Můžu vás nejdřív provést.',
    ],
  },
  replies: {
    TASK: 'Mám úkol',
    CREW: 'Pomoz mi najít správný tým',
    TOUR: 'Proveď mě',
  },
  taskQuestion: 'S jakým úkolem vám mám pomoci?',
  guide: [
    'Tady je to ve zkratce.',
    '',
    '1. **Začněte tady úkolem.** Můžu pomoci přímo a postarám se, aby do sebe všechno zapadalo.',
    '2. **Přizvěte specialisty, když se hodí.** Předám jim zadání, shromáždím odpovědi a výsledek přinesu sem.',
    '3. **Každý bot má vlastní obrazovku.** Sledujte, jak pracuje, převezměte řízení, nebo mu jednou ukažte, jak něco děláte.',
    '4. **Připojte nástroje, když budou užitečné.** Vy vybíráte, které účty a kteří boti dostanou přístup.',
    '5. **Mějte úkoly a výstupy pohromadě v Práci.** Rutiny se opakují, teprve když zvolíte plán.',
  ],
  afterGuide: 'Chcete teď něco vyzkoušet?',
  assistantRole: 'Hlavní asistent',
  earlier: {
    guide: {
      3: '2. **Přizvěte specialisty, když se hodí.** Předám jim zadání, seberu odpovědi a výsledek přinesu sem.',
    },
  },
};
