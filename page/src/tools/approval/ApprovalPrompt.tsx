import { Button } from '@heroui/react';
import type { Conversation, PendingApproval } from '../../chat/conversationState';
import { toolKindArtwork } from '../../files/model/toolKindArtwork';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { WholeText } from '../../kit/WholeText';
import { useT } from '../../text/translation';
import { InternalPathHint } from '../InternalPathHint';
import { describeTool } from '../model/describeTool';
import { inputString } from '../model/questionWording';
import { inputPath, isSandboxPath, scalarInputFields } from '../model/toolFields';
import { connectedAppPreview } from '../preview/connectedAppPreview';
import { ResourcePreview } from '../preview/ResourcePreview';
import { ToolCard } from '../ToolCard';
import { ToolFieldList } from '../ToolFieldList';
import { ApprovalDetails } from './ApprovalDetails';
import { approvalQuestion } from './approvalQuestion';
import { GitReview, LocalTaskReviewList, SkillScript } from './ApprovalReviews';
import { localTaskReview } from './localTaskReview';
import { useEditedArguments } from './useEditedArguments';

interface ApprovalPromptProps {
  approval: PendingApproval;
  botName: string;
  respond: Conversation['respondToApproval'];
  onEdit: Conversation['withdrawAnswers'];
}

/** Asks the person about one call, and shows what it would do. */
export function ApprovalPrompt({ approval, botName, respond, onEdit }: ApprovalPromptProps) {
  const t = useT();
  const { toolCallId, toolName, args, binding, answered, isSent } = approval;
  const edited = useEditedArguments(approval, onEdit);
  const { current } = edited;

  const { kind, source } = describeTool(toolName);
  const { question, detail, detailIsCode } = approvalQuestion(toolName, args);
  const preview = connectedAppPreview(toolName, current, undefined, 'awaiting-approval');
  const fields = kind === 'connection' && !preview ? scalarInputFields(current) : [];
  const path = inputPath(current);
  const script = toolName === 'save_skill' ? inputString(args, 'script') : undefined;
  const review = localTaskReview(toolName, current, binding);

  return (
    <div
      role="group"
      aria-label={t('tools.approval.label', { tool: toolName })}
      data-approval-prompt={toolCallId}
      data-approval-answered={answered ?? 'no'}
      className="tovrane-approval-card"
    >
      <ToolCard
        kind="approval"
        artwork={toolKindArtwork(toolName, preview?.kind ?? kind)}
        source={t('tools.approvalSource', { source })}
        title={question}
        status={answered ? STATUS_BY_ANSWER[answered] : 'awaiting-approval'}
      >
        <span hidden data-approval-question>
          {question}
        </span>
        {preview && <ResourcePreview preview={preview} showTitle />}
        <ToolFieldList fields={fields} />
        <ReachNote binding={binding} />
        {detail !== null &&
          !preview &&
          fields.length === 0 &&
          (detailIsCode ? (
            <WholeText>{detail}</WholeText>
          ) : (
            <p data-selectable className="tovrane-approval-detail">
              <bdi>{detail}</bdi>
              {path !== undefined && isSandboxPath(path) && (
                <>
                  {' '}
                  <InternalPathHint path={path} />
                </>
              )}
            </p>
          ))}
        {binding.commit?.review && <GitReview review={binding.commit.review} />}
        {script !== undefined && <SkillScript script={script} />}
        {review && <LocalTaskReviewList review={review} />}
        <ApprovalDetails approval={approval} edited={edited} />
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

const STATUS_BY_ANSWER = { approved: 'answered', declined: 'denied' } as const;
const SENT_ANSWERS = {
  approved: 'tools.approval.sent',
  declined: 'tools.approval.leftAlone',
} as const;
/** They wait for the answers to what else the bot has asked. */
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
