/*
 * Shows the form for a new bot and leads to its conversation once it is created. The outer
 * component turns the shared dialog state into a request, which is null while the dialog is
 * closed. The inner one copies the requested draft into its own state, checks it on each render
 * and sends it when the person confirms. A failure goes back to the form as text, a success as
 * undefined.
 */
import { useState } from 'react';
import { useComposerDrafts } from '../../chat/composerDrafts';
import { afterField } from '../../kit/afterField';
import { DialogForm } from '../../kit/DialogForm';
import { RequestDialog } from '../../kit/RequestDialog';
import { useCrew } from '../../live/CrewContext';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import { useOpenConversation } from '../../navigation/useOpenConversation';
import { useT } from '../../text/translation';
import { apiFailureText } from '../model/apiFailureText';
import {
  createBotBody,
  EMPTY_BOT_DRAFT,
  validateBotProfile,
  type BotProfileDraft,
} from '../model/botProfileDraft';
import { BotFields } from '../profile/BotFields';

/** Where a new teammate gets its face, its name and its character. */
export function CreateBotDialog() {
  const { createOpen, createDraft, onCreateOpenChange } = useRoomDialogs();
  // A draft set by whoever opened the dialog comes first; without one the form starts empty.
  return (
    <RequestDialog
      request={createOpen ? (createDraft ?? EMPTY_BOT_DRAFT) : null}
      onClose={() => onCreateOpenChange(false)}
      size="lg"
    >
      {(initialDraft) => <CreateBot initialDraft={initialDraft} />}
    </RequestDialog>
  );
}

function CreateBot({ initialDraft }: { initialDraft: BotProfileDraft }) {
  const t = useT();
  const { createNewBot } = useCrew();
  const openConversation = useOpenConversation();
  const { afterWriting } = useComposerDrafts();
  // Only the first render reads `initialDraft`, so a later change of the prop does not overwrite
  // what was typed.
  const [draft, setDraft] = useState(initialDraft);

  async function create() {
    const result = await createNewBot(createBotBody(draft));
    if (!result.ok) return apiFailureText(result.failure, t);
    // The dialog may be long closed.
    afterField(() => afterWriting(() => openConversation(result.value.id)));
    return undefined;
  }

  return (
    <DialogForm
      title={t('bots.createBotDialog.newBot')}
      cancelLabel={t('bots.botRowMenu.cancel')}
      actionLabel={t('bots.createBotDialog.create')}
      busyLabel={t('bots.createBotDialog.creating')}
      hasCloseButton
      problem={validateBotProfile(draft, t)}
      onAction={create}
    >
      <BotFields draft={draft} onChange={setDraft} idPrefix="new-bot" promptRows={5} autoFocus />
    </DialogForm>
  );
}
