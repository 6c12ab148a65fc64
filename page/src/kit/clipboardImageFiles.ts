interface Paste {
  clipboardData: Pick<DataTransfer, 'items' | 'files'> | null;
}

/** The images of a paste. A screenshot comes without a name, so it gets one. */
export function clipboardImageFiles({ clipboardData }: Paste): File[] {
  const items = Array.from(clipboardData?.items ?? [])
    .filter(({ kind, type }) => kind === 'file' && type.startsWith('image/'))
    .flatMap((item) => item.getAsFile() ?? []);
  const images =
    items.length > 0
      ? items
      : Array.from(clipboardData?.files ?? []).filter(({ type }) => type.startsWith('image/'));
  return images.map((image, index) => (image.name ? image : named(image, index + 1)));
}

function named(image: File, position: number): File {
  const extension = image.type.split('/')[1]?.split('+')[0] || 'png';
  return new File([image], `pasted-image-${position}.${extension}`, {
    type: image.type,
    lastModified: image.lastModified || Date.now(),
  });
}
