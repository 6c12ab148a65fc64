import { Checkbox as Base, Description } from '@heroui/react';
import type { ComponentProps, ReactNode } from 'react';
import { joinClasses } from './classNames';

interface CheckboxProps extends Omit<ComponentProps<typeof Base>, 'children' | 'className'> {
  /** What it is for. Without it, an `aria-label` has to say that. */
  children?: ReactNode;
  /** What follows from it, in a smaller line below. */
  description?: string;
  /** Of the line. */
  className?: string;
}

export const Checkbox = ({ children, description, className, ...props }: CheckboxProps) => (
  <Base {...props}>
    <Base.Content className={joinClasses('wrap-anywhere', className)}>
      <Base.Control>
        <Base.Indicator />
      </Base.Control>
      {children}
    </Base.Content>
    {description && <Description>{description}</Description>}
  </Base>
);
