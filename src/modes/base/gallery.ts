/*
 * Fills the stairs with copies of the player's own data. A win changes the local rank at once, but
 * the ladder is redrawn only when the climb calls back.
 */
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { offeredPlaces, stepsOf } from './rules';
import type { StairsPlace } from './StairsItem';

const LOWEST = 400;

export interface GalleryStairs extends GalleryStairsSkin {}
/** Test window for developers: a ladder on which the player always wins. */
export class GalleryStairs extends BaseEuiView {
  static override IS_FULL = true;
  private rank = 120;

  protected override OnOpen(): void {
    this.redraw();
    this.stairs.scrollToSelf();
  }

  private placeOf(rank: number): StairsPlace {
    const own = GameModules.FashionModel.GetShowServerData();
    const isSelf = rank === this.rank;
    // The rank serves as a distinct id, and power falls with it: rank 120 gets 75,000.
    const other = { ...own, dbid: String(rank), power: 9_000_000 / rank };
    const canFight = offeredPlaces(this.rank).includes(rank);
    // Absent functions hide their buttons in the cell. Ranks below the player's get a sweep that
    // does nothing.
    return {
      rank,
      player: isSelf ? own : other,
      isSelf,
      ...(canFight && { fight: () => this.win(rank) }),
      ...(rank > this.rank && { sweep: () => {}, sweeps: 5 }),
    };
  }

  private win(rank: number): void {
    this.rank = rank;
    void this.stairs.climb(rank, () => this.redraw());
  }

  private redraw(): void {
    const places = stepsOf(offeredPlaces(this.rank), this.rank, LOWEST);
    this.stairs.show(
      [1, 2, 3].map((rank) => this.placeOf(rank)),
      places.map((rank) => this.placeOf(rank)),
    );
  }
}
