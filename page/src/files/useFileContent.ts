import { useEffect, useState } from 'react';

/** What `read` makes of a file; undefined until then. `read` must stay the same function. */
export function useFileContent<Content>(
  file: Blob | undefined,
  read: (file: Blob) => Promise<Content>,
): Content | undefined {
  const [known, setKnown] = useState<{ file: Blob; content: Content }>();
  useEffect(() => {
    if (!file) return undefined;
    let isShown = true;
    void read(file).then((content) => isShown && setKnown({ file, content }));
    return () => {
      isShown = false;
    };
  }, [file, read]);
  return known?.file === file ? known?.content : undefined;
}
