import { SeededRandom } from '../../../core/random/SeededRandom';
import { FULL } from './values';

/** Random generator of a fight. The same seed gives the same fight everywhere. */
export class TeamFightBattleRandom extends SeededRandom {
  /** A whole number from `low` on, below `high`. */
  override nextVal(low = 0, high = 1): number {
    return Math.min(super.nextVal(low, high), high - 1);
  }

  /** Whether something of that chance happens. What cannot happen draws nothing. */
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
