/** The Enter that ends a word of an input method comes as such a key too, at times only as 229. */
export const isComposingKey = ({
  nativeEvent,
}: {
  nativeEvent: { isComposing: boolean; keyCode: number };
}): boolean => nativeEvent.isComposing || nativeEvent.keyCode === 229;
