import { useState, type ReactNode } from 'react';

interface PhotoProps {
  url: string | undefined;
  /** Stands for it until it has come, and for good if it can't be shown. */
  children: ReactNode;
}

/** Drawn anew, they are there at once, with nothing in their place meanwhile. */
const shown = new Set<string | undefined>();

export function Photo({ url, children }: PhotoProps) {
  const [loaded, setLoaded] = useState(() => (shown.has(url) ? url : undefined));
  const isThere = url !== undefined && url === loaded;
  return (
    <>
      {url && (
        <img
          src={url}
          alt=""
          hidden={!isThere}
          referrerPolicy="no-referrer"
          draggable={false}
          className="size-full rounded-full object-cover"
          onLoad={() => {
            shown.add(url);
            setLoaded(url);
          }}
          onError={() => setLoaded(undefined)}
        />
      )}
      {!isThere && children}
    </>
  );
}
