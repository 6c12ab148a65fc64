import { Modal } from '@heroui/react';
import { keepFocus } from '../kit/keepFocus';
import { RequestDialog } from '../kit/RequestDialog';
import { useRoomDialogs } from '../navigation/DialogsContext';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useT } from '../text/translation';
import { PluginsPanel } from './PluginsPanel';

export function PluginsDialog() {
  const { pluginsOpen, setPluginsOpen } = useRoomDialogs();
  return (
    <RequestDialog request={pluginsOpen || null} onClose={() => setPluginsOpen(false)} size="lg">
      {() => <PluginsInside />}
    </RequestDialog>
  );
}

function PluginsInside() {
  const t = useT();
  const { selectedId } = useRoomNavigation();
  return (
    <Modal.Dialog
      aria-label={t('plugins.title')}
      // Always as high: a search that finds little must not move the field that is typed into.
      className="h-[min(84vh,52rem)] w-[min(860px,92vw)] max-w-none"
    >
      <Modal.CloseTrigger aria-label={t('plugins.close')} />
      <Modal.Header className="gap-1 pe-10">
        <Modal.Heading>{t('plugins.title')}</Modal.Heading>
        <p className="text-sm text-pretty text-muted">{t('plugins.summary')}</p>
      </Modal.Header>
      <Modal.Body ref={keepFocus} className="scrollbar outline-none">
        <PluginsPanel botId={selectedId} />
      </Modal.Body>
    </Modal.Dialog>
  );
}
