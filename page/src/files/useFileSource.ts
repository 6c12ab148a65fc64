import { useCallback, type RefCallback } from 'react';

/** The `ref` of a picture or a film that shows a file. The page lets go of the file with it. */
export const useFileSource = (
  file: Blob | undefined,
): RefCallback<HTMLImageElement | HTMLVideoElement> =>
  useCallback(
    (element) => {
      if (!element || !file) return undefined;
      const address = URL.createObjectURL(file);
      element.src = address;
      return () => URL.revokeObjectURL(address);
    },
    [file],
  );
