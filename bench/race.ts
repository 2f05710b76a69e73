import type { Frame } from 'playwright-core';

const median = (numbers: number[]): number => numbers.sort((a, b) => a - b)[numbers.length >> 1];

export interface Result {
  /** Median time of a frame over all rounds. */
  milliseconds: number;
  /** Ratio to the time of the first scene. */
  times: number;
}

/**
 * Runs scenes in turn, so that other load on the machine affects all equally. `play` returns the time of a frame in
 * ms.
 */
export async function race(
  scenes: readonly Frame[],
  rounds: number,
  play: (round: number) => string,
): Promise<Result[]> {
  const all: number[][] = scenes.map(() => []);
  for (let round = -2; round < rounds; round++)
    for (const [i, scene] of scenes.entries()) {
      const time = (await scene.evaluate(play(round + 2))) as number;
      if (round >= 0) all[i].push(time);
    }
  const ratios = all.map((own) => median(own.map((time, round) => time / all[0][round])));
  return all.map((own, i) => ({ milliseconds: median(own), times: ratios[i] }));
}
