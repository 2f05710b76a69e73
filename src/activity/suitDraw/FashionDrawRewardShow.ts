/*
 * Lists the ranks of a pool with their weights and possible rewards. The pool row arrives as the
 * opening argument, `ranksOf` splits it into ranks, and each rank row shows its rewards as icons.
 * Ownership is looked up when an icon receives its data.
 */
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { PoolRow as RankRow } from '../base/PoolsView';
import { ActivityFashionDrawData } from './ActivityFashionDrawData';
import type { PoolItem, PoolRow } from './rows';
import { ranksOf } from './rules';

const TITLE = 30034019; // 奖池一览
const [OWNED, PLAIN] = [0x6a6a6a, 0xffffff];

export interface FashionDrawItemIcon extends FashionDrawItemIconSkin {}
/** A possible reward. Marks owned ones and those limited to this event. */
export class FashionDrawItemIcon extends ItemRenderer<PoolItem> {
  protected override dataChanged(): void {
    const { id, count, limit } = this.data;
    const isOwned = ActivityFashionDrawData.checkIsOwn(id);
    this.itemIcon.data = { id, count };
    // Set in both cases, since a renderer that is reused for another reward would otherwise keep
    // the grey tint.
    this.itemIcon.tint = isOwned ? OWNED : PLAIN;
    this.ownedImg.visible = isOwned;
    this.limitImg.visible = limit === 1;
  }
}

/** A rank with its possible rewards. */
export class FashionDrawRewardShowItem extends RankRow {
  protected override childrenCreated(): void {
    // The inherited step comes first, so that `rewardList` is there when its renderer is set.
    super.childrenCreated();
    this.rewardList.itemRenderer = FashionDrawItemIcon;
  }
}

export interface FashionDrawRewardShow extends PoolsViewSkin {}
/** Possible rewards of a pool with the probabilities. */
export class FashionDrawRewardShow extends BaseEuiView {
  constructor() {
    super();
    this.skinName = 'PoolsViewSkin';
  }

  protected override OnOpen(pool: PoolRow): void {
    this.commonWin.Title = text(TITLE);
    this.list.itemRenderer = FashionDrawRewardShowItem;
    // `rank` is also the index into the names of the pool. Only rank 1 carries the note that owned
    // rewards turn into material.
    this.list.updateData(
      ranksOf(pool).map(({ rank, weight, rewards }) => ({
        name: pool.name[rank],
        weight,
        rewards,
        note: rank === 1 ? say('已经拥有的会化作升星材料') : undefined,
      })),
    );
  }
}
