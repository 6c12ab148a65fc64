import { Button } from '@heroui/react';
import { Trash2 } from 'lucide-react';
import { useState } from 'react';

interface ArmedButtonProps {
  label: string;
  /** What the second press will do. */
  consequence: string;
  onConfirm(): void;
}

/** Deletes at the second press; after the first it says what will be gone. */
export function ArmedButton({ label, consequence, onConfirm }: ArmedButtonProps) {
  const [isArmed, setArmed] = useState(false);
  return (
    <Button
      size="sm"
      variant={isArmed ? 'danger' : 'danger-soft'}
      className="ms-auto"
      onPress={() => (isArmed ? onConfirm() : setArmed(true))}
    >
      <Trash2 />
      {isArmed ? consequence : label}
    </Button>
  );
}
