import { Switch as Base } from '@heroui/react';
import type { ComponentProps, ReactNode } from 'react';
import { joinClasses } from './classNames';

interface SwitchProps extends Omit<ComponentProps<typeof Base>, 'children' | 'className'> {
  /** What it is for. Without it, an `aria-label` has to say that. */
  children?: ReactNode;
  /** The text begins the line, and the switch ends it. */
  isAtEnd?: boolean;
  /** Of the line. */
  className?: string;
}

export const Switch = ({ children, isAtEnd = false, className, ...props }: SwitchProps) => (
  <Base {...props} className={joinClasses(isAtEnd && 'w-full')}>
    <Base.Content className={joinClasses(isAtEnd && 'w-full justify-between', className)}>
      {isAtEnd && children}
      <Base.Control>
        <Base.Thumb />
      </Base.Control>
      {!isAtEnd && children}
    </Base.Content>
  </Base>
);
