// The LiveKit room in which a person and a voice agent talk. Nothing else here knows LiveKit.
import { createLocalAudioTrack, Room, RoomEvent, Track, type Participant } from 'livekit-client';

interface CallRoomOptions {
  address: string;
  /** Lets one participant in, once. */
  token: string;
  /** The system's microphone without it. */
  inputDeviceId?: string;
  /** Leaves at once, however far the joining is. */
  signal: AbortSignal;
}

export interface CallRoomEvents {
  /** What the agent is doing, also if it did before the person came. */
  agentState(state: string): void;
  /** Something that was said, written down. The person's words come again, whole, at each change. */
  transcript(segment: { id: string; text: string; isAgent: boolean; isFinal: boolean }): void;
  /** What the agent's program tells this one. */
  agentEvent(event: unknown): void;
  /** The room is closed, by whichever side. */
  left(): void;
}

interface CallRoom {
  /** Tells the agent's program something. What is sent while the line is broken is lost. */
  send(event: object): void;
  setMicMuted(isMuted: boolean): Promise<void>;
  leave(): Promise<void>;
}

export type JoinCallRoom = (options: CallRoomOptions, events: CallRoomEvents) => Promise<CallRoom>;

export const joinCallRoom: JoinCallRoom = async (options, events) => {
  const { address, token, inputDeviceId, signal } = options;
  signal.throwIfAborted();
  const microphone = await createLocalAudioTrack(
    inputDeviceId === undefined ? {} : { deviceId: inputDeviceId },
  );
  const room = new Room();
  const person = room.localParticipant;
  const leave = async () => {
    microphone.stop();
    await room.disconnect();
  };

  const tellState = ({ attributes }: Participant) => {
    const state = attributes['lk.agent.state'];
    if (state) events.agentState(state);
  };
  // The agent may speak as soon as somebody is there: whoever listens later misses its first words.
  room
    .on(RoomEvent.ParticipantConnected, tellState)
    .on(RoomEvent.ParticipantAttributesChanged, (_changed, participant) => tellState(participant))
    .on(RoomEvent.TrackSubscribed, (track) => track.kind === Track.Kind.Audio && track.attach())
    .on(RoomEvent.TrackUnsubscribed, (track) => track.detach())
    .on(RoomEvent.DataReceived, (bytes, _sender, _kind, topic) => {
      if (topic === 'agent-event') events.agentEvent(readJson(bytes));
    });
  room.registerTextStreamHandler('lk.transcription', async (stream, { identity }) => {
    const { id, attributes = {} } = stream.info;
    const text = await stream.readAll().catch(() => '');
    if (!text) return;
    events.transcript({
      id: attributes['lk.segment_id'] ?? id,
      text,
      isAgent: identity !== person.identity,
      isFinal: attributes['lk.transcription_final'] === 'true',
    });
  });

  signal.addEventListener('abort', () => void leave());
  try {
    signal.throwIfAborted();
    await room.connect(address, token);
    room.remoteParticipants.forEach(tellState);
    await person.publishTrack(microphone, { source: Track.Source.Microphone });
  } catch (error) {
    await leave();
    throw error;
  }
  room.on(RoomEvent.Disconnected, events.left);

  return {
    send(event) {
      const bytes = new TextEncoder().encode(JSON.stringify(event));
      person.publishData(bytes, { reliable: true, topic: 'client-event' }).catch(() => {});
    },
    async setMicMuted(isMuted) {
      await (isMuted ? microphone.mute() : microphone.unmute());
    },
    leave,
  };
};

function readJson(bytes: Uint8Array): unknown {
  try {
    return JSON.parse(new TextDecoder().decode(bytes));
  } catch {
    return undefined;
  }
}
