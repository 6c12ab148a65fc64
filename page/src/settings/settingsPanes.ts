// What the settings have. A pane finds all it needs by itself; its line here puts it
// into the index, in this order.
import {
  FolderGit2,
  Info,
  Monitor,
  Smartphone,
  Sparkles,
  SlidersHorizontal,
  type LucideIcon,
} from 'lucide-react';
import type { ComponentType } from 'react';
import { AboutPane } from './about/AboutPane';
import { TelegramChannelPane } from './channels/TelegramChannelPane';
import { ComputerPane } from './computer/ComputerPane';
import { ConnectionsPane } from './connections/ConnectionsPane';
import { GeneralPane } from './general/GeneralPane';
import { LocalHarnessesPane } from './localHarnesses/LocalHarnessesPane';

export interface SettingsPane {
  /** Its name and summary are the texts `settings.pane.…` of this id. */
  id: 'general' | 'connections' | 'channels' | 'computer' | 'localHarnesses' | 'about';
  icon: LucideIcon;
  Pane: ComponentType;
}

export const SETTINGS_PANES: readonly SettingsPane[] = [
  { id: 'general', icon: SlidersHorizontal, Pane: GeneralPane },
  { id: 'connections', icon: Sparkles, Pane: ConnectionsPane },
  { id: 'channels', icon: Smartphone, Pane: TelegramChannelPane },
  { id: 'computer', icon: Monitor, Pane: ComputerPane },
  { id: 'localHarnesses', icon: FolderGit2, Pane: LocalHarnessesPane },
];

/** Stands apart from what can be changed. */
export const ABOUT_PANE: SettingsPane = { id: 'about', icon: Info, Pane: AboutPane };
