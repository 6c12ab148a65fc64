import { Button, Chip } from '@heroui/react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Spinner } from '../kit/Spinner';
import { useCrew } from '../live/CrewContext';
import { useT } from '../text/translation';
import { createScreenInput, type ScreenInput } from './seat/createScreenInput';
import type { ScreenStreamEnding } from './stream/ScreenStreamClient';
import type { ShownScreen } from './stream/showScreen';
import { useOpenScreenStream } from './stream/useOpenScreenStream';

interface ScreenStreamViewerProps {
  botId: string;
  widthPx: number;
  heightPx: number;
  name: string;
  quality: number;
  /** The person controls the computer, whether or not they can reach it here. */
  isDriving: boolean;
  /** Keys and pointer go to the computer. */
  isInteractive: boolean;
  /** Always the same function. */
  onPress(): void;
}

/** The live picture of one bot's screen: another bot or another size needs another viewer. */
export function ScreenStreamViewer({ isDriving, onPress, ...screen }: ScreenStreamViewerProps) {
  const { botId } = screen;
  const { watchScreen, sendScreenInput, credentialsRevision } = useCrew();
  const [input] = useState(() =>
    createScreenInput((message) => sendScreenInput(botId, message), onPress),
  );
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    const stopWatching = watchScreen(botId);
    return () => {
      input.releaseHeldInput();
      stopWatching();
    };
  }, [botId, input, watchScreen]);
  useEffect(() => {
    if (isDriving) input.catchUp();
  }, [input, isDriving]);

  return (
    <LivePicture
      key={`${credentialsRevision} ${attempt}`}
      {...screen}
      input={input}
      onReconnect={() => setAttempt(attempt + 1)}
    />
  );
}

interface LivePictureProps extends Omit<ScreenStreamViewerProps, 'isDriving' | 'onPress'> {
  input: ScreenInput;
  onReconnect(): void;
}

/** One connection, from its first picture to its end. */
function LivePicture({ quality, isInteractive, onReconnect, ...picture }: LivePictureProps) {
  const t = useT();
  const openScreenStream = useOpenScreenStream();
  const element = useRef<HTMLDivElement>(null);
  const [screen, setScreen] = useState<ShownScreen | null>(null);
  const [hasPicture, setHasPicture] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);

  // Nobody sees what the keys do once the picture stands still.
  const takesInput = isInteractive && problem === null;

  const ended = (ending: ScreenStreamEnding) =>
    setProblem(
      ending.kind === 'lost' ? ending.message : t('screen.screenCard.theComputerIsNotRunning'),
    );
  const show = useEffectEvent(({ showScreen }: typeof import('./stream/showScreen')) =>
    showScreen({
      ...picture,
      element: element.current!,
      quality,
      openScreenStream,
      onPicture: () => setHasPicture(true),
      onEnded: ended,
      onDisconnected: () => setProblem(t('screen.screenStreamClient.theDisplayDisconnected')),
    }),
  );
  const couldNotLoad = useEffectEvent(() =>
    setProblem(t('screen.screenStreamClient.theDisplayCouldNotBe')),
  );
  useEffect(() => {
    let shown: ShownScreen | undefined;
    let isGone = false;
    import('./stream/showScreen').then(
      (module) => {
        if (isGone) return;
        shown = show(module);
        setScreen(shown);
      },
      () => isGone || couldNotLoad(),
    );
    return () => {
      isGone = true;
      shown?.close();
      // What has opened over it only hides it: it begins anew when that closes.
      setHasPicture(false);
      setProblem(null);
    };
  }, []);

  useEffect(() => screen?.setQuality(quality), [screen, quality]);
  // Lets go when this ends, and not when the next state begins: by then the seat is given back.
  useEffect(() => {
    if (!screen || !takesInput) return undefined;
    screen.setInteractive(true);
    return () => screen.setInteractive(false);
  }, [screen, takesInput]);

  return (
    <>
      <div
        ref={element}
        data-screen-state="live"
        data-screen-driving={takesInput || undefined}
        className="relative size-full"
      />
      {problem === null && !hasPicture && (
        <div role="status" className="tovrane-screen-overlay">
          <Spinner />
          {t('screen.screenCard.connectingToDisplay')}
        </div>
      )}
      {problem !== null && (
        <div role="alert" className="tovrane-screen-overlay">
          <Chip size="sm" color="warning" variant="soft">
            {t('screen.screenCardState.disconnected')}
          </Chip>
          <p dir="auto">{problem}</p>
          <Button size="sm" variant="secondary" onPress={onReconnect}>
            {t('screen.screenCard.reconnectDisplay')}
          </Button>
        </div>
      )}
    </>
  );
}
