import type { LucideIcon } from 'lucide-react';
import type { NamedFile } from '../model/fileName';
import type { AttachmentDownload } from './useAttachmentDownload';

/** What every look of an attachment is told. */
export interface CardFaceProps {
  attachment: NamedFile & { id: string };
  kind: { label: string; Icon: LucideIcon };
  /** How large the file is, in words. */
  size: string;
  download: AttachmentDownload;
  onOpen(): void;
}
