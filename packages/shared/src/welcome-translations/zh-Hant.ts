import type { WelcomeCopy } from '../welcome-translations';

export const zhHant: WelcomeCopy = {
  greeting: {
    named: '嗨，{firstName}，我是 Tovrane。',
    unnamed: '嗨，我是 Tovrane。',
    lines: [
      '告訴我你想完成什麼。我可以直接幫忙，也可以找來合適的專家。',
      '第一次來嗎？我可以先帶你看看。',
    ],
  },
  replies: {
    TASK: '我有一項任務',
    CREW: '幫我找到合適的團隊',
    TOUR: '帶我看看',
  },
  taskQuestion: '你想要我幫你完成什麼任務？',
  guide: [
    '簡單介紹一下。',
    '',
    '1. **從這裡交代一項任務開始。** 我可以直接幫忙，並把各個環節整合在一起。',
    '2. **需要時找專家加入。** 我會向他們說明任務、收集回覆，再把結果帶回這裡。',
    '3. **每個機器人都有自己的畫面。** 你可以看它工作、隨時接管，或把你的做法示範一次給它看。',
    '4. **工具派得上用場時再連結。** 要用哪些帳戶、哪些機器人可以使用，都由你決定。',
    '5. **任務和成果都集中在「工作」。** 例行工作要等你選好排程後才會重複執行。',
  ],
  afterGuide: '現在想試試看嗎？',
  assistantRole: '主要助理',
};
