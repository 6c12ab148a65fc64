import type { WelcomeCopy } from '../welcome-copy';

export const id: WelcomeCopy = {
  greeting: {
    named: 'Hai {firstName}, saya Tovrane.',
    unnamed: 'Hai, saya Tovrane.',
    lines: [
      'Beri tahu saya apa yang ingin Anda selesaikan. Saya bisa membantu langsung, atau mengajak spesialis yang tepat.',
      'Baru di sini? Saya bisa mengajak Anda berkeliling dulu.',
    ],
  },
  replies: {
    TASK: 'Saya punya tugas',
    CREW: 'Bantu saya menemukan tim yang tepat',
    TOUR: 'Ajak saya berkeliling',
  },
  taskQuestion: 'Tugas apa yang bisa saya bantu?',
  guide: [
    'Ini versi singkatnya.',
    '',
    '1. **Mulai di sini dengan sebuah tugas.** Saya bisa membantu langsung dan menjaga semuanya tetap teratur.',
    '2. **Ajak spesialis saat mereka bisa membantu.** Saya memberi mereka brief, mengumpulkan balasannya, dan membawa hasilnya kembali ke sini.',
    '3. **Setiap bot punya layarnya sendiri.** Lihat ia bekerja, ambil alih, atau tunjukkan sekali cara Anda melakukan sesuatu.',
    '4. **Hubungkan alat saat dibutuhkan.** Anda yang memilih akun mana dan bot mana yang mendapat akses.',
    '5. **Kumpulkan tugas dan hasilnya di Pekerjaan.** Rutinitas hanya berulang setelah Anda memilih jadwal.',
  ],
  afterGuide: 'Mau mencoba sesuatu sekarang?',
  assistantRole: 'Asisten utama',
  earlier: {
    taskQuestion: 'Tugas apa yang ingin Anda minta saya bantu?',
    guide: {
      2: '1. **Mulai di sini dengan sebuah tugas.** Saya bisa membantu langsung dan menjaga semua bagiannya tetap menyatu.',
      4: '3. **Setiap bot punya layarnya sendiri.** Tonton ia bekerja, ambil alih, atau tunjukkan sekali cara Anda melakukan sesuatu.',
      5: '4. **Hubungkan alat saat berguna.** Anda yang memilih akun mana dan bot mana yang mendapat akses.',
      6: '5. **Kumpulkan tugas dan hasilnya di Pekerjaan.** Rutinitas baru berulang setelah Anda memilih jadwal.',
    },
  },
};
