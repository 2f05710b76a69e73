/*
 * Shows the rewards for a rank or a range of ranks, with the rank as a badge, a medal or text.
 * Exactly one of these three is visible at a time.
 */
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Image } from '../../engine';
import { badgeOf, medalOf } from '../popups/cells/RankItem';
import type { Stack } from '../rows';

export interface RankRewardRow {
  /** The rank, or the first one of a range. */
  from: number;
  to?: number;
  text?: string;
  rewardList: Stack[];
  /** 1 shows medals instead of numbers. */
  rankType?: number;
}

export interface RankRewardItem extends RankRewardItemSkin {}

/** Rewards for a rank. */
export class RankRewardItem extends ItemRenderer<RankRewardRow> {
  protected override dataChanged(): void {
    const { from, rankType, rewardList } = this.data;
    this.rewardList.updateData(rewardList);
    this.rankGroup.visible = from > 0;
    if (from <= 0) return;
    if (rankType === 1) this.updateRankImg2();
    else this.updateRankImg1();
  }

  updateRankImg1(): void {
    const { from, to, text } = this.data;
    this.rankLabel.text = text || (to ? `${from}~${to}` : String(from));
    // Only a single rank from 1 to 3 gets a badge. A range such as 1~3 stays text, and the picture
    // is then ignored.
    this.showOnly(from < 4 && !to ? this.numImg : undefined, badgeOf(from));
  }

  updateRankImg2(): void {
    const { from, to } = this.data;
    // Ranks 1 and 2 have their own medals. Later ranges go by their last rank, so 3~10 uses the
    // medal of 10.
    this.showOnly(this.rankImg, medalOf(from <= 2 ? from : to || from));
  }

  private showOnly(image: Image | undefined, picture: string): void {
    this.numImg.visible = image === this.numImg;
    this.rankImg.visible = image === this.rankImg;
    this.rankLabel.visible = !image;
    if (image) image.source = picture;
  }
}
