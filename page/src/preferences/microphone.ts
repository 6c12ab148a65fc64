// Which microphone this device records from. One that is unplugged stays chosen, and
// is used again as soon as it is back.
import { useStore } from '../store/store';
import { createPreference } from './createPreference';

/** Null records from the system's default. */
const microphone = createPreference<string | null>({
  key: 'tovrane.voice.microphone',
  parse: (text) => text || null,
  format: (deviceId) => deviceId,
});

const storedMicrophone = microphone.get;

export const setMicrophonePreference = microphone.set;

export const useMicrophonePreference = (): string | null => useStore(microphone);

export interface AudioInput {
  id: string;
  /** Empty until the page has been allowed to use a microphone. */
  label: string;
}

/** As far as it is used here; absent where the page may not record at all. */
export type AudioDevices = Pick<MediaDevices, 'enumerateDevices' | 'getUserMedia'> | undefined;

const pageDevices = (): AudioDevices => navigator.mediaDevices;

/** These stand for other entries of the same list. */
const ALIASES = ['', 'default', 'communications'];

async function readInputs(devices: NonNullable<AudioDevices>): Promise<AudioInput[]> {
  return (await devices.enumerateDevices())
    .filter(({ kind, deviceId }) => kind === 'audioinput' && !ALIASES.includes(deviceId))
    .map(({ deviceId, label }) => ({ id: deviceId, label }));
}

/** Names are given only to a page that has recorded: `askForNames` opens a microphone for a moment. */
export async function listAudioInputs(
  devices = pageDevices(),
  { askForNames = false } = {},
): Promise<AudioInput[]> {
  if (!devices) return [];
  const inputs = await readInputs(devices);
  const isNamed = inputs.length > 0 && inputs.every(({ label }) => label);
  if (isNamed || !askForNames) return inputs;
  try {
    const recording = await devices.getUserMedia({ audio: true });
    for (const track of recording.getTracks()) track.stop();
  } catch {
    return inputs;
  }
  return readInputs(devices);
}

/** The chosen microphone while it is there; otherwise the system decides. */
export async function preferredMicrophoneId(
  chosen = storedMicrophone(),
  devices = pageDevices(),
): Promise<string | undefined> {
  if (!chosen) return undefined;
  const inputs = await listAudioInputs(devices).catch(() => []);
  return inputs.some(({ id }) => id === chosen) ? chosen : undefined;
}
