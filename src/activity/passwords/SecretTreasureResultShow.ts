/*
 * Announces the winner of the last draw with his password, avatar and main prize. The winner is
 * passed in on opening, while the prize comes from the activity data for the day last drawn. Its
 * button leads to the main window.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { parseMarkup } from '../../engine';
import { openWindow } from '../../ui/windows';
import { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
import { showPassword } from './digits';
import type { Writer } from './messages';
import { lastDrawn } from './rules';
import { headOf } from './SecretTreasureForecastListView';

export interface SecretTreasureResultShow extends SecretTreasureResultShowSkin {}
/** Shows yesterday's winner. */
export class SecretTreasureResultShow extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.goBtn, () => {
      openWindow('SecretTreasureMainView');
      this.CloseSelf();
    });
    this._AddClick(this.closeBtn, this.CloseSelf);
  }

  protected override OnOpen(winner: Writer): void {
    const data = ActivitySecretTreasureData.getActivityData();
    // The row belongs to the day last drawn, not to the current day, because the winner does too.
    const row = data?.getDayRow(lastDrawn(data.curDay, data.getDayRows().length));
    const reward = row?.rewards[0]?.[0];
    // Without the day or its prize, no control is filled.
    if (!row || !reward) return;
    const name = text(GameModules.Config.AssetsConfig?.[reward.id]?.name ?? 0);
    this.rewardLab.textFlow = parseMarkup(`${name}<font color="#fefb7e">×${reward.count}</font>`);
    this.bigImg.source = row.bigRewardShow;
    showPassword(this.digitList, winner.score);
    this.headItem.data = headOf(winner);
    // An empty name is replaced by the general text for nameless players.
    this.nameLab.text = winner.name || GameConst.NAMELESS;
    this.serverLab.text = winner.serverName;
  }
}
