import type { BotStatus } from '@tovrane/shared/enums';
import type { CallLine, StartCallResponse, UpdateCallBody } from '@tovrane/shared/rest';
import { timerDelay } from '@tovrane/shared/timer-delay';
import type { RunSettledPayload } from '@tovrane/shared/ws';
import { isApiRequestError } from '../../api/apiFailure';
import { translate } from '../../text/translation';
import { createSpokenRequests, type SpokenRequests } from './createSpokenRequests';
import type { VoiceLineConnection, VoiceLineConnector, VoiceLineEvents } from './voiceLine';

export interface CallSnapshot {
  phase: 'idle' | 'connecting' | 'live' | 'ending';
  /** In epoch milliseconds. */
  connectedAt: number | null;
  maxDurationSeconds: number | null;
  /** What the agent said last. */
  caption: string | null;
  speaking: boolean;
  muted: boolean;
  /** The bot works on something that was asked for in the call. */
  waitingOnBot: boolean;
  /** Why the call is over, or what went wrong in it; shown once it is over. */
  error: string | null;
}

export const INITIAL_CALL_SNAPSHOT: CallSnapshot = {
  phase: 'idle',
  connectedAt: null,
  maxDurationSeconds: null,
  caption: null,
  speaking: false,
  muted: false,
  waitingOnBot: false,
  error: null,
};

export interface CallControllerDeps {
  bot: { id: string; name: string };
  /** Opens the call's record, and with it a line. */
  start(botId: string): Promise<StartCallResponse>;
  update(callId: string, body: UpdateCallBody): Promise<unknown>;
  connect: VoiceLineConnector;
  microphone?(): Promise<string | undefined>;
  sendToBot(text: string): Promise<string | null>;
  onChange(snapshot: CallSnapshot): void;
}

/** An agent in the middle of a sentence may finish it. */
const LIMIT_GRACE_MS = 5000;

/** One call, from the press on the button until nobody is on the line any more. */
export class VoiceCallController {
  readonly #deps: CallControllerDeps;
  readonly #requests: SpokenRequests;
  #snapshot = INITIAL_CALL_SNAPSHOT;
  #callId: string | null = null;
  #connection: VoiceLineConnection | null = null;
  readonly #connecting = new AbortController();
  #limitTimer: ReturnType<typeof setTimeout> | undefined;
  #isOver = false;

