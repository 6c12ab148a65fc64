/*
 * Shows the message held in the crew report's failure store and renders nothing while that is
 * null.
 */
import { CircleAlert, X } from 'lucide-react';
import { IconButton } from '../../kit/IconButton';
import { useCrewReport } from '../../navigation/CrewReport';
import { useStore } from '../../store/store';
import { useT } from '../../text/translation';

/** What went wrong last, until the person has seen it or the next thing is tried. */
export function CrewFailure({ isNarrow }: { isNarrow: boolean }) {
  const t = useT();
  const { botActionFailure, setBotActionFailure } = useCrewReport();
  const text = useStore(botActionFailure);
  if (text === null) return null;
  // In the narrow layout the text is left to screen readers and shown to others as a tooltip, and
  // an alert icon replaces the cross. Pressing the button clears the message in both layouts.
  return (
    <div role="alert" className="tovrane-crew-failure">
      <span className={isNarrow ? 'sr-only' : 'min-w-0 flex-1 py-1.5 wrap-anywhere'}>{text}</span>
      <IconButton
        label={t('sidebar.dismissError')}
        tooltip={isNarrow ? text : undefined}
        className="text-danger"
        onPress={() => setBotActionFailure(null)}
      >
        {isNarrow ? <CircleAlert /> : <X />}
      </IconButton>
    </div>
  );
}
