/** So long it waits before each further try, in ms. */
const PAUSES = [500, 1000, 2000, 4000];

/** `fetch` fails with a TypeError when no answer came at all. A server that answers has the last word. */
const lineLost = (error: unknown): boolean => error instanceof Error && error.cause instanceof TypeError;

/** A phone loses its line for a moment, and without its lists, tables and skins no game begins: such a load is tried again. */
export async function retryOnNetworkError<T>(load: () => Promise<T>): Promise<T> {
  for (const pause of PAUSES) {
    try {
      return await load();
    } catch (error) {
      if (!lineLost(error)) throw error;
    }
    await new Promise((done) => setTimeout(done, pause));
  }
  return load();
}
