/** Time in ms until the answer to a request must begin. The rest of the file may take longer. */
export const ANSWER_TIMEOUT_MS = 20_000;
/** Addresses without an answer. A browser lets further requests wait for the first one, unless they must not use its cache. */
const unanswered = new Set<string>();

/** `fetch` with a time limit. Its error is a `TypeError`, as if the connection had been lost. */
async function answerTo(url: string): Promise<Response> {
  const control = new AbortController();
  const timer = setTimeout(() => {
    unanswered.add(url);
    control.abort();
  }, ANSWER_TIMEOUT_MS);
  try {
    const answer = await fetch(url, { signal: control.signal, cache: unanswered.has(url) ? 'reload' : 'default' });
    unanswered.delete(url);
    return answer;
  } catch (error) {
    throw control.signal.aborted ? new TypeError(`${url}: no answer`) : error;
  } finally {
    clearTimeout(timer);
  }
}

/** Downloads files and decodes images. Hosts and tests can replace these functions. */
export const transport = {
  async bytes(url: string): Promise<ArrayBuffer> {
    const answer = await answerTo(url);
    if (!answer.ok) throw new Error(`${url}: ${answer.status}`);
    return answer.arrayBuffer();
  },

  image: async (url: string): Promise<TexImageSource> => transport.imageOf(await transport.bytes(url)),

  /** Decodes an image. Unlike an image element, a bitmap is not decoded a second time when it is copied to the graphics memory. */
  async imageOf(bytes: ArrayBuffer): Promise<TexImageSource> {
    return createImageBitmap(new Blob([bytes]));
  },
};
