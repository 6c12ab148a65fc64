import { Modal } from '@heroui/react';
import { X } from 'lucide-react';
import { IconButton } from '../kit/IconButton';
import { RequestDialog, useCloseDialog } from '../kit/RequestDialog';
import { useDialogs } from '../navigation/DialogsContext';
import { useNavigation } from '../navigation/NavigationContext';
import { useT } from '../text/translation';
import { PluginsPanel } from './PluginsPanel';

export function PluginsDialog() {
  const { pluginsOpen, setPluginsOpen } = useDialogs();
  return (
    <RequestDialog request={pluginsOpen || null} onClose={() => setPluginsOpen(false)} size="lg">
      {() => <PluginsInside />}
    </RequestDialog>
  );
}

function PluginsInside() {
  const t = useT();
  const close = useCloseDialog();
  const { selectedId } = useNavigation();
  return (
    <Modal.Dialog
      aria-label={t('plugins.title')}
      // Always as high: a search that finds little must not move the field that is typed into.
      className="h-[min(84vh,52rem)] w-[min(860px,92vw)] max-w-none"
    >
      <Modal.Header className="flex-row items-start gap-4">
        <div className="min-w-0 flex-1">
          <Modal.Heading>{t('plugins.title')}</Modal.Heading>
          <p className="text-sm text-pretty text-muted">{t('plugins.summary')}</p>
        </div>
        <IconButton label={t('plugins.close')} className="rounded-full" onPress={close}>
          <X />
        </IconButton>
      </Modal.Header>
      <Modal.Body className="scrollbar mt-4">
        <PluginsPanel botId={selectedId} />
      </Modal.Body>
    </Modal.Dialog>
  );
}
