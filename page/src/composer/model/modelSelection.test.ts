import type { ModelOption } from '@tovrane/shared/providers';
import { expect, test } from 'vitest';
import {
  capabilityLabels,
  groupModelsByConnection,
  modelSelectionText,
  resolveModelSelection,
} from './modelSelection';

const model = (id: string, changes: Partial<ModelOption> = {}): ModelOption => ({
  id,
  connectionId: 'c1',
  connectionName: 'Home',
  kind: 'custom',
  upstreamModelId: id,
  label: id.toUpperCase(),
  contextWindow: 1000,
  capabilities: { tools: true, vision: false, reasoning: true },
  available: true,
  connectionState: 'ACTIVE',
  ...changes,
});

const off = model('off', { available: false, connectionState: 'DISABLED' });
const models = [model('fast'), off];

test.each([
  ['default', 'fast', 'composer.model.viaDefault FAST', null],
  ['fast', 'fast', 'FAST', null],
  ['default', null, 'composer.model.noDefault', 'composer.model.noDefault.notice'],
  ['default', 'gone', 'composer.model.noDefault', 'composer.model.noDefault.notice'],
  ['gone', 'fast', 'composer.model.missing', 'composer.model.missing.notice'],
  ['off', 'fast', 'OFF', 'composer.model.off Home'],
])('%s, with %s as the default, reads %j and warns %j', (ref, defaultModelId, label, notice) => {
  const selection = resolveModelSelection({ models, defaultModelId }, ref);
  const t = (key: string, values?: object) => [key, ...Object.values(values ?? {})].join(' ');
  expect(modelSelectionText(selection, t)).toEqual({ label, notice });
});

test('models stand with their connection, connections in the order of their names', () => {
  const away = { connectionId: 'c2', connectionName: 'Away' };
  const groups = groupModelsByConnection([model('a'), model('b', away), model('c')]);
  expect(groups.map((group) => [group.connectionName, group.models.map(({ id }) => id)])).toEqual([
    ['Away', ['b']],
    ['Home', ['a', 'c']],
  ]);
  expect(capabilityLabels(model('a'), (key) => key)).toEqual([
    'settings.model.tools',
    'settings.model.reasoning',
  ]);
});
