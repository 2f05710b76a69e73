export interface KnifeRings {
  /** Number of knives and additional radius by ring. The last entry counts for all further rings. */
  knifeLevelCount: number[];
  knifeLevelRadius: number[];
}
export interface Slot {
  /** In degrees. */
  rotate: number;
  radius: number;
}

const entry = (list: readonly number[], ring: number): number => list[Math.min(ring, list.length - 1)];

/** Places knives in rings around their owner. Every second ring is turned by half a step. */
export function ringSlots({ knifeLevelCount, knifeLevelRadius }: KnifeRings, count: number): Slot[] {
  const slots: Slot[] = [];
  let radius = 0;
  for (let ring = 0; slots.length < count; ring++) {
    radius += entry(knifeLevelRadius, ring);
    const inRing = Math.min(entry(knifeLevelCount, ring), count - slots.length);
    const step = 360 / inRing;
    for (let i = 0; i < inRing; i++) slots.push({ rotate: (ring % 2) * (step / 2) + i * step, radius });
  }
  return slots;
}
