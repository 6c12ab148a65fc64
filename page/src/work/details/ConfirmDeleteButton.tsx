import { Button } from '@heroui/react';
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { usePressed } from '../../kit/usePressed';

interface ConfirmDeleteButtonProps {
  label: string;
  /** What the second press will do. */
  consequence: string;
  onConfirm(): Promise<void>;
}

/** Deletes at the second press; after the first it says what will be gone, and Escape takes it back. */
export function ConfirmDeleteButton({ label, consequence, onConfirm }: ConfirmDeleteButtonProps) {
  const [isArmed, setArmed] = useState(false);
  const { press, stateOf } = usePressed();
  return (
    <FreshQuestion question={isArmed}>
      <Button
        size="sm"
        variant={isArmed ? 'danger' : 'danger-soft'}
        className="ms-auto"
        {...stateOf('delete')}
        onPress={() => (isArmed ? void press('delete', onConfirm) : setArmed(true))}
        onKeyDown={(event) => {
          if (isArmed && event.key === 'Escape') setArmed(false);
          else event.continuePropagation();
        }}
      >
        <Trash2 />
        {isArmed ? consequence : <span className="@max-sm:sr-only">{label}</span>}
      </Button>
    </FreshQuestion>
  );
}
