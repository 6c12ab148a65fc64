import type { Page } from 'playwright-core';

interface VoiceAgent {
  /** What the application told it besides sound, oldest first. */
  heard: string[];
  /** Resolves as soon as it hears the microphone. */
  hearsMicrophone: Promise<void>;
  /** Says something, without a sound. */
  say(text: string): void;
  /** Hands what the person asked for to the bot. */
  ask(request: string): void;
  hangUp(): void;
  /** Resolves when the application has closed the line. */
  hungUp: Promise<void>;
}

/** Answers the next call in place of the speech provider, in the provider's own words. */
export async function answerCall(page: Page): Promise<{ answered: Promise<VoiceAgent> }> {
  let answer: ((agent: VoiceAgent) => void) | undefined;
  const answered = new Promise<VoiceAgent>((resolve) => {
    answer = resolve;
  });
  await page.routeWebSocket(/^wss:\/\/voice\.tovrane\.test\//, (socket) => {
    const heard: string[] = [];
    let hearSound: (() => void) | undefined;
    const hearsMicrophone = new Promise<void>((resolve) => {
      hearSound = resolve;
    });
    const hungUp = new Promise<void>((resolve) => {
      socket.onClose(() => resolve());
    });
    const send = (type: string, event: object) => socket.send(JSON.stringify({ type, ...event }));
    const say = (text: string) =>
      send('agent_response', { agent_response_event: { agent_response: text, event_id: 1 } });
    socket.onMessage((message) => {
      const event = JSON.parse(String(message));
      if (event.type === 'conversation_initiation_client_data') {
        send('conversation_initiation_metadata', {
          conversation_initiation_metadata_event: {
            conversation_id: 'conversation-1',
            agent_output_audio_format: 'pcm_16000',
            user_input_audio_format: 'pcm_16000',
          },
        });
        say(event.conversation_config_override.agent.first_message);
        answer?.({
          heard,
          hearsMicrophone,
          hungUp,
          say,
          ask: (request) =>
            send('client_tool_call', {
              client_tool_call: {
                tool_name: 'ask_bot',
                tool_call_id: 'tool-1',
                parameters: { request },
              },
            }),
          hangUp: () => void socket.close({ code: 1000 }),
        });
      }
      if (event.user_audio_chunk) hearSound?.();
      const text = event.text ?? event.result;
      if (typeof text === 'string') heard.push(text);
    });
  });
  return { answered };
}
