import { Button } from '@heroui/react';
import { Monitor, TriangleAlert } from 'lucide-react';
import { Spinner } from '../kit/Spinner';
import { useT } from '../text/translation';
import { placeholderText, screenPlaceholderAction, type PlaceholderView } from './screenCardView';

interface ScreenPlaceholderProps {
  view: PlaceholderView;
  onWake(): void;
}

/** Stands where the picture would be while there is none. */
export function ScreenPlaceholder({ view, onWake }: ScreenPlaceholderProps) {
  const t = useT();
  const label = screenPlaceholderAction(view, t);
  return (
    <div
      role="status"
      title={view.kind === 'failed' ? (view.reason ?? undefined) : undefined}
      className="tovrane-screen-overlay"
    >
      {view.kind === 'starting' && <Spinner />}
      {view.kind === 'stopped' && <Monitor className="size-5" />}
      {(view.kind === 'failed' || view.kind === 'capacity') && (
        <TriangleAlert className="size-5 text-warning" />
      )}
      <p dir="auto">{placeholderText(view, t)}</p>
      {label && (
        <Button size="sm" variant="secondary" onPress={onWake}>
          {label}
        </Button>
      )}
    </div>
  );
}
