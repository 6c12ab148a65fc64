import { Button } from '@heroui/react';
import { LONG_TEXT_MAX } from '@tovrane/shared/work';
import { Pencil } from 'lucide-react';
import { useState } from 'react';
import { FailureLine } from '../../kit/FailureLine';
import { IconButton } from '../../kit/IconButton';
import { TextArea } from '../../kit/TextArea';
import { usePressed } from '../../kit/usePressed';
import { MarkdownText } from '../../markdown/MarkdownText';
import { tooLongText } from '../../text/tooLongText';
import { useT } from '../../text/translation';
import { useEdit } from './useEdit';

interface BriefEditorProps {
  taskId: string;
  brief: string | null;
  /** Gives whether it was taken. */
  onSave(brief: string | null): Promise<boolean>;
}

/** What is to be done, as a text to read until somebody changes it. */
export function BriefEditor({ taskId, brief, onSave }: BriefEditorProps) {
  const t = useT();
  const edit = useEdit(`brief of ${taskId}`, brief ?? '');
  const [wasOpenedHere, setOpenedHere] = useState(false);
  const { buttonOf, stateOf } = usePressed();

  function open() {
    setOpenedHere(true);
    edit.open();
  }

  const tooLong = tooLongText(edit.value, LONG_TEXT_MAX, t);
  const save = () => edit.save((text) => onSave(text.trim() ? text : null));

  if (edit.isOpen) {
    return (
      <div className="flex flex-col gap-2">
        <TextArea
          aria-label={t('work.newTaskDialog.brief')}
          autoFocus={wasOpenedHere}
          fullWidth
          rows={8}
          value={edit.value}
          onChange={({ target }) => edit.change(target.value)}
          className="field-sizing-content min-h-40 resize-none"
        />
        <FailureLine text={tooLong} />
        {edit.isOutdated && <FailureLine text={t('api.apiError.thatChangedInTheMeantime')} />}
        <div className="flex justify-end gap-2">
          <Button size="sm" variant="ghost" {...stateOf('cancel')} onPress={edit.cancel}>
            {t('work.goalsView.cancel')}
          </Button>
          <Button size="sm" {...buttonOf('save', save, tooLong === null)}>
            {t('work.messageWorkDialogs.save')}
          </Button>
        </div>
      </div>
    );
  }

  if (!brief) {
    return (
      <Button
        variant="ghost"
        fullWidth
        aria-label={t('work.taskDetailsPane.editBrief')}
        className="h-auto justify-start rounded-lg px-2 py-2 text-start text-sm font-normal whitespace-normal text-muted"
        onPress={open}
      >
        {t('work.taskDetailsPane.addABriefWhatNeeds')}
      </Button>
    );
  }

  return (
    <div className="group relative px-2">
      <div data-selectable>
        <MarkdownText source={brief} className="text-sm" />
      </div>
      <IconButton
        label={t('work.taskDetailsPane.editBrief')}
        className="absolute -top-8 end-0 opacity-0 transition-opacity group-hover:opacity-100 focus-visible:opacity-100"
        onPress={open}
      >
        <Pencil />
      </IconButton>
    </div>
  );
}
