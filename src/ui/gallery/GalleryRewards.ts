/*
 * Shows reward widgets in their different states: milestone boxes, shop packs, a two-sided reward
 * track, step rows and star rows. Only the boxes react to input: claiming raises the points field
 * and draws them again.
 */
import { GameModules } from '../../core/modules/GameModules';
import { BaseView } from '../../core/view/BaseView';
import { rewardState } from '../progress/MilestoneBar';
import type { TrackStep } from '../progress/TrackRow';
import type { PackRow } from '../shop/packs';

const FIRST = 990001;
/**
 * Ids wrap after ten and counts grow by ten: things(8, 3) gives FIRST + 8, FIRST + 9 and FIRST
 * with counts 10, 20 and 30.
 */
const things = (from: number, count: number) =>
  Array.from({ length: count }, (_, i) => ({ id: FIRST + ((from + i) % 10), count: 10 * (i + 1) }));
/**
 * Fields in more replace the defaults. The name falls back to 0 when the config or its row is
 * absent.
 */
const pack = (shopId: number, more: Partial<PackRow> = {}): PackRow => ({
  id: 0,
  shopId,
  limit: 3,
  limitType: 1,
  name: GameModules.Config.AssetsConfig?.[FIRST + 9]?.name ?? 0,
  rewards: things(shopId % 7, 4),
  payId: 0,
  buyRecord: 1,
  ...more,
});

export interface GalleryRewards extends GalleryRewardsSkin {}
export class GalleryRewards extends BaseView {
  static override NAME = '奖励';
  private points = 760;

  protected override OnOpen(): void {
    this.showBoxes();
    this.packList.updateData([
      pack(FIRST, { showMultiple: 680 }),
      pack(11000001, { payId: 11000001, limitType: 0 }),
      pack(FIRST + 1, { buyRecord: 3 }),
    ]);
    this.trackList.updateData(
      Array.from({ length: 4 }, (_, i): TrackStep => {
        // The first step passes true for both conditions, the second only for the first, and the
        // last two for neither.
        const state = rewardState(i < 2, i < 1);
        const paid = { rewards: things(i + 3, 2), state: rewardState(false, false), isLocked: true };
        return {
          label: `${100 * (i + 1)}`,
          isReached: i < 2,
          sides: [{ rewards: things(i, 1), state }, paid],
          tap: () => {},
        };
      }),
    );
    this.stepList.updateData([
      { id: 1, val: 1200, val2: 1350, canClick: true },
      { id: 2, val: 300, val2: -1 },
      { id: 3, val: 40 },
    ]);
    this.stars.star = 3;
    this.moreStars.star = 7;
    this.mostStars.star = 40;
  }

  private showBoxes(): void {
    const milestones = [600, 700, 800, 1200].map((score, i) => ({
      score,
      rewards: things(i, 1 + (i % 2)),
      state: rewardState(this.points >= score, score === 600),
    }));
    // Points start at 760, so one claim gives 910 and passes 800; the third gives 1210 and passes
    // 1200. The field keeps its value when the page opens again.
    const claim = (): void => {
      this.points += 150;
      this.showBoxes();
    };
    this.boxes.show(this.points, milestones, { from: 500, isEven: true, claim });
  }
}
