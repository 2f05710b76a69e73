/** A sequence that runs over several frames. Each `yield` returns the ms since the last frame. */
export type Script = Generator<void, void, number>;

export function* wait(ms: number): Script {
  for (let left = ms; left > 0; ) left -= yield;
}

/** Waits for a promise. */
export function* kept(promise: Promise<unknown>): Script {
  let over = false;
  void promise.then(() => {
    over = true;
  });
  while (!over) yield;
}
