/*
 * Lists the projects in a dialog where each line can rename, archive, restore or delete its own.
 * The dialog is open while the shared `projectDialog` is 'manage', and closing it sets that to
 * null. The lines hold no copy of the list: a change goes to the server, and once it is taken the
 * shared projects are fetched again, which redraws the lines. A refusal stays in the line it
 * belongs to.
 */
import { Button, Modal } from '@heroui/react';
import { PROJECT_NAME_MAX, type ProjectWithCounts } from '@tovrane/shared/work';
import { Archive, ArchiveRestore, Trash2 } from 'lucide-react';
import { useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useApiClient } from '../../api/ApiClientContext';
import { deleteProject, updateProject } from '../../api/work';
import { FailureLine } from '../../kit/FailureLine';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { IconButton } from '../../kit/IconButton';
import { RequestDialog, useCloseDialog } from '../../kit/RequestDialog';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import { useWorkProjects } from '../../navigation/WorkProjects';
import { useT } from '../../text/translation';
import { InlineTextField } from '../details/InlineTextField';
import { ProjectDot } from '../frame/ProjectDot';
import { refusalOf } from '../refusalOf';

/** Every project, to be renamed, put away or deleted in its line. */
export function ManageProjectsDialog() {
  // `projectDialog` names one dialog at a time, so 'manage' here and 'new' in the dialog for new
  // projects exclude each other. The comparison is turned into true or null, so that false is
  // never passed as a request.
  const { projectDialog, setProjectDialog } = useRoomDialogs();
  return (
    <RequestDialog
      request={projectDialog === 'manage' || null}
      onClose={() => setProjectDialog(null)}
      size="md"
    >
      {() => <ManageProjects />}
    </RequestDialog>
  );
}

function ManageProjects() {
  const t = useT();
  const close = useCloseDialog();
  // This is the same shared list that a line reloads after a change, so a deleted project leaves
  // the dialog without any local bookkeeping. When the last one goes, the length is 0 and the
  // empty text takes the list's place.
  const { projects } = useWorkProjects();
  return (
    <Modal.Dialog aria-label={t('work.projectDialogs.manageProjects')}>
      <Modal.CloseTrigger aria-label={t('skills.skillReviewBody.close')} />
      <Modal.Header>
        <Modal.Heading>{t('work.projectDialogs.projects')}</Modal.Heading>
      </Modal.Header>
      <Modal.Body className="text-foreground">
        {projects.length === 0 ? (
          <p className="text-muted">{t('work.projectDialogs.noProjectsYet')}</p>
        ) : (
          <FreshQuestion question={projects.length}>
            <ul className="flex flex-col gap-0.5">
              {projects.map((project) => (
                <ProjectRow key={project.id} project={project} />
              ))}
            </ul>
          </FreshQuestion>
        )}
      </Modal.Body>
      <Modal.Footer className="mt-5">
        <Button onPress={close}>{t('work.messageWorkDialogs.done')}</Button>
      </Modal.Footer>
    </Modal.Dialog>
  );
}

/**
 * One project with its own failure text. As the list keys its lines by project id, a failure stays
 * with its project when a reload changes the order or removes a neighbour.
 */
function ProjectRow({ project }: { project: ProjectWithCounts }) {
  const t = useT();
  const client = useApiClient();
  const { reloadProjects } = useWorkProjects();
  const [failure, setFailure] = useState<string>();
  // The id, not the name, goes into `rememberedAs`: the name is what the field changes, and a key
  // made from it would be another one after each rename.
  const { id, name, status } = project;
  // Decides both what the button says and what it sends: an archived project is set to 'ACTIVE',
  // one of any other status to 'ARCHIVED'.
  const isArchived = status === 'ARCHIVED';

  // The common path of rename, archive and delete. It gives true if the change was taken, which
  // the name field receives through `onSave`; the two buttons ignore the answer, as their outcome
  // shows in the list or the failure line.
  async function change(request: (client: ApiClient) => Promise<unknown>) {
    const refused = await refusalOf(() => request(client));
    // Set after success too: `refused` is then undefined and clears the failure of an earlier
    // attempt.
    setFailure(refused);
    // Awaited before true is returned, so the shared list has been asked for again by the time the
    // name field hears that its change was taken. After a refusal nothing has changed, and the
    // reload is left out.
    if (refused === undefined) await reloadProjects();
    return refused === undefined;
  }

  return (
    <li>
      <div className="flex items-center gap-1.5">
        <ProjectDot project={project} />
        <InlineTextField
          rememberedAs={`name of ${id}`}
          label={t('work.project.nameOf', { name })}
          value={name}
          isRequired
          maxLength={PROJECT_NAME_MAX}
          onSave={(newName) => change((api) => updateProject(api, id, { name: newName }))}
          className={isArchived ? 'text-muted' : ''}
        />
        <IconButton
          label={t(isArchived ? 'work.project.restore' : 'work.project.archive', { name })}
          onPress={() =>
            void change((api) =>
              updateProject(api, id, { status: isArchived ? 'ACTIVE' : 'ARCHIVED' }),
            )
          }
        >
          {isArchived ? <ArchiveRestore /> : <Archive />}
        </IconButton>
        <IconButton
          label={t('work.project.delete', { name })}
          className="text-danger"
          onPress={() => void change((api) => deleteProject(api, id))}
        >
          <Trash2 />
        </IconButton>
      </div>
      <FailureLine text={failure} />
    </li>
  );
}
