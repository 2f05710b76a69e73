/*
 * Shows the full damage ranking for the boss of the current floor. Opening the window or tapping
 * refresh only sends a request; the board is drawn when the update message arrives and the model
 * holds the answer. Taps on refresh are limited by server time.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { GameServer } from '../../../net/clock/GameServer';
import { podiumOf } from '../../../ui/ranks/rows';

const TITLE = 30036868; // 伤害排行
const DAMAGE = 30036869; // 伤害
const TOO_SOON = 30036873; // 刚刚刷新过，稍等片刻

export interface DungeonBossRankView extends DungeonBossRankViewSkin {}
/** Full damage ranking. */
export class DungeonBossRankView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  private readonly RankUpdateInterval = 3000;
  private RankUpdateTimeStamp = 0;

  protected override initUI(): void {
    this._AddClick(this.btnRefresh, this.refresh);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.board.scoreTitle = text(DAMAGE);
    this.observe(MessageDef.DUNGEON_BOSS_RANK_VIEW_UPDATE, this.draw);
    this.ask();
  }

  private ask(): void {
    const { DungeonRaidModel: model } = GameModules;
    model.sendBossRankInfo(model.getCurFloor());
  }

  private refresh(): void {
    const now = GameServer.serverTimeMilli;
    // After a refresh at 10000, a tap at 12999 gets the tip and one at 13000 asks again. The time
    // starts at 0, so the first tap goes through.
    if (now - this.RankUpdateTimeStamp < this.RankUpdateInterval) {
      tip(TOO_SOON);
      return;
    }
    // Set only when a request is sent, so that impatient taps do not prolong the wait.
    this.RankUpdateTimeStamp = now;
    this.ask();
  }

  private draw(): void {
    const ranking = GameModules.DungeonRaidModel.getBossRankInfo();
    // Without an answer in the model, the board stays as it is.
    if (!ranking) return;
    const { bossRank: rank, bossDamage: damage, ranklist } = ranking;
    this.board.show({ rank, damage, ranklist, toplist: podiumOf(ranklist) }, { scoreOf: (one) => one.damage });
  }
}
