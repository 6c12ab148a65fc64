import { X } from 'lucide-react';
import { useCallback, useRef, type ReactNode } from 'react';
import { IconButton } from '../../kit/IconButton';
import { LoadFailure } from '../../kit/LoadFailure';
import { PaneBody } from '../../kit/PaneBody';

interface WorkDetailFrameProps {
  label: string;
  title: string;
  closeLabel: string;
  onClose(): void;
  failure?: string | undefined;
  /** Asks again for what never came. */
  retry?: (() => Promise<void>) | undefined;
  /** Stays in view below what scrolls. */
  footer?: ReactNode;
  children?: ReactNode;
}

/** One task, goal or deliverable, open in the rail. */
export function WorkDetailFrame({
  label,
  title,
  closeLabel,
  onClose,
  failure,
  retry,
  footer,
  children,
}: WorkDetailFrameProps) {
  const heading = useRef<HTMLHeadingElement>(null);
  // What follows the button that tried again is a title, and the next key would change it.
  const leaveToHeading = useCallback(
    (place: HTMLDivElement) => () => {
      if (place.contains(document.activeElement)) heading.current?.focus();
    },
    [],
  );
  return (
    <aside aria-label={label} className="tovrane-rail tovrane-work-detail">
      <header className="tovrane-rail-header window-drag min-h-16 pb-2">
        <h2 ref={heading} tabIndex={-1} className="tovrane-rail-title tovrane-rail-section-title">
          {title}
        </h2>
        <IconButton label={closeLabel} className="window-no-drag" onPress={onClose}>
          <X />
        </IconButton>
      </header>
      {failure && retry ? (
        <div ref={leaveToHeading} className="contents">
          <LoadFailure text={failure} onRetry={retry} />
        </div>
      ) : (
        <PaneBody
          failure={failure}
          footer={footer}
          className="flex flex-col gap-6 px-3 pt-px pb-6 *:shrink-0"
        >
          {children}
        </PaneBody>
      )}
    </aside>
  );
}
