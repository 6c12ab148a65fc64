import type { WelcomeCopy } from '../welcome-copy';

export const vi: WelcomeCopy = {
  greeting: {
    named: 'Chào {firstName}, tôi là Tovrane.',
    unnamed: 'Xin chào, tôi là Tovrane.',
    lines: [
      'Hãy cho tôi biết bạn muốn hoàn thành việc gì. Tôi có thể giúp trực tiếp hoặc mời đúng chuyên gia vào cuộc.',
      'Bạn mới đến? Tôi có thể dẫn bạn xem một vòng trước.',
    ],
  },
  replies: {
    TASK: 'Tôi có một nhiệm vụ',
    CREW: 'Giúp tôi tìm đội phù hợp',
    TOUR: 'Dẫn tôi xem một vòng',
  },
  taskQuestion: 'Bạn muốn tôi giúp nhiệm vụ nào?',
  guide: [
    'Nói ngắn gọn thì thế này.',
    '',
    '1. **Bắt đầu tại đây với một nhiệm vụ.** Tôi có thể giúp trực tiếp và gắn kết mọi phần với nhau.',
    '2. **Mời chuyên gia khi họ giúp được.** Tôi giao việc cho họ, gom câu trả lời và mang kết quả về đây.',
    '3. **Mỗi bot có màn hình riêng.** Hãy xem nó làm việc, tự điều khiển, hoặc làm mẫu một lần để nó học theo.',
    '4. **Kết nối công cụ khi cần đến.** Bạn chọn tài khoản nào và bot nào được truy cập.',
    '5. **Giữ nhiệm vụ và kết quả cùng một chỗ trong Work.** Việc định kỳ chỉ lặp lại sau khi bạn chọn lịch chạy.',
  ],
  afterGuide: 'Bạn muốn thử ngay một việc không?',
  assistantRole: 'Trợ lý chính',
};
