import { Button, TextArea } from '@heroui/react';
import { Pencil } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../kit/IconButton';
import { MarkdownText } from '../../markdown/MarkdownText';
import { useT } from '../../text/translation';

interface BriefEditorProps {
  brief: string | null;
  onSave(brief: string | null): void;
}

/** What is to be done, as a text to read until somebody changes it. */
export function BriefEditor({ brief, onSave }: BriefEditorProps) {
  const t = useT();
  const [draft, setDraft] = useState(brief ?? '');
  const [storedBrief, setStoredBrief] = useState(brief);
  const [isEditing, setEditing] = useState(false);

  if (brief !== storedBrief) {
    setStoredBrief(brief);
    // News from elsewhere don't take away what is being written.
    if (!isEditing) setDraft(brief ?? '');
  }

  if (isEditing) {
    return (
      <div className="flex flex-col gap-2">
        <TextArea
          aria-label={t('work.newTaskDialog.brief')}
          autoFocus
          fullWidth
          rows={8}
          value={draft}
          onChange={({ target }) => setDraft(target.value)}
          className="field-sizing-content min-h-40 resize-none"
        />
        <div className="flex justify-end gap-2">
          <Button size="sm" variant="ghost" onPress={() => setEditing(false)}>
            {t('work.goalsView.cancel')}
          </Button>
          <Button
            size="sm"
            onPress={() => {
              setEditing(false);
              onSave(draft.trim() ? draft : null);
            }}
          >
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
        onPress={() => setEditing(true)}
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
        onPress={() => setEditing(true)}
      >
        <Pencil />
      </IconButton>
    </div>
  );
}
