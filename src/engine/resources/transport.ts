/** Downloads files and decodes images. Hosts and tests can replace these functions. */
export const transport = {
  async bytes(url: string): Promise<ArrayBuffer> {
    const answer = await fetch(url);
    if (!answer.ok) throw new Error(`${url}: ${answer.status}`);
    return answer.arrayBuffer();
  },

  /** Loads an image file and decodes it. */
  async image(url: string): Promise<TexImageSource> {
    const image = new globalThis.Image();
    image.crossOrigin = 'anonymous';
    image.src = url;
    await image.decode();
    return image;
  },

  /** Decodes an image that was loaded as bytes. */
  async imageOf(bytes: ArrayBuffer): Promise<TexImageSource> {
    return createImageBitmap(new Blob([bytes]));
  },
};
