/*
 * Gives the Spanish welcome as one typed constant, with the former wording of two guide lines
 * beside the present one.
 */
import type { WelcomeCopy } from '../welcome-copy';

/**
 * The named greeting is two sentences and the unnamed one is a single sentence, so neither can be
 * made from the other by removing the name; edit both. Index 0 under earlier is the guide's
 * opening line, not a numbered item, while 6 is the fifth item. Indexes that are absent there have
 * no former wording recorded.
 */
export const es: WelcomeCopy = {
  greeting: {
    named: 'Hola, {firstName}. Soy Tovrane.',
    unnamed: 'Hola, soy Tovrane.',
    lines: [
      'Dime qué te gustaría lograr. Puedo ayudarte directamente o traer a los especialistas adecuados.',
      '¿Es tu primera vez aquí? Puedo mostrarte todo antes de empezar.',
    ],
  },
  replies: {
    TASK: 'Tengo una tarea',
    CREW: 'Ayúdame a encontrar el equipo adecuado',
    TOUR: 'Muéstrame cómo funciona',
  },
  taskQuestion: '¿Con qué tarea te gustaría que te ayude?',
  guide: [
    'Aquí tienes lo esencial.',
    '',
    '1. **Empieza aquí con una tarea.** Puedo ayudarte directamente y mantener todo en orden.',
    '2. **Suma especialistas cuando te sirvan.** Les doy instrucciones, reúno sus respuestas y traigo el resultado aquí.',
    '3. **Cada bot tiene su propia pantalla.** Míralo trabajar, toma el control o muéstrale una vez cómo haces algo.',
    '4. **Conecta herramientas cuando sean útiles.** Tú eliges qué cuentas y qué bots tienen acceso.',
    '5. **Mantén las tareas y los resultados juntos en Trabajo.** Las rutinas solo se repiten después de que elijas una programación.',
  ],
  afterGuide: '¿Quieres probar algo ahora?',
  assistantRole: 'Asistente principal',
  earlier: {
    guide: {
      0: 'Esta es la versión corta.',
      6: '5. **Ten las tareas y los resultados juntos en Trabajo.** Las rutinas solo se repiten después de que elijas una programación.',
    },
  },
};
