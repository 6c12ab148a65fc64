import { useEffect, useRef } from 'react';
import { isFree } from '../chat/conversationState';
import type { LiveThread } from '../chat/thread/createChatThread';
import { useCrew } from '../live/CrewContext';
import { useStore, useStorePart } from '../store/store';
import { callProgressText } from './call/callProgressText';
import type { VoiceCall } from './call/createVoiceCall';
import { replyTo } from './call/replyTo';

interface CallProgressBridgeProps {
  call: VoiceCall;
  /** The conversation with the bot that is called. */
  thread: LiveThread;
}

/**
 * Keeps the call informed of what happens in the conversation. Draws nothing, and stands outside of
 * what is hidden while the person looks at the tasks: they would hear of no question there.
 */
export function CallProgressBridge({ call, thread }: CallProgressBridgeProps) {
  const { phase, waitingOnBot } = useStore(call.snapshot);
  const rows = useStorePart(thread.state, (state) => state.messages);
  const isGenerating = useStorePart(thread.state, (state) => state.generating);
  const isAnswering = useStorePart(thread.state, (state) => state.isAnswering);
  const isBotFree = useStorePart(thread.state, isFree);
  const approvals = useStorePart(thread.state, (state) => state.approvals);

  const isWaiting = phase === 'live' && waitingOnBot;
  const progress = isWaiting && isGenerating ? callProgressText(rows) : null;
  useEffect(() => {
    if (isWaiting) call.runProgress(progress);
  }, [call, isWaiting, progress]);

  const { connection } = useCrew();
  const isConnected = connection.status === 'connected';
  const hasMissedNews = useRef(false);
  useEffect(() => {
    if (!isConnected) hasMissedNews.current = true;
    else if (!isWaiting) hasMissedNews.current = false;
    else if (hasMissedNews.current && isBotFree) call.catchUp((id) => replyTo(rows, id));
  }, [call, isConnected, isWaiting, isBotFree, rows]);

  const announced = useRef(new Set<string>());
  useEffect(() => {
    const open = approvals.filter(({ answered }) => !answered);
    for (const { toolCallId } of open) {
      if (announced.current.has(toolCallId)) continue;
      announced.current.add(toolCallId);
      call.approvalWaiting();
    }
    if (open.length === 0 && !isAnswering) call.approvalsAnswered();
  }, [call, approvals, isAnswering]);
  return null;
}
