import type { WelcomeCopy } from '../welcome-copy';

export const pt: WelcomeCopy = {
  greeting: {
    named: 'Oi, {firstName}! Eu sou o Tovrane.',
    unnamed: 'Oi! Eu sou o Tovrane.',
    lines: [
      'Conte o que você quer fazer. Posso ajudar diretamente ou chamar os especialistas certos.',
      'É sua primeira vez aqui? Posso mostrar tudo antes.',
    ],
  },
  replies: {
    TASK: 'Tenho uma tarefa',
    CREW: 'Quero ajuda para encontrar a equipe certa',
    TOUR: 'Mostre como funciona',
  },
  taskQuestion: 'Com que tarefa você quer a minha ajuda?',
  guide: [
    'Aqui vai o essencial.',
    '',
    '1. **Comece aqui com uma tarefa.** Posso ajudar diretamente e manter tudo em ordem.',
    '2. **Chame especialistas quando for útil.** Eu passo o briefing, reúno as respostas e trago o resultado para cá.',
    '3. **Cada bot tem a própria tela.** Veja-o trabalhar, assuma o controle ou mostre uma vez como você faz algo.',
    '4. **Conecte ferramentas quando forem úteis.** Você escolhe quais contas e quais bots têm acesso.',
    '5. **Mantenha tarefas e resultados juntos no Work.** As rotinas só se repetem depois que você escolhe um agendamento.',
  ],
  afterGuide: 'Quer experimentar algo agora?',
  assistantRole: 'Assistente principal',
  earlier: {
    guide: {
      0: 'Esta é a versão resumida.',
      3: '2. **Chame especialistas quando eles ajudarem.** Eu passo o briefing, reúno as respostas e trago o resultado para cá.',
      6: '5. **Mantenha tarefas e resultados juntos em Work.** As rotinas só se repetem depois que você escolhe um agendamento.',
    },
  },
};
