interface Paste {
  clipboardData: Pick<DataTransfer, 'items' | 'files' | 'getData'> | null;
}

/**
 * The images of a paste. Letters, slides and cells come with a picture of themselves: where there are
 * words, there is none. A screenshot comes without a name, so it gets one.
 */
export function clipboardImageFiles({ clipboardData }: Paste): File[] {
  if (hasWords(clipboardData?.getData('text/html'))) return [];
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

/** A picture from a web page comes with a page, too, that holds only the picture. */
const hasWords = (page: string | undefined): boolean =>
  Boolean(page && new DOMParser().parseFromString(page, 'text/html').body.textContent.trim());
