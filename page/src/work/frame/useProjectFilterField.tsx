/*
 * Builds the select that narrows the work to a project, with a footer that leads to the project
 * dialogs. Its option ids are scope keys, which whoever applies the filter decodes into a work
 * scope.
 */
import { Button } from 'react-aria-components/Button';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import { useWorkProjects } from '../../navigation/WorkProjects';
import { useT } from '../../text/translation';
import { projectScopeKey } from '../model/workScope';
import type { FilterField } from './filterFields';
import { ProjectDot } from './ProjectDot';

/** The first field of every view's filter: what it chooses counts for all of them. */
export function useProjectFilterField(): FilterField {
  const t = useT();
  const { projects } = useWorkProjects();
  const { setProjectDialog } = useRoomDialogs();
  // The key must stay 'project', as WorkFilter sets and reads the scope under it. There is no
  // noneLabel, because 'all' is the choice that filters nothing. Projects that are not ACTIVE are
  // not offered.
  return {
    kind: 'select',
    key: 'project',
    label: t('work.deliverablePane.project'),
    defaultValue: 'all',
    options: [
      { id: 'all', label: t('work.workPane.allProjects') },
      ...projects
        .filter(({ status }) => status === 'ACTIVE')
        .map((project) => ({
          id: projectScopeKey(project.id),
          label: project.name,
          adornment: <ProjectDot project={project} />,
        })),
      { id: 'inbox', label: t('work.filterMenu.inboxNoProject') },
    ],
    footer(closeMenu) {
      // Called while the footer is drawn, so it returns the press handler and does not act yet.
      const openDialog = (dialog: 'new' | 'manage') => () => {
        // Without this the popover would stay open along with the dialog. Choices not yet applied
        // are dropped.
        closeMenu();
        setProjectDialog(dialog);
      };
      return (
        <div className="flex gap-3">
          <FilterFooterButton text={t('work.filterMenu.newProject')} onPress={openDialog('new')} />
          <FilterFooterButton
            text={t('work.filterMenu.manageProjects')}
            onPress={openDialog('manage')}
          />
        </div>
      );
    },
  };
}

const FilterFooterButton = ({ text, onPress }: { text: string; onPress(): void }) => (
  <Button
    onPress={onPress}
    className="cursor-(--cursor-interactive) rounded-sm text-xs text-accent outline-focus data-focus-visible:outline-2 data-hovered:underline"
  >
    {text}
  </Button>
);
