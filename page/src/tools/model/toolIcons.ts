import {
  FileText,
  ListChecks,
  Mail,
  Monitor,
  Plug,
  Presentation,
  ShieldQuestion,
  Sparkles,
  Table2,
  type LucideIcon,
} from 'lucide-react';
import type { ToolKind } from './describeTool';

export type ToolMarkKind = ToolKind | 'approval' | 'email' | 'document' | 'spreadsheet' | 'slides';

export const TOOL_KIND_ICONS: Readonly<Record<ToolMarkKind, LucideIcon>> = {
  computer: Monitor,
  connection: Plug,
  file: FileText,
  work: ListChecks,
  generic: Sparkles,
  approval: ShieldQuestion,
  email: Mail,
  document: FileText,
  spreadsheet: Table2,
  slides: Presentation,
};
