import { Button } from '@heroui/react';
import { Checkbox } from '../../kit/Checkbox';
import { Segment } from '../../kit/Segment';
import type { Pressed } from '../../kit/usePressed';
import { useT } from '../../text/translation';
import { ConnectorNameForm } from './ConnectorNameForm';
import type { FolderTerms } from './createLocalFolders';

export type ReportTerms = Pick<FolderTerms, 'reportMode' | 'confirmInApp'>;

interface PairFolderFormProps {
  folder: { directory: string; name: string };
  terms: ReportTerms;
  pressed: Pressed;
  onTermsChange(terms: ReportTerms): void;
  onChangeFolder(): void;
  onSubmit(name: string): Promise<void>;
  onCancel(): void;
}

/** On which terms a folder of this computer is lent. */
export function PairFolderForm({
  folder,
  terms,
  pressed,
  onTermsChange,
  onChangeFolder,
  onSubmit,
  onCancel,
}: PairFolderFormProps) {
  const t = useT();
  return (
    <div data-local-folder-pair-form className="flex flex-col gap-4 p-4">
      <div className="flex items-center gap-3">
        <p
          dir="ltr"
          title={folder.directory}
          className="min-w-0 flex-1 truncate font-mono text-sm rtl:text-right"
        >
          {folder.directory}
        </p>
        <Button variant="secondary" size="sm" isDisabled={pressed.isBusy} onPress={onChangeFolder}>
          {t('settings.localHarnesses.changeFolder')}
        </Button>
      </div>
      <ConnectorNameForm
        key={folder.directory}
        fieldId="pair-local-folder-name"
        initialName={folder.name}
        pressed={pressed}
        submitLabel={t('settings.localHarnesses.connectFolder')}
        creatingLabel={t('settings.localHarnesses.connectingFolder')}
        onSubmit={onSubmit}
        onCancel={onCancel}
      >
        <div>
          <p className="mb-1.5 text-sm font-medium">{t('settings.localHarnesses.reportLabel')}</p>
          <Segment
            aria-label={t('settings.localHarnesses.reportLabel')}
            selectedKey={terms.reportMode}
            onSelectionChange={(mode) =>
              onTermsChange({ ...terms, reportMode: mode === 'full' ? 'full' : 'summary' })
            }
          >
            <Segment.Item id="summary">
              {t('settings.localHarnesses.reportMode.summary')}
            </Segment.Item>
            <Segment.Item id="full">{t('settings.localHarnesses.reportMode.full')}</Segment.Item>
          </Segment>
          <p className="mt-1.5 text-sm text-pretty text-muted">
            {t(
              terms.reportMode === 'full'
                ? 'settings.localHarnesses.reportFullHint'
                : 'settings.localHarnesses.reportSummaryHint',
            )}
          </p>
        </div>
        <Checkbox
          isSelected={terms.confirmInApp}
          onChange={(confirmInApp) => onTermsChange({ ...terms, confirmInApp })}
          description={t('settings.localHarnesses.confirmInAppHint')}
        >
          {t('settings.localHarnesses.confirmInAppLabel')}
        </Checkbox>
      </ConnectorNameForm>
    </div>
  );
}
