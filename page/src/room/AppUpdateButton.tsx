/*
 * Shows a button while the app reports an update that is ready or available, and nothing
 * otherwise. The state comes from the native side through the bridge, first by asking once and
 * then by listening, and is turned into a label and an icon.
 */
import type { UpdateState } from '@tovrane/shared/bridge';
import { Download, RotateCw } from 'lucide-react';
import { useEffect, useState } from 'react';
import { updateBridgeClient } from '../bridge/bridgeClients';
import { IconButton } from '../kit/IconButton';
import type { Translate } from '../text/createTranslation';
import { useT } from '../text/translation';

/** Stands in the top bar while there is an update to restart into or to download. */
export function AppUpdateButton() {
  const state = useUpdateState();
  // Both kinds of button make the same call; only the label and icon differ.
  return <UpdateButton state={state} onPress={() => void updateBridgeClient.install()} />;
}

function UpdateButton({ state, onPress }: { state: UpdateState; onPress(): void }) {
  // The hook runs before the early return, so React sees the same hooks on each render.
  const action = updateAction(state, useT());
  if (!action) return null;
  const Icon = action.kind === 'restart' ? RotateCw : Download;
  return (
    <IconButton label={action.label} onPress={onPress} className="text-accent">
      <Icon />
    </IconButton>
  );
}

function updateAction(
  state: UpdateState,
  translate: Translate,
): { label: string; kind: 'restart' | 'download' } | undefined {
  if (state.status === 'ready') {
    return { label: translate('update.restart', { version: state.version }), kind: 'restart' };
  }
  if (state.status === 'available') {
    return { label: translate('update.download', { version: state.version }), kind: 'download' };
  }
  return undefined;
}

function useUpdateState(): UpdateState {
  const [state, setState] = useState<UpdateState>({ status: 'idle' });
  useEffect(() => {
    // The answer to the first question may arrive after a change has been heard. The flag then
    // drops it, so that an older state doesn't replace a newer one.
    let isNewest = true;
    const unsubscribe = updateBridgeClient.onChanged((changed) => {
      isNewest = false;
      setState(changed);
    });
    void updateBridgeClient.state().then((initial) => {
      if (isNewest) setState(initial);
    });
    return () => {
      // Also keeps a late answer from setting state after the button is gone.
      isNewest = false;
      unsubscribe();
    };
  }, []);
  return state;
}
