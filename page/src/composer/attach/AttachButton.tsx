import { Paperclip } from 'lucide-react';
import { memo } from 'react';
import { FileTrigger } from 'react-aria-components/FileTrigger';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';

interface AttachButtonProps {
  /** Stays the same function while somebody writes. */
  onFiles(files: readonly File[]): void;
}

export const AttachButton = memo(function AttachButton({ onFiles }: AttachButtonProps) {
  const t = useT();
  return (
    <FileTrigger
      allowsMultiple
      onSelect={(files) => files && files.length > 0 && onFiles(Array.from(files))}
    >
      <IconButton
        label={t('attachments.attach')}
        placement="top"
        className="rounded-full text-muted"
      >
        <Paperclip aria-hidden />
      </IconButton>
    </FileTrigger>
  );
});
