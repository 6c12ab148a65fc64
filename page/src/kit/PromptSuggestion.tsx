import { Button } from '@heroui/react';
import { ChevronRight } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { withClasses } from './classNames';
import { part } from './part';

interface ItemProps extends Omit<ComponentProps<typeof Button>, 'children'> {
  showEndIcon?: boolean;
  children: ReactNode;
}

const PromptSuggestionItem = ({ showEndIcon = true, className, children, ...props }: ItemProps) => (
  <Button
    data-slot="prompt-suggestion-item"
    variant="secondary"
    {...props}
    className={withClasses(
      className,
      'h-auto min-h-9 max-w-full justify-start rounded-full py-1.5 text-start whitespace-normal',
    )}
  >
    {children}
    {showEndIcon && (
      <ChevronRight aria-hidden className="size-3.5 shrink-0 text-muted rtl:-scale-x-100" />
    )}
  </Button>
);

/** Things to say, one press away. */
export const PromptSuggestion = Object.assign(
  part('div', 'prompt-suggestion', 'flex flex-col gap-2'),
  {
    Items: part('div', 'prompt-suggestion-items', 'flex flex-wrap gap-2'),
    Item: PromptSuggestionItem,
  },
);
