/*
 * Asks for the name and colour of a new project and creates it. The dialog is open while the
 * shared `projectDialog` is 'new'. After creation the shared list is fetched again and the work
 * views are then narrowed to the new project, in that order. What is typed lives in the inner
 * form, apart from the code that opens and closes the dialog.
 */
import { PROJECT_NAME_MAX } from '@tovrane/shared/work';
import { Check } from 'lucide-react';
import { useState } from 'react';
import { Radio, RadioGroup } from 'react-aria-components/RadioGroup';
import { useApiClient } from '../../api/ApiClientContext';
import { createProject } from '../../api/work';
import { DialogForm } from '../../kit/DialogForm';
import { RequestDialog } from '../../kit/RequestDialog';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useWorkProjects } from '../../navigation/WorkProjects';
import { useT } from '../../text/translation';
import { refusalOf } from '../refusalOf';
import { nextProjectColor, PROJECT_COLORS } from './projectColors';
import { TitleField } from './TitleField';

/** Names a new project, which the work views then show. */
export function NewProjectDialog() {
  // As in the dialog that manages projects, the request is true or null, and closing resets the
  // shared value for both.
  const { projectDialog, setProjectDialog } = useRoomDialogs();
  return (
    <RequestDialog request={projectDialog === 'new' || null} onClose={() => setProjectDialog(null)}>
      {() => <NewProject />}
    </RequestDialog>
  );
}

function NewProject() {
  const t = useT();
  const client = useApiClient();
  const { setWorkScope } = useRoomNavigation();
  const { projects, reloadProjects } = useWorkProjects();
  const [name, setName] = useState('');
  // Chosen once from the projects known at the first render. The reload in `create` changes
  // `projects`, but neither that nor any other render replaces the colour picked by then.
  const [color, setColor] = useState(() => nextProjectColor(projects));

  // Three steps that build on each other; one that throws skips those after it. The result of
  // `refusalOf` goes back to the form as the outcome of its action.
  const create = () =>
    refusalOf(async () => {
      // The name is trimmed here just as in `isIncomplete`: "  Site " is sent as "Site", and a
      // name of spaces alone leaves the form incomplete.
      const project = await createProject(client, { name: name.trim(), color });
      // A scope counts only once its project is known.
      await reloadProjects();
      // The id comes from the server's answer, so the scope can be set only after creation.
      setWorkScope({ kind: 'project', projectId: project.id });
    });

  return (
    <DialogForm
      title={t('work.projectDialogs.newProject')}
      cancelLabel={t('work.goalsView.cancel')}
      actionLabel={t('work.projectDialogs.create')}
      busyLabel={t('work.projectDialogs.creating')}
      hasCloseButton
      isIncomplete={!name.trim()}
      onAction={create}
    >
      <div className="flex flex-col gap-4 text-foreground">
        <TitleField
          label={t('work.projectDialogs.name')}
          placeholder={t('work.projectDialogs.acmeSaas')}
          maxLength={PROJECT_NAME_MAX}
          value={name}
          onChange={setName}
        />
        <ProjectColorPicker value={color} onChange={setColor} />
      </div>
    </DialogForm>
  );
}

/**
 * Keeps no state: the choice is in the form, and a radio is selected when its colour equals
 * `value`. The colour string is key, value and label at once, so the entries of `PROJECT_COLORS`
 * must differ, and a `value` outside them would leave no radio selected.
 */
function ProjectColorPicker({ value, onChange }: { value: string; onChange(color: string): void }) {
  const t = useT();
  return (
    <RadioGroup
      aria-label={t('work.projectDialogs.colour')}
      orientation="horizontal"
      value={value}
      onChange={onChange}
      className="flex flex-wrap gap-2.5 p-1"
    >
      {PROJECT_COLORS.map((color) => (
        <Radio
          key={color}
          value={color}
          aria-label={color}
          style={{ background: color, outlineColor: color }}
          className="grid size-7 cursor-(--cursor-interactive) place-items-center rounded-full text-white outline-offset-2 transition-[scale,outline-width] duration-150 hover:scale-110 data-focus-visible:ring-2 data-focus-visible:ring-focus data-selected:outline-2 motion-reduce:transition-none"
        >
          {({ isSelected }) => isSelected && <Check aria-hidden className="size-4" />}
        </Radio>
      ))}
    </RadioGroup>
  );
}
