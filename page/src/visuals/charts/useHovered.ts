import { useState } from 'react';

/** Which category or slice of a chart the person looks at, by pointer or by key. */
export function useHovered() {
  const [hovered, setHovered] = useState<number | null>(null);
  return {
    hovered,
    look: setHovered,
    leave: () => setHovered(null),
    /** For the part of the picture that stands for `index`. */
    watch: (index: number, name: string) =>
      ({
        role: 'img',
        'aria-label': name,
        tabIndex: 0,
        onPointerEnter: () => setHovered(index),
        onFocus: () => setHovered(index),
        onBlur: () => setHovered((current) => (current === index ? null : current)),
      }) as const,
  };
}
