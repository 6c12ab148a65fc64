import { useCallback, useState } from 'react';

/** How a control behaves while an answer is awaited. */
export interface ControlState {
  /** It was pressed: it says so and keeps the focus, which a disabled one would lose. */
  isPending: boolean;
  isDisabled: boolean;
}

/** One action at a time among controls that change the same thing. A control is known by any name. */
export function usePressed() {
  const [pressed, setPressed] = useState<string | null>(null);

  const press = useCallback(async <Answer>(control: string, action: () => Promise<Answer>) => {
    setPressed(control);
    try {
      return await action();
    } finally {
      setPressed(null);
    }
  }, []);

  /**
   * `canPress` is what else it takes. A switch or a field has no pending look: there `isPending`
   * is its `isReadOnly`.
   */
  const stateOf = (control: string, canPress = true): ControlState => ({
    isPending: pressed === control,
    isDisabled: pressed === null ? !canPress : pressed !== control,
  });

  return {
    isBusy: pressed !== null,
    press,
    stateOf,
    /** All that a button needs which does one thing. */
    buttonOf: (control: string, action: () => Promise<unknown>, canPress?: boolean) => ({
      ...stateOf(control, canPress),
      onPress: () => void press(control, action),
    }),
  };
}

export type Pressed = ReturnType<typeof usePressed>;
