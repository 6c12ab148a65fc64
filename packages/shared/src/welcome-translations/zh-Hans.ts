import type { WelcomeCopy } from '../welcome-translations';

export const zhHans: WelcomeCopy = {
  greeting: {
    named: '你好，{firstName}，我是 Tovrane。',
    unnamed: '你好，我是 Tovrane。',
    lines: [
      '告诉我你想完成什么。我可以直接帮忙，也可以请来合适的专家。',
      '第一次来？我可以先带你看看。',
    ],
  },
  replies: {
    TASK: '我有一个任务',
    CREW: '帮我找到合适的团队',
    TOUR: '带我看看',
  },
  taskQuestion: '你想让我帮你完成什么任务？',
  guide: [
    '简单介绍一下。',
    '',
    '1. **从这里的一个任务开始。** 我可以直接帮忙，并把各部分串在一起。',
    '2. **需要时请专家加入。** 我会向他们说明任务、收集回复，并把结果带回这里。',
    '3. **每个智能体都有自己的屏幕。** 你可以看它工作、随时接管，或者把你的做法演示一遍给它看。',
    '4. **在有用的时候连接工具。** 使用哪些账户、哪些智能体可以访问，都由你决定。',
    '5. **任务和成果都放在“工作”中。** 只有在你选好计划之后，定时任务才会重复运行。',
  ],
  afterGuide: '现在想试试看吗？',
  assistantRole: '主助手',
};
