import { useRef, type ComponentProps } from 'react';
import { useLayer } from '../kit/useLayer';

interface PaneFormProps extends ComponentProps<'form'> {
  onClose(): void;
}

/** A form that opens inside a pane. Escape ends it, and not the pane with all that is typed there. */
export function PaneForm({ onClose, ...form }: PaneFormProps) {
  const area = useRef<HTMLFormElement>(null);
  useLayer(area, { close: onClose, arrival: null });
  return <form {...form} ref={area} noValidate />;
}
