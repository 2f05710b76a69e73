/** How bytes and pictures come in. A host or a test puts its own functions here. */
export const transport = {
  async bytes(url: string): Promise<ArrayBuffer> {
    const answer = await fetch(url);
    if (!answer.ok) throw new Error(`${url}: ${answer.status}`);
    return answer.arrayBuffer();
  },

  /** Decodes a picture file into something that can be drawn. */
  async image(url: string): Promise<TexImageSource> {
    const image = new globalThis.Image();
    image.crossOrigin = 'anonymous';
    image.src = url;
    await image.decode();
    return image;
  },

  /** Decodes a picture that has come as bytes. */
  async imageOf(bytes: ArrayBuffer): Promise<TexImageSource> {
    return createImageBitmap(new Blob([bytes]));
  },
};
