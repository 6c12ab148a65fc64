/*
 * Tests the listing and choosing of microphones on a made-up machine that hides labels until it
 * has recorded, as browsers do. It also counts open recordings, so that a microphone left on is
 * noticed.
 */
import { expect, test } from 'vitest';
import { listAudioInputs, preferredMicrophoneId, type AudioDevices } from './microphone';

/** Two microphones, whose names are kept from a page that hasn't recorded yet. */
function machine({ isAllowed = true } = {}) {
  let isNamed = false;
  // Goes up with each recording and down with each stopped track; zero means that nothing is still
  // listening.
  let running = 0;
  const devices = {
    async enumerateDevices() {
      const device = (kind: string, deviceId: string, label: string) => ({
        kind,
        deviceId,
        label: isNamed ? label : '',
      });
      return [
        device('audioinput', 'default', 'Default'),
        device('audioinput', 'desk', 'Desk'),
        device('videoinput', 'camera', 'Camera'),
        device('audioinput', 'headset', 'Headset'),
      ];
    },
    async getUserMedia() {
      // Refusal comes before the labels are unlocked, so the list stays unnamed.
      if (!isAllowed) throw new DOMException('', 'NotAllowedError');
      isNamed = true;
      running += 1;
      return { getTracks: () => [{ stop: () => void (running -= 1) }] };
    },
  };
  return { devices: devices as unknown as AudioDevices, running: () => running };
}

/**
 * The camera and the "default" alias are left out, as the listing should drop both.
 */
const names = (isNamed: boolean) => [
  { id: 'desk', label: isNamed ? 'Desk' : '' },
  { id: 'headset', label: isNamed ? 'Headset' : '' },
];

// Only asking and being allowed together give names; a refusal still gives the list, without an
// error.
test.each([
  [{ askForNames: false }, {}, false],
  [{ askForNames: true }, {}, true],
  [{ askForNames: true }, { isAllowed: false }, false],
])('microphones listed with %j on a machine of %j are named: %s', async (options, of, isNamed) => {
  const { devices, running } = machine(of);
  expect(await listAudioInputs(devices, options)).toEqual(names(isNamed));
  expect(running()).toBe(0);
});

// A microphone that isn't plugged in gives undefined, which leaves the choice to the system.
test.each([
  ['headset', 'headset'],
  ['unplugged', undefined],
  [null, undefined],
])('with %s chosen, %s is recorded from', async (chosen, used) => {
  expect(await preferredMicrophoneId(chosen, machine().devices)).toBe(used);
});
