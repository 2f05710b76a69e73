/*
 * Lists the rewards of the event's levels: on opening, the panel has the level table divided into
 * blocks, and each row shows a block's range of levels with its rewards in columns.
 */
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { showInColumns } from '../../ui/columns';
import { ActivityKnifeRewardData } from './ActivityKnifeRewardData';
import { type Block, blocksOf } from './rules';

const TITLE = 30020174; // 奖励预览
const LEVELS = 30033921; // 第{0}～{1}关
const COLUMNS = 5;

export interface KnifeRewardPreviewItem extends KnifeRewardPreviewItemSkin {}
export class KnifeRewardPreviewItem extends ItemRenderer<Block> {
  protected override dataChanged(): void {
    const { startLv, endLv, rewards } = this.data;
    this.titleLab.text = text(LEVELS, startLv, endLv);
    showInColumns(this.rewardList, rewards, COLUMNS);
  }
}

export interface KnifeRewardPreviewPanel extends KnifeRewardPreviewPanelSkin {}
/** Rewards of all levels. */
export class KnifeRewardPreviewPanel extends BaseEuiView {
  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    const data = ActivityKnifeRewardData.getData();
    // The data is read once per opening. Without an event the table is empty, and without a
    // configured `show` the value 1 is used.
    this.list.updateData(blocksOf(data?.getRewardConfig() ?? [], data?.getConfig()?.show ?? 1));
  }
}
