import { createHash } from 'node:crypto';
import type { LocalConnectorHarnessId } from '@tovrane/shared/connectors';
import { normalizeRelativeCwd } from './relativeCwd';

interface LocalTaskPayload {
  botId: string;
  connectorId: string;
  relativeCwd: string;
  harness: LocalConnectorHarnessId;
  prompt: string;
  verifyCommand?: string;
}

/** Shows a connector that the task it got is the one that was approved. */
export function computeLocalTaskPayloadHash({
  botId,
  connectorId,
  relativeCwd,
  harness,
  prompt,
  verifyCommand = '',
}: LocalTaskPayload): string {
  const folder = normalizeRelativeCwd(relativeCwd);
  const payload = [botId, connectorId, folder, harness, prompt, verifyCommand];
  return createHash('sha256').update(JSON.stringify(payload)).digest('hex');
}
