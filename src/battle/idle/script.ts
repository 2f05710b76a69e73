/** Something that goes on over frames. In each one it is told how many milliseconds have passed. */
export type Script = Generator<void, void, number>;

export function* wait(ms: number): Script {
  for (let left = ms; left > 0; ) left -= yield;
}

/** Until a promise is kept. */
export function* kept(promise: Promise<unknown>): Script {
  let over = false;
  void promise.then(() => {
    over = true;
  });
  while (!over) yield;
}
