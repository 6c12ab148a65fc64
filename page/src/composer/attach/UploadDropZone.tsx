import { useState, type DragEvent, type ReactNode } from 'react';
import { useT } from '../../text/translation';

const carriesFiles = ({ dataTransfer }: DragEvent) => dataTransfer.types.includes('Files');

/** A folder comes as a file too, one that nobody can read. */
const droppedFiles = ({ dataTransfer }: DragEvent): File[] =>
  Array.from(dataTransfer.items)
    .filter(({ kind }) => kind === 'file')
    .filter((item) => !item.webkitGetAsEntry()?.isDirectory)
    .flatMap((item) => item.getAsFile() ?? []);

interface UploadDropZoneProps {
  onFiles(files: readonly File[]): void;
  children: ReactNode;
}

export function UploadDropZone({ onFiles, children }: UploadDropZoneProps) {
  const t = useT();
  const [isOver, setOver] = useState(false);

  function offerCopy(event: DragEvent) {
    if (!carriesFiles(event)) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'copy';
    setOver(true);
  }

  function leave({ currentTarget, relatedTarget }: DragEvent) {
    if (!currentTarget.contains(relatedTarget as Node | null)) setOver(false);
  }

  function drop(event: DragEvent) {
    if (!carriesFiles(event)) return;
    event.preventDefault();
    setOver(false);
    const files = droppedFiles(event);
    if (files.length > 0) onFiles(files);
  }

  return (
    <div
      role="group"
      aria-label={t('attachments.drop')}
      data-drop-target={isOver || undefined}
      onDragEnter={offerCopy}
      onDragOver={offerCopy}
      onDragLeave={leave}
      onDrop={drop}
      className="relative rounded-[23px] outline-2 outline-offset-2 outline-transparent transition-[outline-color] data-drop-target:outline-focus"
    >
      {children}
    </div>
  );
}
