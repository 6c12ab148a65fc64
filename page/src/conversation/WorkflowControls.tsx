import { Button, Chip, Popover } from '@heroui/react';
import type { WorkflowChainSummary } from '@tovrane/shared/rest';
import { useState } from 'react';
import { useCrewState } from '../live/CrewContext';
import { useT } from '../text/translation';
import { useWorkflows } from './useWorkflows';

/** Ends what several bots do together: after their last word, or at once. */
export function WorkflowControls({ botId }: { botId: string }) {
  const t = useT();
  const { chains, busyChainId, stop, wrapUp } = useWorkflows(botId);
  const bots = useCrewState((crew) => crew.bots);
  const [isChoosing, setChoosing] = useState(false);
  const [only, ...others] = chains;
  if (!only) return null;

  if (others.length === 0) {
    const isBusy = only.chainId === busyChainId;
    return (
      <div
        data-workflow-controls
        data-workflow-chain={only.chainId}
        className="flex items-center gap-1"
      >
        {only.status === 'WRAPPING_UP' ? (
          <Chip size="sm" variant="soft" data-workflow-wrapping-badge>
            {wrappingUpText(only)}
          </Chip>
        ) : (
          <Button
            size="sm"
            variant="tertiary"
            data-wrap-up-workflow
            isDisabled={isBusy}
            onPress={() => wrapUp(only.chainId)}
          >
            {t(isBusy ? 'transcript.workflow.wrapping' : 'transcript.workflow.wrapUp')}
          </Button>
        )}
        <Button
          size="sm"
          variant="danger-soft"
          data-stop-workflow
          isDisabled={isBusy}
          onPress={() => stop(only.chainId)}
        >
          {t(isBusy ? 'transcript.workflow.stopping' : 'transcript.workflow.stop')}
        </Button>
      </div>
    );
  }

  const choose = (end: (chainId: string) => void, chainId: string) => () => {
    setChoosing(false);
    end(chainId);
  };
  return (
    <Popover isOpen={isChoosing} onOpenChange={setChoosing}>
      <Button size="sm" variant="tertiary" data-workflow-chooser>
        {t('transcript.workflow.choose', { count: chains.length })}
      </Button>
      <Popover.Content placement="bottom end" className="w-84">
        <Popover.Dialog aria-label={t('transcript.workflow.chooseHeading')}>
          <Popover.Heading className="mb-2 text-sm font-semibold">
            {t('transcript.workflow.chooseHeading')}
          </Popover.Heading>
          <ul className="flex flex-col gap-3">
            {chains.map((chain) => {
              const { chainId, rootBotId, participantBotIds, status } = chain;
              const bot = bots.find(({ id }) => id === rootBotId)?.name ?? rootBotId;
              const isBusy = chainId === busyChainId;
              return (
                <li key={chainId} data-workflow-option={chainId}>
                  <p className="flex items-baseline justify-between gap-3 text-sm">
                    <span className="truncate font-medium">
                      {t('transcript.workflow.rootBy', { bot })}
                    </span>
                    <span className="shrink-0 text-xs text-muted">
                      {status === 'WRAPPING_UP'
                        ? wrappingUpText(chain)
                        : t('transcript.workflow.participants', {
                            count: participantBotIds.length,
                          })}
                    </span>
                  </p>
                  <div className="mt-1.5 flex gap-1.5">
                    {status !== 'WRAPPING_UP' && (
                      <Button
                        size="sm"
                        variant="tertiary"
                        data-wrap-up-workflow={chainId}
                        isDisabled={isBusy}
                        onPress={choose(wrapUp, chainId)}
                      >
                        {t('transcript.workflow.wrapUp')}
                      </Button>
                    )}
                    <Button
                      size="sm"
                      variant="danger-soft"
                      data-stop-workflow={chainId}
                      isDisabled={isBusy}
                      onPress={choose(stop, chainId)}
                    >
                      {t('transcript.workflow.stop')}
                    </Button>
                  </div>
                </li>
              );
            })}
          </ul>
        </Popover.Dialog>
      </Popover.Content>
    </Popover>
  );

  function wrappingUpText({ respondedOwners, expectedOwners }: WorkflowChainSummary) {
    return t('transcript.workflow.wrappingUp', {
      done: respondedOwners.length,
      total: expectedOwners.length,
    });
  }
}
