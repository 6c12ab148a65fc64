/*
 * Asks whether a bot's task may run on this computer. It names the bot, the harness, the folder
 * and the report mode, then shows the verify command if there is one and the prompt itself. The
 * answer leaves as a plain yes or no, which the dialog around it turns into a response.
 */
import { Button, Modal } from '@heroui/react';
import type { ConfirmTaskPrompt } from '@tovrane/shared/bridge';
import type { ReactNode } from 'react';
import { WholeText } from '../kit/WholeText';
import { useT } from '../text/translation';
import { CodeLine } from './CodeLine';
import { Fact, Facts } from './Facts';
import { QuestionBody } from './QuestionBody';

interface TaskQuestionProps {
  task: ConfirmTaskPrompt;
  /**
   * True comes from the run button and false from the decline button; closing the dialog is
   * answered by the dialog itself and doesn't pass through here.
   */
  onAnswer(isApproved: boolean): void;
}

export function TaskQuestion({ task, onAnswer }: TaskQuestionProps) {
  const t = useT();
  const { workspaceName, relativeCwd, verifyCommand } = task;
  // A path of '.' means the workspace itself, so its name stands alone: 'shop' with '.' stays
  // 'shop', and with 'api/src' it becomes 'shop/api/src'.
  const folder = relativeCwd === '.' ? workspaceName : `${workspaceName}/${relativeCwd}`;
  return (
    <>
      <QuestionBody>
        <p className="wrap-anywhere">
          {t('settings.localHarnesses.prompt.confirmSubtitle', {
            bot: task.botName,
            harness: task.harness,
            folder,
          })}
        </p>
        <Facts>
          <Fact label={t('settings.localHarnesses.prompt.folderLabel')}>
            <CodeLine text={folder} />
          </Fact>
          <Fact label={t('settings.localHarnesses.prompt.reportLabel')}>
            {t(`settings.localHarnesses.reportMode.${task.reportMode}`)}
          </Fact>
        </Facts>
        {verifyCommand && (
          <Whole label={t('settings.localHarnesses.prompt.verifyLabel')}>
            <WholeText>{verifyCommand}</WholeText>
          </Whole>
        )}
        <Whole label={t('settings.localHarnesses.prompt.promptLabel')}>
          <WholeText dir="auto" data-local-connector-prompt-text>
            {task.prompt}
          </WholeText>
        </Whole>
      </QuestionBody>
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

/**
 * Stacks the label above its content, which gets the full width, where Fact sets them side by
 * side. It can stand below the component that uses it, as it is read only on rendering, after the
 * module has run.
 */
const Whole = ({ label, children }: { label: string; children: ReactNode }) => (
  <div>
    <p className="mb-1.5 text-sm font-medium text-foreground">{label}</p>
    {children}
  </div>
);
