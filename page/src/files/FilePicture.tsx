import { useState } from 'react';
import { useFileSource } from './useFileSource';

interface FilePictureProps {
  file: Blob;
  name: string;
  /** A length of CSS. */
  maxHeight?: string;
  className?: string;
  /** The page can't draw pictures of this type, like those of some phones. */
  onBroken?(): void;
}

export function FilePicture({ file, name, maxHeight, className, onBroken }: FilePictureProps) {
  // A drawing may have proportions, but no size: where its box fits the picture, both are nothing.
  const [ratio, setRatio] = useState<number>();
  return (
    <img
      ref={useFileSource(file)}
      alt={name}
      onLoad={({ currentTarget: picture }) => {
        if (picture.offsetWidth === 0) setRatio(picture.naturalWidth / picture.naturalHeight);
      }}
      onError={onBroken}
      style={{ maxHeight, width: ratio && `calc(${ratio} * ${maxHeight})` }}
      className={className}
    />
  );
}
