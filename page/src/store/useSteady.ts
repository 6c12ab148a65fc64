import { dequal } from 'dequal';
import { useState } from 'react';

/** The same object for as long as nothing in it has changed: what shows it needn't be drawn again. */
export function useSteady<Value>(value: Value): Value {
  const [steady, setSteady] = useState(value);
  if (steady === value || dequal(steady, value)) return steady;
  setSteady(value);
  return value;
}
