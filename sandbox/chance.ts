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
