import { Button, Disclosure } from '@heroui/react';
import type { ComponentProps, ReactNode } from 'react';
import { withClasses } from './classNames';
import { LiveDisclosure, LiveDisclosureLabel } from './LiveDisclosure';

interface ChainOfThoughtProps extends ComponentProps<typeof Disclosure> {
  isStreaming?: boolean;
}

const ChainOfThoughtRoot = ({ isStreaming = false, ...props }: ChainOfThoughtProps) => (
  <LiveDisclosure
    data-slot="chain-of-thought"
    data-streaming={isStreaming || undefined}
    {...props}
    isLive={isStreaming}
  />
);

interface TriggerProps extends Omit<ComponentProps<typeof Button>, 'children'> {
  children: ReactNode;
}

const ChainOfThoughtTrigger = ({ className, children, ...props }: TriggerProps) => (
  <Disclosure.Heading>
    <Button
      data-slot="chain-of-thought-trigger"
      slot="trigger"
      variant="ghost"
      size="sm"
      {...props}
      className={withClasses(className, '-ms-2 gap-1.5 px-2 font-normal text-muted')}
    >
      <LiveDisclosureLabel>{children}</LiveDisclosureLabel>
    </Button>
  </Disclosure.Heading>
);

const ChainOfThoughtContent = ({
  children,
  ...props
}: ComponentProps<typeof Disclosure.Content>) => (
  <Disclosure.Content data-slot="chain-of-thought-content" {...props}>
    <Disclosure.Body className="text-sm text-muted">{children}</Disclosure.Body>
  </Disclosure.Content>
);

/** What a bot thought before it answered. */
export const ChainOfThought = Object.assign(ChainOfThoughtRoot, {
  Trigger: ChainOfThoughtTrigger,
  Content: ChainOfThoughtContent,
});
