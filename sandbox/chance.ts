/** Random numbers from 0 to 1 that depend only on the seed. */
export function chanceFrom(seed: number): () => number {
  let mixer = seed | 0;
  return () => {
    mixer = (mixer + 0x6d2b79f5) | 0;
    let mixed = Math.imul(mixer ^ (mixer >>> 15), 1 | mixer);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/**
 * Rounds up or down by chance, so that the average of many results is exact. For small amounts with a bonus in percent: always rounding
 * down would lose the bonus, always rounding up would multiply it.
 */
export function roundByChance(random: () => number, value: number): number {
  // Products such as 5 * 1.2 may be slightly below the whole number that they stand for.
  const whole = Math.floor(value + 1e-9);
  return whole + Number(random() < value - whole);
}

/** Their square roots have unrelated fractions. */
const PRIMES = [2, 3, 5, 7, 11, 13, 17, 19, 23, 29, 31, 37, 41, 43, 47, 53, 59, 61, 67, 71, 73, 79, 83, 89];

/**
 * Numbers from 0 to 1 for one draw of a long series. All draws together cover the range evenly, so their results show the true chances
 * after a tenth of the draws that random numbers need.
 */
export function evenChance(draw: number): () => number {
  let call = 0;
  return () => (draw * Math.sqrt(PRIMES[call++ % PRIMES.length])) % 1;
}
