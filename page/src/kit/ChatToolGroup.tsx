import { Disclosure } from '@heroui/react';
import type { ComponentProps, ReactNode } from 'react';
import { withClasses } from './classNames';
import { LiveDisclosure, LiveDisclosureLabel } from './LiveDisclosure';

interface ChatToolGroupProps extends ComponentProps<typeof Disclosure> {
  isActive?: boolean;
}

const ChatToolGroupRoot = ({ isActive = false, ...props }: ChatToolGroupProps) => (
  <LiveDisclosure
    data-slot="chat-tool-group"
    data-active={isActive || undefined}
    {...props}
    isLive={isActive}
  />
);

interface TriggerProps extends Omit<ComponentProps<typeof Disclosure.Trigger>, 'children'> {
  children: ReactNode;
}

const TRIGGER =
  'inline-flex items-center gap-1.5 rounded-md py-1 text-sm text-muted transition-colors data-hovered:text-foreground';

const ChatToolGroupTrigger = ({ className, children, ...props }: TriggerProps) => (
  <Disclosure.Heading>
    <Disclosure.Trigger
      data-slot="chat-tool-group-trigger"
      {...props}
      className={withClasses(className, TRIGGER)}
    >
      <LiveDisclosureLabel>{children}</LiveDisclosureLabel>
    </Disclosure.Trigger>
  </Disclosure.Heading>
);

const ChatToolGroupContent = ({
  children,
  ...props
}: ComponentProps<typeof Disclosure.Content>) => (
  <Disclosure.Content data-slot="chat-tool-group-content" {...props}>
    <div className="ms-1 mt-1 flex flex-col gap-1 border-s-2 border-separator ps-3">{children}</div>
  </Disclosure.Content>
);

/** What a bot did in one go, under one line. */
export const ChatToolGroup = Object.assign(ChatToolGroupRoot, {
  Trigger: ChatToolGroupTrigger,
  Content: ChatToolGroupContent,
});
