/*
 * Walks a hero's road until the boss is beaten, the strength is used up or nothing is left.
 * `playRoad` keeps the set of cleared islands and offers the things on islands next to them; a
 * `Choice` picks one, and `meet` gives the strength after it.
 */
import type { Road } from '../../content/heroRoad/roads';
import { meet, RoadThing, type Thing } from '../../src/modes/heroRoad/road';

/** Chooses the next target among all reachable ones. */
export type Choice = (things: Thing[], hp: number, random: () => number) => Thing;

export const anywhere: Choice = (things, _hp, random) => things[Math.floor(random() * things.length)];
/** Defeats all weaker enemies first, and takes multipliers only when nothing else is left. */
export const looksAhead: Choice = (things, hp) => {
  const safe = things.filter((thing) => meet(hp, thing) > 0);
  // Sorts ordinary things first, `Equip` second and the boss last. Equals are ordered by the
  // strength they leave. If nothing can be survived, the first thing is taken.
  const isLast = ({ type, isBoss }: Thing) => (isBoss ? 2 : type === RoadThing.Equip ? 1 : 0);
  return safe.sort((a, b) => isLast(a) - isLast(b) || meet(hp, b) - meet(hp, a))[0] ?? things[0];
};

export function playRoad({ islands, things, hp }: Road, choose: Choice, random: () => number): boolean {
  // The journey starts on island 0, which counts as cleared.
  const cleared = new Set([0]);
  const placeOf = ({ x, y }: Thing) => islands.findIndex((island) => island.x === x && island.y === y);
  let [own, rest] = [hp, things];
  while (rest.length) {
    const open = rest.filter((thing) => {
      const island = placeOf(thing);
      // Paths work both ways: neighbours are the island this one comes `from` and those that come
      // from it.
      const next = islands.flatMap(({ from }, i) => (i === island ? [from] : from === island ? [i] : []));
      return next.some((other) => cleared.has(other));
    });
    const thing = choose(open, own, random);
    own = meet(own, thing);
    if (!own) return false;
    if (thing.isBoss) return true;
    cleared.add(placeOf(thing));
    rest = rest.filter((one) => one !== thing);
  }
  return false;
}
