import { text } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import type { RankRewardRow } from '../../ui/people/RankRewardItem';

export interface PlaceRewards {
  /** The player's rank; 0 for none. */
  rank: number;
  rows: readonly RankRewardRow[];
}

const OWN_RANK = 30020031; // 排名
/** Tab title, and text about the time of the payment. */
export const DAILY = [30031408, 30031405] as const; // 每日奖励 / 每日零点按排名发放，奖励由邮件送达
export const WEEKLY = [30031407, 30031416] as const; // 每周奖励 / 每周一零点按排名发放，奖励由邮件送达

export interface PlaceRewardPage extends PlaceRewardPageSkin {}
/** Rewards for ranks on a ladder, and the player's rank. Both are passed to `open` or supplied by a derived class. */
export class PlaceRewardPage extends BaseView {
  protected readonly paid: number = DAILY[1];

  protected override OnOpen(given?: PlaceRewards): void {
    const { rank, rows } = given ?? this.rewards();
    this.rankLab.text = rank > 0 ? `${text(OWN_RANK)}：${rank}` : '';
    this.paidLab.text = text(this.paid);
    this.list.updateData([...rows]);
  }

  protected rewards(): PlaceRewards {
    return { rank: 0, rows: [] };
  }
}

/** The page for days or for weeks: `placeRewardPage(DAILY, () => ({ rank, rows: rewardRows(table) }))`. */
export const placeRewardPage = ([name, paid]: readonly [name: number, paid: number], rewards?: () => PlaceRewards) =>
  class extends PlaceRewardPage {
    static override NAME = name;
    protected override readonly paid = paid;

    protected override rewards(): PlaceRewards {
      return rewards?.() ?? super.rewards();
    }
  };
