import { SeededRandom } from '../../../core/random/SeededRandom';
import { FULL } from './values';

/** Random generator of a fight. The same seed gives the same fight everywhere. */
export class TeamFightBattleRandom extends SeededRandom {
  /** Returns a whole number from `low` up to, but not including, `high`. */
  override nextVal(low = 0, high = 1): number {
    return Math.min(super.nextVal(low, high), high - 1);
  }

  /** Returns true with the given probability. Uses no random number if it is 0. */
  hits(chance: number): boolean {
    return chance > 0 && this.nextVal(0, FULL + 1) < chance;
  }

  randomArr<T>(list: readonly T[]): T {
    return list[this.nextVal(0, list.length)];
  }

  /** Picks `count` elements. With `isDistinct`, none is picked twice. */
  getValFromArr<T>(list: readonly T[], count = 1, isDistinct = true): T[] {
    if (!list.length || (isDistinct && list.length <= count)) return [...list];
    const rest = [...list];
    return Array.from({ length: count }, () => {
      const at = this.nextVal(0, rest.length);
      return isDistinct ? rest.splice(at, 1)[0] : rest[at];
    });
  }
}
