/*
 * Shows the state of the shared computer's single snapshot and lets a person save or restore it.
 * Status, problem text and the two actions come from useSnapshot, which the pane calls once. The
 * pane passes through three stages: loading, a notice when snapshots are not supported, then the
 * section with its buttons. The section itself sends nothing: a press either calls save directly
 * or puts a question into local state, and SnapshotDialog calls save or restore once that question
 * is confirmed.
 */
import { Button } from '@heroui/react';
import type { ComputerSnapshotStatusResponse } from '@tovrane/shared/rest';
import { useState } from 'react';
import { FailureLine } from '../../kit/FailureLine';
import { SettingsRow } from '../../kit/SettingsRow';
import { SettingsSection } from '../../kit/SettingsSection';
import { Spinner } from '../../kit/Spinner';
import type { Pressed } from '../../kit/usePressed';
import { useLocale, useT } from '../../text/translation';
import { PaneLoading } from '../PaneLoading';
import { SnapshotDialog, type SnapshotQuestion } from './SnapshotDialog';
import { snapshotLine } from './snapshotTexts';
import { useSnapshot } from './useSnapshot';

/** The computer that the bots share, and the one copy of it that can be kept. */
export function ComputerPane() {
  const t = useT();
  // What is left in actions is stateOf, save and restore, which are exactly the props that
  // SnapshotSection takes beside status. A further field returned by the hook would be passed on
  // to the section too.
  const { status, problem, reload, ...actions } = useSnapshot();

  // Status is undefined until a first answer arrives. If that first read fails, it stays undefined
  // and this branch shows the problem with a way to retry. After an answer, a failed read no
  // longer leads here, because the old status is kept.
  if (!status) {
    return (
      <PaneLoading
        title={t('settings.computer.snapshot')}
        label={t('settings.computer.loading')}
        problem={problem}
        onRetry={reload}
      />
    );
  }
  if (!status.supported) {
    return (
      <SettingsSection title={t('settings.computer.snapshot')}>
        <SettingsRow
          label={t('settings.computer.unsupported')}
          description={t('settings.computer.unsupportedLine')}
        />
      </SettingsSection>
    );
  }
  // This failure is reported inside the status, by a save or restore that had already begun. It is
  // separate from problem, which tells of a request that failed, so both lines can show at once.
  const { lastError } = status;
  return (
    <div>
      <SnapshotSection status={status} {...actions} />
      <div className="px-4">
        {lastError && (
          <FailureLine
            text={t(
              lastError === 'SAVE_FAILED'
                ? 'settings.computer.saveFailed'
                : 'settings.computer.restoreFailed',
            )}
          />
        )}
        <FailureLine text={problem} />
      </div>
    </div>
  );
}

interface SnapshotSectionProps {
  status: ComputerSnapshotStatusResponse;
  stateOf: Pressed['stateOf'];
  save(): void;
  restore(): void;
}

function SnapshotSection({ status, stateOf, save, restore }: SnapshotSectionProps) {
  const t = useT();
  const locale = useLocale();
  // Null means that nothing is being asked. Restoring sets a question first, and so does saving
  // over an existing snapshot. With no snapshot there is nothing to lose, so save runs without
  // one.
  const [question, setQuestion] = useState<SnapshotQuestion | null>(null);
  // While an activity is set, its progress text takes the place of both buttons, so neither action
  // can be pressed from here until a later status comes without one.
  const { snapshot, activity } = status;
  return (
    <>
      <SettingsSection title={t('settings.computer.snapshot')}>
        <SettingsRow
          label={t(snapshot ? 'settings.computer.saved' : 'settings.computer.none')}
          description={
            <span className="tabular-nums">
              {snapshot ? snapshotLine(snapshot, t, locale) : t('settings.computer.noneLine')}
            </span>
          }
          control={
            activity ? (
              <p role="status" className="flex items-center gap-2 text-sm text-muted">
                <Spinner color="current" />
                {t(
                  activity === 'SAVING'
                    ? 'settings.computer.saving'
                    : 'settings.computer.restoring',
                )}
              </p>
            ) : (
              <div className="flex flex-wrap gap-2">
                {snapshot && (
                  <Button
                    variant="secondary"
                    size="sm"
                    {...stateOf('restore')}
                    onPress={() => setQuestion({ kind: 'restore', takenAt: snapshot.takenAt })}
                  >
                    {t('settings.computer.restore')}
                  </Button>
                )}
                <Button
                  variant={snapshot ? 'secondary' : 'primary'}
                  size="sm"
                  {...stateOf('save')}
                  onPress={() => (snapshot ? setQuestion({ kind: 'save' }) : save())}
                >
                  {t('settings.computer.save')}
                </Button>
              </div>
            )
          }
        />
        <p className="px-4 py-3 text-sm text-pretty text-muted">
          {t('settings.computer.explainer')}
        </p>
      </SettingsSection>
      <SnapshotDialog
        question={question}
        onClose={() => setQuestion(null)}
        onConfirm={({ kind }) => (kind === 'save' ? save() : restore())}
      />
    </>
  );
}
