import type { Language, PartialOptions } from '@elevenlabs/client';
import type { ElevenLabsCallLine } from '@tovrane/shared/rest';
import { translate } from '../../text/translation';
import { answerAskBot, type VoiceLineConnection, type VoiceLineOptions } from './voiceLine';

/** What an agent there can speak besides its own language. */
const ELEVENLABS_AGENT_LANGUAGES: readonly string[] = (
  'af ar bn cs da de el es fi fr ha he hi hu id it ja ko mr nl no pl pt-br ru sv sw ta te th tr ' +
  'uk ur vi zh'
).split(' ');

type StartConversation = (
  options: PartialOptions,
  address: string,
  signal: AbortSignal,
) => Promise<VoiceLineConnection>;

/** The client is large, and most days nobody calls. */
const startConversation: StartConversation = async (...session) =>
  (await import('./startElevenLabs')).startElevenLabs(...session);

export function connectElevenLabsLine(
  { line, askBot, events, inputDeviceId, signal }: VoiceLineOptions<ElevenLabsCallLine>,
  start = startConversation,
): Promise<VoiceLineConnection> {
  const { prompt, firstMessage, voiceId, language } = line.overrides;
  const problem = () => events.failed(translate('voice.callSession.connectionProblem'));
  const session: PartialOptions = {
    signedUrl: line.signedUrl,
    connectionType: 'websocket',
    ...(inputDeviceId !== undefined && { inputDeviceId }),
    overrides: {
      agent: {
        prompt: { prompt },
        firstMessage,
        ...(language &&
          ELEVENLABS_AGENT_LANGUAGES.includes(language) && { language: language as Language }),
      },
      tts: { voiceId },
    },
    clientTools: {
      ask_bot: (parameters: unknown) => answerAskBot(askBot, requestOf(parameters)),
    },
    onConnect: ({ conversationId }) => events.connected(conversationId),
    onDisconnect({ reason }) {
      // Otherwise a call that breaks off would end without a word.
      if (reason === 'error') problem();
      events.disconnected();
    },
    onMessage: ({ message, role }) =>
      role === 'agent' ? events.agentLine(message) : events.userLine(),
    onModeChange: ({ mode }) => events.agentSpeech(mode === 'speaking'),
    onVadScore: ({ vadScore }) => events.userSpeech(vadScore > 0.5),
    onError: problem,
  };
  return start(session, line.signedUrl, signal);
}

const requestOf = (parameters: unknown): string =>
  typeof parameters === 'object' && parameters !== null && 'request' in parameters
    ? String(parameters.request)
    : '';
