import { Button, Modal } from '@heroui/react';
import type { ConfirmTaskPrompt } from '@tovrane/shared/bridge';
import type { ReactNode } from 'react';
import { useT } from '../text/translation';
import { CodeLine } from './CodeLine';

interface TaskQuestionProps {
  task: ConfirmTaskPrompt;
  onAnswer(isApproved: boolean): void;
}

export function TaskQuestion({ task, onAnswer }: TaskQuestionProps) {
  const t = useT();
  const { workspaceName, relativeCwd, verifyCommand } = task;
  const folder = relativeCwd === '.' ? workspaceName : `${workspaceName}/${relativeCwd}`;
  return (
    <>
      <Modal.Body className="flex flex-col gap-4">
        <p className="wrap-anywhere">
          {t('settings.localHarnesses.prompt.confirmSubtitle', {
            bot: task.botName,
            harness: task.harness,
            folder,
          })}
        </p>
        <dl className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-4 gap-y-1.5 rounded-xl bg-default/50 px-3 py-2.5 text-sm">
          <Fact label={t('settings.localHarnesses.prompt.folderLabel')}>
            <CodeLine text={folder} />
          </Fact>
          <Fact label={t('settings.localHarnesses.prompt.reportLabel')}>
            {t(`settings.localHarnesses.reportMode.${task.reportMode}`)}
          </Fact>
          {verifyCommand && (
            <Fact label={t('settings.localHarnesses.prompt.verifyLabel')}>
              <CodeLine text={verifyCommand} />
            </Fact>
          )}
        </dl>
        <div>
          <p className="mb-1.5 text-sm font-medium">
            {t('settings.localHarnesses.prompt.promptLabel')}
          </p>
          <pre
            dir="auto"
            data-local-connector-prompt-text
            data-selectable
            // A long prompt is read with the keys, too.
            // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
            tabIndex={0}
            className="scrollbar max-h-64 overflow-y-auto rounded-xl bg-default/50 px-3 py-2.5 font-mono text-sm wrap-anywhere whitespace-pre-wrap text-foreground outline-focus focus-visible:outline-2"
          >
            {task.prompt}
          </pre>
        </div>
      </Modal.Body>
      <Modal.Footer className="mt-5">
        <Button variant="tertiary" onPress={() => onAnswer(false)}>
          {t('settings.localHarnesses.prompt.decline')}
        </Button>
        <Button onPress={() => onAnswer(true)}>
          {t('settings.localHarnesses.prompt.runLocally')}
        </Button>
      </Modal.Footer>
    </>
  );
}

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <>
    <dt className="text-muted">{label}</dt>
    <dd className="min-w-0 text-foreground">{children}</dd>
  </>
);
