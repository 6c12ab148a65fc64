/*
 * Offers the French welcome as one constant, in the formal "vous" on both the assistant's and the
 * person's side.
 */
import type { WelcomeCopy } from '../welcome-copy';

/**
 * Apostrophes are the curly kind, as in "J’ai", so they need no escape inside single quotes; a
 * straight one would end the string. The one earlier entry, at index 6, is the fifth item, whose
 * second sentence was longer. A further rewording of that item has one slot to use, as each index
 * holds a single string.
 */
export const fr: WelcomeCopy = {
  greeting: {
    named: 'Bonjour {firstName}, je suis Tovrane.',
    unnamed: 'Bonjour, je suis Tovrane.',
    lines: [
      'Dites-moi ce que vous voulez accomplir. Je peux vous aider directement ou faire appel aux bons spécialistes.',
      'Vous débutez ici ? Je peux d’abord vous faire visiter.',
    ],
  },
  replies: {
    TASK: 'J’ai une tâche',
    CREW: 'Aidez-moi à trouver la bonne équipe',
    TOUR: 'Faites-moi visiter',
  },
  taskQuestion: 'Pour quelle tâche voulez-vous mon aide ?',
  guide: [
    'Voici l’essentiel.',
    '',
    '1. **Commencez ici avec une tâche.** Je peux vous aider directement et garder le tout cohérent.',
    '2. **Faites appel à des spécialistes quand c’est utile.** Je les briefe, je réunis leurs réponses et je rapporte le résultat ici.',
    '3. **Chaque bot a son propre écran.** Regardez-le travailler, prenez la main ou montrez-lui une fois comment vous faites.',
    '4. **Connectez des outils quand ils sont utiles.** Vous choisissez quels comptes et quels bots y ont accès.',
    '5. **Gardez tâches et résultats ensemble dans Travail.** Les routines ne se répètent qu’après le choix d’une planification.',
  ],
  afterGuide: 'Envie d’essayer quelque chose maintenant ?',
  assistantRole: 'Assistant principal',
  earlier: {
    guide: {
      6: '5. **Gardez tâches et résultats ensemble dans Travail.** Les routines ne se répètent qu’une fois que vous avez choisi une planification.',
    },
  },
};