  constructor(deps: CallControllerDeps) {
    this.#deps = deps;
    this.#requests = createSpokenRequests({
      botName: deps.bot.name,
      post: deps.sendToBot,
      line: () => this.#connection,
      onWaiting: (waitingOnBot) => this.#set({ waitingOnBot }),
    });
  }

  get state(): CallSnapshot {
    return this.#snapshot;
  }

  async start(): Promise<void> {
    if (this.#snapshot.phase !== 'idle' || this.#isOver) return;
    this.#set({ phase: 'connecting' });
    let response: StartCallResponse;
    try {
      response = await this.#deps.start(this.#deps.bot.id);
    } catch (error) {
      this.#end(callStartFailureText(error));
      return;
    }
    this.#callId = response.callId;
    // Whoever hung up meanwhile needs no line, but the call's record is still open.
    if (this.#isOver) return this.#report({ ended: true });

    const line = callLineFromStart(response);
    if (!line) return this.#fail(translate('voice.callSession.connectionProblem'));
    this.#set({
      maxDurationSeconds:
        response.maxDurationSeconds ?? response.overrides?.maxDurationSeconds ?? null,
    });
    try {
      const inputDeviceId = await this.#deps.microphone?.();
      const connection = await this.#deps.connect({
        line,
        ...(inputDeviceId !== undefined && { inputDeviceId }),
        askBot: (request) => this.#ask(request),
        events: this.#events(),
        signal: this.#connecting.signal,
      });
      if (this.#isOver) await connection.endSession().catch(() => {});
      else this.#connection = connection;
    } catch {
      if (!this.#isOver) await this.#fail(translate('voice.callSession.theCallCouldntConnect'));
    }
  }

  async hangUp(): Promise<void> {
    await this.#finish(true);
  }

  setMuted(muted: boolean): void {
    this.#connection?.setMicMuted(muted);
    this.#set({ muted });
  }

  runSettled(run: RunSettledPayload): void {
    if (this.#isLive) this.#requests.runSettled(run);
  }

  /** The bot rests, and the conversation may have answers that the orchestrator could not tell of. */
  catchUp(replyTo: (messageId: string) => string | null): void {
    if (this.#isLive) this.#requests.catchUp(replyTo);
  }

  botStatusChanged(status: BotStatus): void {
    this.#requests.botStatusChanged(status);
  }

  /** What the bot is doing at the moment. */
  runProgress(text: string | null): void {
    this.#requests.runProgress(text);
  }

  approvalWaiting(): void {
    this.#requests.approvalWaiting();
  }

  approvalsAnswered(): void {
    this.#requests.approvalsAnswered();
  }

  get #isLive() {
    return this.#snapshot.phase === 'live';
  }

  #ask(request: string): string {
    return this.#isLive ? this.#requests.ask(request) : 'The call has ended.';
  }

  #events(): VoiceLineEvents {
    const requests = this.#requests;
    return {
      connected: (conversationId) => this.#connected(conversationId),
      disconnected: () => void this.#finish(false),
      agentLine: (text) => this.#set({ caption: stripBracketCues(text) }),
      userLine: requests.userLine,
      userSpeech: requests.userSpeech,
      agentSpeech: (speaking) => {
        this.#set({ speaking });
        requests.agentSpeech(speaking);
      },
      failed: (error) => this.#set({ error }),
    };
  }

  #connected(conversationId: string) {
    if (this.#snapshot.phase !== 'connecting') return;
    this.#set({ phase: 'live', connectedAt: Date.now() });
    void this.#report({ conversationId });
    const { maxDurationSeconds } = this.#snapshot;
    if (maxDurationSeconds === null) return;
    this.#limitTimer = setTimeout(() => this.#atLimit(), timerDelay(maxDurationSeconds * 1000));
  }

  #atLimit() {
    if (!this.#snapshot.speaking) return void this.hangUp();
    this.#limitTimer = setTimeout(() => void this.hangUp(), LIMIT_GRACE_MS);
  }

  async #finish(endsLine: boolean) {
    // What a line says about being closed is no problem of the call.
    const { phase, error } = this.#snapshot;
    if (phase === 'idle' || phase === 'ending') return;
    this.#set({ phase: 'ending' });
    this.#close();
    const connection = this.#connection;
    this.#connection = null;
    if (!connection) this.#connecting.abort();
    if (endsLine) await connection?.endSession().catch(() => {});
    await this.#report({ ended: true });
    this.#end(error);
  }

  async #fail(error: string) {
    this.#close();
    await this.#report({ ended: true });
    this.#end(error);
  }

  #close() {
    this.#isOver = true;
    clearTimeout(this.#limitTimer);
    this.#requests.close();
  }

  #end(error: string | null) {
    this.#isOver = true;
    this.#set({ ...INITIAL_CALL_SNAPSHOT, error });
  }

  async #report(body: UpdateCallBody) {
    if (this.#callId === null) return;
    // The orchestrator closes the records of lost calls by itself.
    await this.#deps.update(this.#callId, body).catch(() => {});
  }

  #set(change: Partial<CallSnapshot>) {
    // What comes late must not bring the call back.
    if (this.#isOver && this.#snapshot.phase === 'idle') return;
    this.#snapshot = { ...this.#snapshot, ...change };
    this.#deps.onChange(this.#snapshot);
  }
}

const callStartFailureText = (error: unknown): string =>
  isApiRequestError(error)
    ? error.failure.message
    : translate('voice.callSession.theCallCouldnTStart');

function callLineFromStart({ line, signedUrl, overrides }: StartCallResponse): CallLine | null {
  if (line) return line;
  return signedUrl && overrides ? { provider: 'elevenlabs', signedUrl, overrides } : null;
}

/** The agent's directions to its own voice, such as [laughs], are not for reading. */
const stripBracketCues = (text: string): string =>
  text
    .replace(/\[[a-z][a-z\s]{0,30}\]\s*/gi, '')
    .replace(/\s{2,}/g, ' ')
    .trim();
