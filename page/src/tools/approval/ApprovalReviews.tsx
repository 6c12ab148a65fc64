// What can't be told in a line and has to be read before a yes.
import { Disclosure } from '@heroui/react';
import type { GitChangeReview } from '@tovrane/shared/github-git';
import { WholeText } from '../../kit/WholeText';
import { showHiddenCharacters } from '../../text/showHiddenCharacters';
import { useT } from '../../text/translation';
import { DetailsTrigger } from '../ToolDetails';
import { ToolFieldList } from '../ToolFieldList';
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
          <div className="flex flex-col gap-2 py-1 text-sm">
            <WholeText isProse>{summary}</WholeText>
            <ul dir="ltr" className="w-fit font-mono text-xs break-all">
              {files.map((file) => (
                <li key={file}>{showHiddenCharacters(file)}</li>
              ))}
            </ul>
          </div>
        </Disclosure.Content>
      </Disclosure>
    </div>
  );
}

export function LocalTaskReviewList({ review }: { review: LocalTaskReview }) {
  const t = useT();
  const { fullPrompt, fields } = review;
  return (
    <div data-local-code-task-review data-selectable className="flex flex-col gap-2.5">
      <ToolFieldList fields={fields} />
      <div>
        <p className="mb-1 text-sm text-muted">{t('tools.approval.localTask.promptLabel')}</p>
        <WholeText dir="auto" data-approval-local-prompt>
          {fullPrompt}
        </WholeText>
      </div>
      <p className="text-xs text-muted">{t('tools.approval.localTask.privacyNote')}</p>
    </div>
  );
}
