import type { AvatarShape } from '@tovrane/shared/models';
import { ClayMascot } from './ClayMascot';
import { variantOfShape } from './mascotTraits';

interface ShapeMascotProps {
  name: string;
  color: string;
  /** Without one, the shape follows from the name. */
  shape?: AvatarShape | null;
  activity?: string;
  detail?: boolean;
}

/** A mascot that fills its box, for where there is no bot yet. */
export function ShapeMascot({ shape, ...mascot }: ShapeMascotProps) {
  return (
    <ClayMascot
      {...mascot}
      variant={variantOfShape(shape, mascot.name)}
      className="size-full overflow-visible"
    />
  );
}
