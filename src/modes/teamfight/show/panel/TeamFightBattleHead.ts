/*
 * Shows one side's player and a bar of the health left in that side's team.
 */
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import type { PlayerIconData } from '../../../../ui/people/PlayerIcon';

export interface BattleHeadData {
  name: string;
  head: PlayerIconData;
  rankData: { rank: number | null };
}

export interface TeamFightBattleHead extends TeamFightBattleHeadSkin {}
/** A side's player, with the total remaining health. */
export class TeamFightBattleHead extends ItemRenderer<BattleHeadData | null> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { name, head, rankData } = this.data;
    this.nameLabel.text = name;
    this.headCell.data = head;
    this.rankIcon.data = rankData;
  }

  showHealth(left: number, most: number): void {
    // A total of 0 still gives a range of 0 to 1, so the bar never has an empty range.
    this.hpBar.maximum = Math.max(1, most);
    this.hpBar.value = left;
  }
}
