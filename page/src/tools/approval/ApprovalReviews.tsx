// What can't be told in a line and has to be read before a yes.
import { Disclosure } from '@heroui/react';
import type { GitChangeReview } from '@tovrane/shared/github-git';
import { WholeText } from '../../kit/WholeText';
import { useT } from '../../text/translation';
import { DetailsTrigger } from '../ToolDetails';
import type { LocalTaskReview } from './localCodeTaskReview';

export function GitReview({ review }: { review: GitChangeReview }) {
  const t = useT();
  const { repository, branch, summary, files } = review;
  return (
    <div data-git-publish-review data-selectable>
      <p className="text-sm font-medium wrap-anywhere">
        {t('tools.approval.publish', { repository, branch })}
      </p>
      <Disclosure>
        <DetailsTrigger>{t('tools.approval.reviewFiles')}</DetailsTrigger>
        <Disclosure.Content>
          <pre dir="auto" className="tovrane-tool-preview mt-1">
            {summary}
          </pre>
          <ul dir="ltr" className="mt-2 font-mono text-xs break-all">
            {files.map((file) => (
              <li key={file}>{file}</li>
            ))}
          </ul>
        </Disclosure.Content>
      </Disclosure>
    </div>
  );
}

export function LocalTaskReviewList({ review }: { review: LocalTaskReview }) {
  const t = useT();
  const { connector, folder, harness, verifyCommand, hashPrefix, fullPrompt } = review;
  return (
    <div data-local-code-task-review data-selectable className="flex flex-col gap-2.5">
      <dl className="tovrane-tool-fields">
        <dt>{t('tools.approval.localTask.connector')}</dt>
        <dd>{connector}</dd>
        <dt>{t('tools.approval.localTask.folder')}</dt>
        <dd>{folder === '.' ? t('tools.approval.localTask.rootFolder') : <code>{folder}</code>}</dd>
        <dt>{t('tools.approval.localTask.harness')}</dt>
        <dd>{harness ?? t('tools.approval.localTask.defaultHarness')}</dd>
        {verifyCommand !== null && (
          <>
            <dt>{t('tools.approval.localTask.verify')}</dt>
            <dd>
              <WholeText>{verifyCommand}</WholeText>
            </dd>
          </>
        )}
        {hashPrefix !== null && (
          <>
            <dt>{t('tools.approval.localTask.boundHash')}</dt>
            <dd>
              <code>{hashPrefix}</code>
            </dd>
          </>
        )}
      </dl>
      <div>
        <p className="mb-1 text-sm text-muted">{t('tools.approval.localTask.promptLabel')}</p>
        <WholeText data-approval-local-prompt>{fullPrompt}</WholeText>
      </div>
      <p className="text-xs text-muted">{t('tools.approval.localTask.privacyNote')}</p>
    </div>
  );
}
