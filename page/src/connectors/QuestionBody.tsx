import { Modal } from '@heroui/react';
import type { ReactNode } from 'react';
import '../kit/wholeText.css';

/** It scrolls above the buttons, and its edge tells while there is more to read before one is pressed. */
export const QuestionBody = ({ children }: { children: ReactNode }) => (
  <Modal.Body className="tovrane-whole" style={{ maxHeight: 'none' }}>
    <div className="flex flex-col gap-4">{children}</div>
  </Modal.Body>
);
