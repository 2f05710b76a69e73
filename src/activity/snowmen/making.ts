/*
 * Turns prepared entries into pictures, labels and marks; the lists that supply them decide what
 * is locked, selected or found. In the tabs for snowmen and in the part cells, a missing row marks
 * a special entry, which changes the picture and hides what depends on the row.
 */
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { rewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { ActivitySnowmanMakeData } from './ActivitySnowmanMakeData';
import { likesWait } from './dots';
import type { PartRow, SnowmanRow } from './rows';

// Cells of the workshop, and its hint window.

export interface SizedImage extends SizedImageSkin {}
/** Picture cell with a given size. */
export class SizedImage extends ItemRenderer<{ source: string; width: number; height: number }> {
  protected override dataChanged(): void {
    // Copies the fields by name, so the data keys must be properties of the image; an additional
    // key would be written to it as well.
    Object.assign(this.image, this.data);
  }
}

export interface SnowmanMakingTypeTab extends SnowmanMakingTypeTabSkin {}
/** A snowman in the list. Without a row, it is the player's own design. */
export class SnowmanMakingTypeTab extends ItemRenderer<{
  cfg?: SnowmanRow;
  star: number;
  isLock: boolean;
  isSelect: boolean;
}> {
  protected override dataChanged(): void {
    const { cfg, star, isLock, isSelect } = this.data;
    this.tabImg.source = `sxhd_zz_tab_${isSelect ? 'xz' : 'wxz'}_${cfg ? '1' : 'diy'}`;
    // The number is the position in the list, not the row's id. If the own design stands at index
    // 0, the first snowman is 1.
    this.titleLab.text = cfg ? String(this.itemIndex) : '';
    const stars = cfg ? ActivitySnowmanMakeData.getStarDataList(star, cfg.condition.length) : [];
    // Many stars are smaller, so that they fit below the picture.
    const size = Math.min(28, this.width / stars.length);
    // A tab 100 wide gives 5 stars a size of 20, while 2 stars stop at 28 instead of 50. With no
    // stars the division gives Infinity, the size is 28 and the list is empty.
    this.starList.updateData(stars.map(({ source }) => ({ source, width: size, height: size })));
    this.lockGr.visible = isLock;
    // Likes concern the gallery rather than a recipe, so the reminder appears only on the tab
    // without a row.
    this.redImg.visible = !cfg && likesWait();
  }
}

export interface SnowmanMakingPartTab extends SnowmanMakingPartTabSkin {}
export class SnowmanMakingPartTab extends ItemRenderer<{ name: string; isFound: boolean }> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
    this.foundImg.visible = this.data.isFound;
  }
}

export interface SnowmanMakingPartItem extends SnowmanMakingPartItemSkin {}
/** A part in the list. Without a row, it removes the selected part. */
export class SnowmanMakingPartItem extends ItemRenderer<{
  cfg?: PartRow;
  isLock?: boolean;
  isSelect?: boolean;
  isFin?: boolean;
}> {
  protected override dataChanged(): void {
    // Missing flags become false, so a reused cell loses the lock, selection and mark of its
    // previous entry.
    const { cfg, isLock = false, isSelect = false, isFin = false } = this.data;
    this.itemIcon.visible = !!cfg;
    this.emptyImg.visible = this.emptyLab.visible = !cfg;
    // Without a row the icon keeps its old data, which is harmless because it was hidden above.
    if (cfg) this.itemIcon.data = { id: cfg.itemId };
    this.itemIcon.alpha = isLock ? 0.6 : 1;
    this.lockImg.visible = isLock;
    this.selectImg.visible = isSelect;
    this.finImg.visible = isFin;
  }
}

export interface SnowmanMakingRewardItem extends SnowmanMakingRewardItemSkin {}
export class SnowmanMakingRewardItem extends ItemRenderer<{ star: number; reward: Stack; isEarned: boolean }> {
  protected override dataChanged(): void {
    const { star, reward, isEarned } = this.data;
    // Both arguments are the same flag, so a reward here has just two looks, depending on whether
    // its star is earned.
    this.itemIcon.data = { ...reward, state: rewardState(isEarned, isEarned) };
    this.starLab.text = String(star);
  }
}

export interface SnowmanMakingTipPanel extends SnowmanMakingTipPanelSkin {}
/** Outlines of the parts required by a snowman. */
export class SnowmanMakingTipPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(silhouettes: Readonly<Record<number, string>>, hint: number): void {
    this.bodyItem.init(silhouettes);
    // The hint is a text id, not the finished text.
    this.tipLab.text = text(hint);
  }
}
