/*
 * Draws what a person can do about control of a bot's computer, one branch for each kind of seat
 * view. It keeps no state of its own: presses go out through the callbacks, and the bar changes
 * once the parent passes another view.
 */
import { Button } from '@heroui/react';
import { useT } from '../../text/translation';
import type { SeatControlView } from './seatControlView';

interface SeatControlBarProps {
  view: SeatControlView;
  /** Points out where control is taken. */
  isHinted: boolean;
  onTake(): void;
  onHandBack(epoch: number): void;
}

export function SeatControlBar({ view, isHinted, onTake, onHandBack }: SeatControlBarProps) {
  const t = useT();
  switch (view.kind) {
    // When isHinted is false the attribute becomes undefined, so React leaves it out instead of
    // writing the text "false".
    case 'available':
      return (
        <Button
          size="sm"
          className="tovrane-take-control"
          data-control-hint={isHinted || undefined}
          onPress={onTake}
        >
          {t('screen.screenCard.takeControl')}
        </Button>
      );
    // A seat that is still being waited for has an epoch already, so cancelling goes through the
    // same callback as handing back.
    case 'taking':
      return (
        <>
          <span role="status" className="text-sm text-muted">
            {t('screen.seatControlState.waitingForBot')}
          </span>
          <Button size="sm" variant="tertiary" onPress={() => onHandBack(view.epoch)}>
            {t('screen.screenCard.cancel')}
          </Button>
        </>
      );
    case 'driving':
      return (
        <Button size="sm" onPress={() => onHandBack(view.epoch)}>
          {t('screen.screenCard.handBack')}
        </Button>
      );
    case 'taken':
      return (
        <span role="status" className="text-sm text-muted">
          {t('screen.seatControlState.someoneElseInControl')}
        </span>
      );
  }
}
