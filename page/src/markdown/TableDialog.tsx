import { Modal } from '@heroui/react';
import type { ReactNode } from 'react';
import { useT } from '../text/translation';
import type { MarkdownNode } from './markdownNode';
import { PlainTable } from './MarkdownTable';

interface TableDialogProps {
  node: MarkdownNode;
  drawCell(cell: MarkdownNode): ReactNode;
  onClose(): void;
}

/** A table that is too wide for its conversation, over the whole window. */
export function TableDialog({ node, drawCell, onClose }: TableDialogProps) {
  const t = useT();
  return (
    <Modal.Backdrop isOpen onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Modal.Container size="full" scroll="inside">
        <Modal.Dialog aria-label={t('markdown.controls.viewFullscreen')}>
          <Modal.Header className="flex-row justify-end">
            <Modal.CloseTrigger
              aria-label={t('markdown.controls.exitFullscreen')}
              className="static"
            />
          </Modal.Header>
          <Modal.Body data-markdown-renderer data-selectable className="text-foreground">
            <PlainTable node={node} drawCell={drawCell} />
          </Modal.Body>
        </Modal.Dialog>
      </Modal.Container>
    </Modal.Backdrop>
  );
}
