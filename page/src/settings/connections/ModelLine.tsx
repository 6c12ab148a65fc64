import { Chip } from '@heroui/react';
import type { ProviderModel } from '@tovrane/shared/providers';
import type { ReactNode } from 'react';
import { capabilityLabels } from '../../composer/model/modelSelection';
import { useT } from '../../text/translation';
import { contextWindowText } from './connectionTexts';

interface ModelLineProps {
  model: ProviderModel;
  /** Left out for a model whose provider nobody has to name it to. */
  hasUpstreamId?: boolean;
  children?: ReactNode;
}

export function ModelLine({ model, hasUpstreamId = false, children }: ModelLineProps) {
  const t = useT();
  return (
    <li className="flex items-center gap-1 py-2.5">
      <div className="me-2 min-w-0 flex-1">
        <p className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <span dir="auto" className="min-w-0 truncate text-sm font-medium">
            {model.label}
          </span>
          {capabilityLabels(model, t).map((capability) => (
            <Chip key={capability} size="sm" variant="soft">
              {capability}
            </Chip>
          ))}
        </p>
        {hasUpstreamId && (
          <p dir="ltr" className="truncate font-mono text-xs text-muted rtl:text-right">
            {model.upstreamModelId}
          </p>
        )}
        <p className="text-xs text-muted tabular-nums">
          {contextWindowText(model.contextWindow, t)}
        </p>
      </div>
      {children}
    </li>
  );
}
