/** Delays in ms before each retry: half a minute in all, for a lift or a tunnel. */
const PAUSES = [500, 1000, 2000, ...Array(7).fill(4000)];

/** `fetch` and `import` throw a TypeError if there was no answer at all. Errors sent by the server are not retried. */
export const isNetworkError = (error: unknown): boolean =>
  error instanceof TypeError || (error instanceof Error && error.cause instanceof TypeError);

/** Repeats a failed download. Phones lose their connection for short times, and without its tables and skins the game cannot start. */
export async function retryOnNetworkError<T>(load: () => Promise<T>): Promise<T> {
  for (const pause of PAUSES) {
    try {
      return await load();
    } catch (error) {
      if (!isNetworkError(error)) throw error;
    }
    await new Promise((done) => setTimeout(done, pause));
  }
  return load();
}
