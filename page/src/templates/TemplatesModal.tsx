import { Button, Modal } from '@heroui/react';
import type { ComponentType, ReactNode } from 'react';
import { useExperience, type TemplatesTarget } from '../account/ExperienceContext';
import { listTemplates } from '../api/templates';
import { useLoaded } from '../api/useLoaded';
import { EmptyState } from '../kit/EmptyState';
import { LoadFailure } from '../kit/LoadFailure';
import { RequestDialog } from '../kit/RequestDialog';
import { Spinner } from '../kit/Spinner';
import { Stepper } from '../kit/Stepper';
import { useTransitions } from '../navigation/useTransitions';
import type { MessageKey } from '../text/messages';
import { useT } from '../text/translation';
import { TemplateBrowser } from './TemplateBrowser';
import { ScreenTitle } from './TemplateParts';
import { TemplateScreen } from './TemplateScreen';
import { openedAt, templateSteps, type TemplatesView } from './templatesState';
import { useTemplateConnections } from './useTemplateConnections';

interface TemplatesModalProps {
  /** Where plugins are connected. */
  PluginsPanel: ComponentType;
}

export function TemplatesModal({ PluginsPanel }: TemplatesModalProps) {
  const experience = useExperience();
  return (
    <RequestDialog
      request={experience?.templates ?? null}
      onClose={() => experience?.closeTemplates()}
      size="lg"
    >
      {(target) => <Templates target={target} PluginsPanel={PluginsPanel} />}
    </RequestDialog>
  );
}

interface TemplatesProps extends TemplatesModalProps {
  target: TemplatesTarget;
}

function Templates({ target, PluginsPanel }: TemplatesProps) {
  const t = useT();
  const [state, steps] = useTransitions(templateSteps, () => openedAt(target));
  const { value: templates, failure, reload } = useLoaded(listTemplates, 0);
  const { view } = state;
  const connections = useTemplateConnections(view.kind === 'connections', steps.keepConnected);

  if (!templates) {
    return (
      <Frame>
        <LibraryHeader />
        {failure ? (
          <LoadFailure
            text={t('experience.templatesModal.templatesCouldNotBeLoaded')}
            onRetry={reload}
          />
        ) : (
          <p role="status" className="flex items-center gap-3 text-sm text-muted">
            <Spinner />
            {t('experience.templatesModal.loadingTemplates')}
          </p>
        )}
      </Frame>
    );
  }
  if (view.kind === 'browse') {
    return (
      <Frame key="browse">
        <LibraryHeader />
        <TemplateBrowser
          templates={templates}
          browse={state.browse}
          onBrowse={steps.browse}
          onOpen={(id) => steps.open(id)}
        />
      </Frame>
    );
  }

  const template = templates.find(({ id }) => id === view.id);
  if (!template) {
    return (
      <Frame key="gone">
        <EmptyState>
          <EmptyState.Header>
            <EmptyState.Title>
              {t('experience.templatesModal.thisTemplateIsNoLonger')}
            </EmptyState.Title>
          </EmptyState.Header>
          <EmptyState.Content>
            <Button size="sm" variant="secondary" onPress={steps.showLibrary}>
              {t('experience.templateDetail.allTemplates')}
            </Button>
          </EmptyState.Content>
        </EmptyState>
      </Frame>
    );
  }

  function goToStep(step: number, id: string) {
    if (step === 0) steps.open(id);
    if (step === 1) steps.setUp(id);
  }

  return (
    // Drawn anew for each screen, so that it starts at its top.
    <Frame key={`${view.kind} ${view.id}`}>
      {template.kind === 'crew' && (
        <CrewSteps
          view={view}
          onStepChange={
            view.kind === 'added' ? undefined : (step: number) => goToStep(step, template.id)
          }
        />
      )}
      <TemplateScreen
        view={view}
        template={template}
        templates={templates}
        connections={connections}
        state={state}
        steps={steps}
        PluginsPanel={PluginsPanel}
        reloadTemplates={reload}
      />
    </Frame>
  );
}

function LibraryHeader() {
  const t = useT();
  return (
    <header className="mb-5 flex flex-col gap-1 pe-8">
      <ScreenTitle>{t('experience.templatesModal.templates')}</ScreenTitle>
      <p className="text-sm text-pretty text-muted">
        {t('experience.templatesModal.aStartingCrewOrA')}
      </p>
    </header>
  );
}

function Frame({ children }: { children: ReactNode }) {
  const t = useT();
  return (
    <Modal.Dialog
      aria-label={t('experience.templatesModal.templates')}
      className="h-[min(46rem,86vh)] w-[min(54rem,92vw)] max-w-none"
    >
      <Modal.CloseTrigger aria-label={t('experience.templatesModal.closeTemplates')} />
      <Modal.Body className="-mx-3 -mt-1 px-3 pt-1.75 text-foreground">{children}</Modal.Body>
    </Modal.Dialog>
  );
}

const CREW_STEPS: readonly MessageKey[] = [
  'experience.templateResultCard.viewDetails',
  'experience.templateResultCard.setUpCrew',
  'experience.templateSetup.crewAdded',
];

const STEP_OF = { browse: 0, detail: 0, setup: 1, connections: 1, added: 2 };

interface CrewStepsProps {
  view: TemplatesView;
  onStepChange?(step: number): void;
}

function CrewSteps({ view, onStepChange }: CrewStepsProps) {
  const t = useT();
  return (
    <Stepper
      currentStep={STEP_OF[view.kind]}
      onStepChange={onStepChange}
      className="mx-auto mb-5 max-w-md"
    >
      {CREW_STEPS.map((labelKey) => (
        <Stepper.Step key={labelKey}>
          <Stepper.Indicator />
          <Stepper.Title>{t(labelKey)}</Stepper.Title>
          <Stepper.Separator />
        </Stepper.Step>
      ))}
    </Stepper>
  );
}
