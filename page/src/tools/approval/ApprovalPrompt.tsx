import { Button } from '@heroui/react';
import type { Conversation, PendingApproval } from '../../chat/conversationState';
import { toolKindArtwork } from '../../files/model/toolKindArtwork';
import { FailureLine } from '../../kit/FailureLine';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { WholeText } from '../../kit/WholeText';
import type { ShownToolStatus } from '../../messages/partRenderers';
import { useT } from '../../text/translation';
import { describeTool } from '../model/describeTool';
import { ResourcePreview } from '../preview/ResourcePreview';
import { ToolCard } from '../ToolCard';
import { ToolFieldList } from '../ToolFieldList';
import { ApprovalDetails } from './ApprovalDetails';
import type { ApprovalQuestion } from './approvalQuestion';
import { approvalRequest } from './approvalRequest';
import { GitReview, LocalTaskReviewList } from './ApprovalReviews';
import { useBotNames } from './useBotNames';
import { useEditedArguments } from './useEditedArguments';

interface ApprovalPromptProps {
  approval: PendingApproval;
  /** False while the answer waits for those to what else the bot has asked. */
  isSent: boolean;
  botName: string;
  respond: Conversation['respondToApproval'];
  onEdit: Conversation['withdrawAnswers'];
}

/** Asks the person about one call, and shows what it would do. */
export function ApprovalPrompt({
  approval,
  isSent,
  botName,
  respond,
  onEdit,
}: ApprovalPromptProps) {
  const t = useT();
  const { toolCallId, toolName, binding, answered } = approval;
  const edited = useEditedArguments(approval, onEdit);
  const { current } = edited;

  const { kind, source } = describeTool(toolName);
  const bots = useBotNames();
  // What the person has changed is no longer what the approval was bound to.
  const commit = edited.changed === undefined ? binding.commit : null;
  const request = approvalRequest(toolName, current, commit, bots);
  const { question } = request;

  return (
    <div
      role="group"
      tabIndex={-1}
      aria-label={t('tools.approval.label', { tool: toolName })}
      data-approval-prompt={toolCallId}
      data-approval-answered={answered ?? 'no'}
      className="tovrane-approval-card"
    >
      <ToolCard
        kind="approval"
        artwork={toolKindArtwork(
          toolName,
          request.look === 'resource' ? request.preview.kind : kind,
        )}
        source={t('tools.approvalSource', { source })}
        title={question}
        status={cardStatus(answered, isSent)}
      >
        <span hidden data-approval-question>
          {question}
        </span>
        {request.look === 'call' ? (
          <AskedCall {...request} />
        ) : request.look === 'localTask' ? (
          <LocalTaskReviewList review={request.review} />
        ) : (
          <ResourcePreview preview={request.preview} showTitle />
        )}
        <ReachNote binding={binding} />
        {commit?.review && <GitReview review={commit.review} />}
        <ApprovalDetails approval={approval} edited={edited} />
        <FailureLine text={edited.isValid ? undefined : t('tools.approval.invalidJson')} />
        {answered ? (
          <p role="status" className="tovrane-approval-actions text-sm text-muted">
            {t((isSent ? SENT_ANSWERS : GIVEN_ANSWERS)[answered], { bot: botName })}
          </p>
        ) : (
          <div className="tovrane-approval-actions">
            <FreshQuestion>
              <Button
                variant="tertiary"
                aria-label={t('tools.approval.declineLabel', { tool: toolName })}
                onPress={() => respond(toolCallId, false)}
              >
                {t('tools.approval.decline')}
              </Button>
              <Button
                aria-label={t('tools.approval.approveLabel', { tool: toolName })}
                isDisabled={!edited.isValid}
                onPress={() => respond(toolCallId, true, edited.changed)}
              >
                {t('tools.approval.approve')}
              </Button>
            </FreshQuestion>
          </div>
        )}
      </ToolCard>
    </div>
  );
}

/** What a call would do that has no look of its own. */
function AskedCall({ detail, named, code, caption, fields }: Omit<ApprovalQuestion, 'question'>) {
  const t = useT();
  return (
    <>
      {detail && (
        <div className="text-sm">
          <WholeText isProse>{detail}</WholeText>
        </div>
      )}
      <ToolFieldList fields={code ? named : [...named, ...fields]} />
      {caption && code && <p className="text-sm text-muted">{t(caption)}</p>}
      {code && <WholeText data-approval-script={caption && ''}>{code}</WholeText>}
      {code && <ToolFieldList fields={fields} />}
    </>
  );
}

/** Nothing is said of a yes that isn't sent yet. */
function cardStatus(
  answered: PendingApproval['answered'],
  isSent: boolean,
): ShownToolStatus | null {
  if (!answered) return 'awaiting-approval';
  if (answered === 'declined') return 'denied';
  return isSent ? 'answered' : null;
}

const SENT_ANSWERS = {
  approved: 'tools.approval.sent',
  declined: 'tools.approval.leftAlone',
} as const;
const GIVEN_ANSWERS = { approved: 'tools.youApproved', declined: 'tools.youDeclined' } as const;

/** Says when a yes allows more than the one thing that is shown. */
function ReachNote({ binding: { scope, effect, seat } }: Pick<PendingApproval, 'binding'>) {
  const t = useT();
  if (scope !== 'identity-turn' && effect !== 'unknown') return null;
  return (
    <p className="text-sm text-muted">
      {scope === 'identity-turn'
        ? t('tools.approval.identity', { identity: seat?.identity ?? '' })
        : t('tools.approval.unknownEffect')}
    </p>
  );
}
