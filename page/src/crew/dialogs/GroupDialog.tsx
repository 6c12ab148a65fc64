/*
 * Edits the name and instructions of a group, either a new one or one that exists. The request
 * from the shared dialog state decides which: without a `group` the fields start empty and the
 * titles speak of a new one. Both fields live in local state until the person confirms, and then
 * go through a single saver that remembers what earlier tries achieved.
 */
import { Description, Input, Label, TextField } from '@heroui/react';
import { BOT_GROUP_INSTRUCTIONS_MAX, BOT_GROUP_NAME_MAX } from '@tovrane/shared/models';
import { useState } from 'react';
import { DialogForm } from '../../kit/DialogForm';
import { FailureLine } from '../../kit/FailureLine';
import { RequestDialog } from '../../kit/RequestDialog';
import { TextArea } from '../../kit/TextArea';
import { useCrew, useCrewState } from '../../live/CrewContext';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import type { GroupDialogRequest } from '../../navigation/roomDialogs';
import { tooLongText } from '../../text/tooLongText';
import { useT } from '../../text/translation';
import { createGroupSaver } from '../createGroupSaver';
import { groupFailureText } from '../model/apiFailureText';

/** Makes a group of bots, or changes one. */
export function GroupDialog() {
  const { groupDialog, setGroupDialog } = useRoomDialogs();
  return (
    <RequestDialog request={groupDialog} onClose={() => setGroupDialog(null)} size="md">
      {(request) => <EditGroup request={request} />}
    </RequestDialog>
  );
}

function EditGroup({ request }: { request: GroupDialogRequest }) {
  const t = useT();
  const { group, forBotId } = request;
  const crew = useCrew();
  // The initializer runs once, so each retry reaches the same saver. A new saver per render would
  // forget a group that was already made, and trying again after a failed bot move would make a
  // second one.
  const [saveGroupDraft] = useState(() => createGroupSaver(request, crew));
  // Undefined when no bot was asked for or it is no longer in the crew; the subtitle is then left
  // out.
  const forBotName = useCrewState((crew) => crew.bots.find(({ id }) => id === forBotId)?.name);
  const [name, setName] = useState(group?.name ?? '');
  const [instructions, setInstructions] = useState(group?.instructions ?? '');
  // Null while the text fits. The name field stops at its maximum length, but instructions may run
  // over: the text stays, a line tells of it, and the form counts as incomplete.
  const tooLong = tooLongText(instructions, BOT_GROUP_INSTRUCTIONS_MAX, t);

  return (
    <DialogForm
      title={t(group ? 'bots.groupDialog.editGroup' : 'bots.groupDialog.newGroup')}
      subtitle={!group && forBotName ? t('bots.group.goesInto', { name: forBotName }) : undefined}
      cancelLabel={t('bots.botRowMenu.cancel')}
      actionLabel={t(group ? 'bots.botProfilePane.save' : 'bots.createBotDialog.create')}
      busyLabel={t('bots.botProfilePane.saving')}
      isIncomplete={tooLong !== null}
      problem={name.trim() ? null : t('bots.groupDialog.giveTheGroupAName')}
      onAction={async () => {
        // Only the name is trimmed, so " Sales " is saved as "Sales" while the instructions go out
        // as typed.
        const result = await saveGroupDraft({ name: name.trim(), instructions });
        return result.ok ? undefined : groupFailureText(result.failure, t);
      }}
    >
      <div className="flex flex-col gap-4 text-foreground">
        <TextField
          value={name}
          onChange={setName}
          maxLength={BOT_GROUP_NAME_MAX}
          autoFocus
          autoComplete="off"
          fullWidth
        >
          <Label>{t('bots.botFields.name')}</Label>
          <Input placeholder={t('bots.groupDialog.salesTeam')} />
        </TextField>
        <TextField value={instructions} onChange={setInstructions} fullWidth>
          <Label>{t('bots.groupDialog.instructions')}</Label>
          <TextArea
            rows={6}
            className="resize-none"
            placeholder={t('bots.groupDialog.whatEveryBotInThis')}
          />
          <Description>{t('bots.groupDialog.everyBotInTheGroup')}</Description>
          <FailureLine text={tooLong} />
        </TextField>
      </div>
    </DialogForm>
  );
}
