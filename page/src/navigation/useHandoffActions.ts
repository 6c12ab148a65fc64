import { useMemo } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { getDeliverable, listDeliverables } from '../api/work';
import { useComposerDrafts } from '../chat/composerDrafts';
import { useT } from '../text/translation';
import { useCrewReport } from './CrewReport';
import { useRoomNavigation } from './NavigationContext';

interface HandedOverFile {
  label: string;
  deliverableId?: string;
  attachmentId?: string;
}

/** What the person can do with what a bot handed back to them. */
export interface HandoffActions {
  /** Opens the file in the rail, or tells why not. */
  openFile(file: HandedOverFile): Promise<void>;
  /** Puts an answer into the composer. Nothing is sent. */
  draftReply(text: string): void;
}

export function useHandoffActions(): HandoffActions {
  const t = useT();
  const client = useApiClient();
  const drafts = useComposerDrafts();
  const { setBotActionFailure } = useCrewReport();
  const { selectedId, findAndOpen } = useRoomNavigation();

  return useMemo(() => {
    async function find({ deliverableId, attachmentId }: HandedOverFile) {
      if (deliverableId) return getDeliverable(client, deliverableId);
      if (!attachmentId) return undefined;
      const { items } = await listDeliverables(client, { attachmentId, kind: 'FILE', limit: 1 });
      return items.find((item) => item.attachmentId === attachmentId);
    }

    return {
      async openFile(file) {
        setBotActionFailure(null);
        const found = await findAndOpen(() => find(file));
        if (!found)
          setBotActionFailure(t('visuals.handoff.unavailableArtifact', { label: file.label }));
      },
      draftReply(text) {
        if (selectedId !== null) drafts.seed(selectedId, { text, mode: 'append' });
      },
    };
  }, [t, client, drafts, setBotActionFailure, selectedId, findAndOpen]);
}
