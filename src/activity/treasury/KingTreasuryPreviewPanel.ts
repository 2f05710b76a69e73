/*
 * Lists the reward tiers of the event with their chances. `draw` passes the tiers from the config
 * row to the list, and each cell takes its name and colours from its position, so the order given
 * by `tiersOf` decides the look.
 */
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { showInColumns } from '../../ui/columns';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityKingTreasuryData } from './ActivityKingTreasuryData';
import { type Tier, TREASURY, tiersOf } from './rules';

const TITLE = 30020174; // 奖励预览
const CHANCE = 30033710; // 概率 {0}%
const COLUMNS = 5;
/** Names and colours of the tiers, best first. The last one applies to all further tiers. */
const looks = [
  { name: 30033706, icon: 'tdbk_bm_jcd01', stroke: 0xc30000 }, // 传世珍宝
  { name: 30033707, icon: 'tdbk_bm_jcd02', stroke: 0xa54a00 }, // 绝世奇珍
  { name: 30033708, icon: 'tdbk_bm_jcd03', stroke: 0x7d028f }, // 珍稀宝物
  { name: 30033709, icon: 'tdbk_bm_jcd04', stroke: 0x3f69a9 }, // 寻常好物
];

export interface KingTreasuryPreviewCell extends KingTreasuryPreviewCellSkin {}
export class KingTreasuryPreviewCell extends ItemRenderer<Tier> {
  protected override dataChanged(): void {
    const { weight, reward, spec } = this.data;
    // A fifth tier has index 4, which is limited to 3 and so gets the last look.
    const { name, icon, stroke } = looks[Math.min(this.itemIndex, looks.length - 1)];
    this.nameLab.text = text(name);
    this.nameLab.strokeColor = stroke;
    this.iconImg.source = icon;
    // Weights are in 1/10000, so dividing by 100 gives percent: 250 becomes 2.5.
    this.chanceLab.text = text(CHANCE, weight / 100);
    // The mark belongs to the tier, so it is copied to each of its rewards for their own cells.
    showInColumns(
      this.rewardList,
      reward.map((one) => ({ ...one, spec })),
      COLUMNS,
    );
  }
}

export interface KingTreasuryPreviewPanel extends KingTreasuryPreviewPanelSkin {}
/** Possible rewards with the probabilities. */
export class KingTreasuryPreviewPanel extends eventWindow<ActivityKingTreasuryData>({
  type: TREASURY,
  guard: Guard.Known,
  end: 'stay',
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
  }

  protected draw(data: ActivityKingTreasuryData): void {
    const row = data.getConfig();
    this.list.updateData(row ? tiersOf(row) : []);
  }
}
