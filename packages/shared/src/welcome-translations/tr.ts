import type { WelcomeCopy } from '../welcome-copy';

export const tr: WelcomeCopy = {
  greeting: {
    named: 'Merhaba {firstName}, ben Tovrane.',
    unnamed: 'Merhaba, ben Tovrane.',
    lines: [
      'Ne yapmak istediğini söyle. Doğrudan yardım edebilir ya da doğru uzmanları çağırabilirim.',
      'Burada yeni misin? Önce sana etrafı gezdirebilirim.',
    ],
  },
  replies: {
    TASK: 'Bir görevim var',
    CREW: 'Doğru ekibi bulmama yardım et',
    TOUR: 'Bana etrafı gezdir',
  },
  taskQuestion: 'Hangi görevde yardım etmemi istersin?',
  guide: [
    'Kısaca şöyle.',
    '',
    '1. **Buradan bir görevle başla.** Doğrudan yardım edebilir, tüm süreci takip edebilirim.',
    '2. **İhtiyaç duyunca uzmanları çağır.** Onlara brief veririm, yanıtlarını toplarım ve sonucu buraya getiririm.',
    '3. **Her botun kendi ekranı var.** Çalışmasını izle, kontrolü al ya da bir şeyi nasıl yaptığını ona bir kez göster.',
    '4. **Gerektiğinde araçları bağla.** Hangi hesaplara hangi botların erişeceğini sen seçersin.',
    "5. **Görevleri ve çıktıları İşler'de bir arada tut.** Rutinler ancak sen bir zamanlama seçince tekrarlanır.",
  ],
  afterGuide: 'Şimdi bir şey denemek ister misin?',
  assistantRole: 'Ana asistan',
  earlier: {
    guide: {
      2: '1. **Buradan bir görevle başla.** Doğrudan yardım edebilir, parçaları bir arada tutabilirim.',
      3: '2. **İşe yaradıklarında uzmanları çağır.** Onlara brief veririm, yanıtlarını toplarım ve sonucu buraya getiririm.',
    },
  },
};
