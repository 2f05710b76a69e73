/** Downloads files and decodes images. Hosts and tests can replace these functions. */
export const transport = {
  async bytes(url: string): Promise<ArrayBuffer> {
    const answer = await fetch(url);
    if (!answer.ok) throw new Error(`${url}: ${answer.status}`);
    return answer.arrayBuffer();
  },

  image: async (url: string): Promise<TexImageSource> => transport.imageOf(await transport.bytes(url)),

  /** Decodes an image. Unlike an image element, a bitmap is not decoded a second time when it is copied to the graphics memory. */
  async imageOf(bytes: ArrayBuffer): Promise<TexImageSource> {
    return createImageBitmap(new Blob([bytes]));
  },
};
