import { Check } from 'lucide-react';
import {
  Children,
  createContext,
  isValidElement,
  useContext,
  type ComponentProps,
  type ReactNode,
} from 'react';
import { Button } from 'react-aria-components/Button';
import { joinClasses } from './classNames';

type Status = 'complete' | 'active' | 'inactive';

interface StepPlace {
  index: number;
  status: Status;
  isLast: boolean;
  onStepChange?(index: number): void;
}

const StepContext = createContext<StepPlace>({ index: 0, status: 'inactive', isLast: false });

/** The children of one kind, and the others. */
function split(children: ReactNode, kind: unknown): [ReactNode[], ReactNode[]] {
  const all = Children.toArray(children);
  const isOfKind = (child: ReactNode) => isValidElement(child) && child.type === kind;
  return [all.filter(isOfKind), all.filter((child) => !isOfKind(child))];
}

interface StepperProps extends ComponentProps<'ol'> {
  /** From 0. */
  currentStep: number;
  /** With it, the steps can be pressed. */
  onStepChange?(index: number): void;
}

function StepperRoot({ currentStep, onStepChange, className, children, ...props }: StepperProps) {
  const [steps] = split(children, StepperStep);
  return (
    <ol
      data-slot="stepper"
      {...props}
      className={joinClasses('flex w-full items-start', className)}
    >
      {steps.map((step, index) => (
        <StepContext
          // A step is its place in the row.
          key={index}
          value={{
            index,
            status: statusOf(index, currentStep),
            isLast: index === steps.length - 1,
            onStepChange,
          }}
        >
          {step}
        </StepContext>
      ))}
    </ol>
  );
}

function statusOf(index: number, currentStep: number): Status {
  if (index === currentStep) return 'active';
  return index < currentStep ? 'complete' : 'inactive';
}

const HEADER = 'flex min-w-0 flex-col items-center gap-1.5';

function StepperStep({ className, children, ...props }: ComponentProps<'li'>) {
  const { index, status, isLast, onStepChange } = useContext(StepContext);
  const [separators, header] = split(children, StepperSeparator);
  const isCurrent = status === 'active' ? 'step' : undefined;
  return (
    <li
      data-slot="stepper-step"
      data-status={status}
      {...props}
      className={joinClasses('flex min-w-0 items-start', !isLast && 'flex-1', className)}
    >
      {onStepChange ? (
        <Button
          data-slot="stepper-step-button"
          aria-current={isCurrent}
          onPress={() => onStepChange(index)}
          className={`${HEADER} cursor-(--cursor-interactive) rounded-lg outline-offset-4 outline-focus transition-opacity data-focus-visible:outline-2 data-hovered:opacity-80`}
        >
          {header}
        </Button>
      ) : (
        <div data-slot="stepper-step-header" aria-current={isCurrent} className={HEADER}>
          {header}
        </div>
      )}
      {separators}
    </li>
  );
}

const INDICATORS: Record<Status, string> = {
  complete: 'border-accent bg-accent text-accent-foreground',
  active: 'border-foreground text-foreground',
  inactive: 'border-border text-muted/70',
};

function StepperIndicator({ className, children, ...props }: ComponentProps<'span'>) {
  const { index, status } = useContext(StepContext);
  return (
    <span
      data-slot="stepper-indicator"
      data-status={status}
      {...props}
      className={joinClasses(
        'flex size-6 shrink-0 items-center justify-center rounded-full border text-xs font-medium tabular-nums transition-colors',
        INDICATORS[status],
        className,
      )}
    >
      {children ?? (status === 'complete' ? <Check aria-hidden size={14} /> : index + 1)}
    </span>
  );
}

const TITLES: Record<Status, string> = {
  complete: 'text-foreground',
  active: 'font-medium text-foreground',
  inactive: 'text-muted',
};

function StepperTitle({ className, ...props }: ComponentProps<'span'>) {
  const { status } = useContext(StepContext);
  return (
    <span
      data-slot="stepper-title"
      {...props}
      className={joinClasses(
        'max-w-20 text-center text-xs text-balance wrap-break-word',
        TITLES[status],
        className,
      )}
    />
  );
}

function StepperSeparator({ className, ...props }: ComponentProps<'span'>) {
  const { status, isLast } = useContext(StepContext);
  if (isLast) return null;
  const isComplete = status === 'complete';
  return (
    <span
      aria-hidden
      data-slot="stepper-separator"
      data-complete={isComplete || undefined}
      {...props}
      className={joinClasses(
        'mx-2 mt-3 h-px min-w-4 flex-1 transition-colors',
        isComplete ? 'bg-accent' : 'bg-border',
        className,
      )}
    />
  );
}

/** How far along something is that goes in steps. */
export const Stepper = Object.assign(StepperRoot, {
  Step: StepperStep,
  Indicator: StepperIndicator,
  Title: StepperTitle,
  Separator: StepperSeparator,
});
