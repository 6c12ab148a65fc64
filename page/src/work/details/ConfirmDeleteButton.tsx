import { Button } from '@heroui/react';
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { FreshQuestion } from '../../kit/FreshQuestion';

interface ConfirmDeleteButtonProps {
  label: string;
  /** What the second press will do. */
  consequence: string;
  onConfirm(): void;
}

/** Deletes at the second press; after the first it says what will be gone, and Escape takes it back. */
export function ConfirmDeleteButton({ label, consequence, onConfirm }: ConfirmDeleteButtonProps) {
  const [isArmed, setArmed] = useState(false);
  return (
    <FreshQuestion question={isArmed}>
      <Button
        size="sm"
        variant={isArmed ? 'danger' : 'danger-soft'}
        className="ms-auto"
        onPress={() => (isArmed ? onConfirm() : setArmed(true))}
        onKeyDown={(press) => {
          if (isArmed && press.key === 'Escape') setArmed(false);
          else press.continuePropagation();
        }}
      >
        <Trash2 />
        {isArmed ? consequence : <span className="@max-sm:sr-only">{label}</span>}
      </Button>
    </FreshQuestion>
  );
}
