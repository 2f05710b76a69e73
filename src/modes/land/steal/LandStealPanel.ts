/*
 * Draws two lists of players, neighbours and enemies, and lets the player visit a land by tapping
 * its row. The panel has LandModel refresh its steal times before filling either list, and redraws
 * on the land messages that it observes. A row works out its state from the target's ripening
 * times or from a running theft. If that moment still lies ahead, the row hands its own method to
 * the countdown, so that the state is worked out again afterwards.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { CountDownLabel } from '../../../ui/progress';
import type { Target } from '../messages';
import { now } from '../model/LandState';

const TITLE = 30031943; // 偷菜
const READY = 30031921; // 有菜可偷
const NOTHING = 30031922; // 暂无可偷
const STEALING = 30031923; // 后得手
const RIPENS = 30031924; // 后成熟
const [GREEN, BROWN] = [0x44ab46, 0x5c3b24];

export interface LandStealItem extends LandStealItemSkin {}
/** A neighbour or enemy, with the time of his next ripe crop. */
export class LandStealItem extends ItemRenderer<Target> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.visit, this);
  }

  private visit(): void {
    const { dbid, name } = this.data.playerinfo;
    // The callback closes the list only if the land now shown belongs to someone else. If it is
    // still the player's own, the list stays open for another choice.
    GameModules.LandModel.sendPlantDetail(dbid, name, true, () => {
      if (!GameModules.LandModel.checkIsSelfLand()) GameModules.ViewManager.close(LandStealPanel);
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { playerinfo } = this.data;
    this.head.data = { id: playerinfo.avatar, url: playerinfo.avatarUrl };
    this.nameLab.text = playerinfo.name;
    this.showState();
  }

  private showState(): void {
    const { LandModel: model } = GameModules;
    const { playerinfo, timeList = [] } = this.data;
    const isStealing = model.checkIsStealing(playerinfo.dbid);
    // Entries of 0 or less are no times and would win in `Math.min`: [0, 500, 300] must give 300.
    // An empty result is caught below, because `Math.min()` without arguments is Infinity.
    const times = timeList.filter((time) => time > 0);
    const next = isStealing ? model.getStealEndTime(playerinfo.dbid) : times.length ? Math.min(...times) : 0;
    // With now at 1000, a `next` of 900 is ready and green, 1500 is brown with a countdown, and 0
    // means that there is nothing to steal. A running theft is never ready, even when its end time
    // has passed.
    const isReady = !isStealing && next > 0 && next <= now();
    const isAhead = next > now();
    this.stateLab.text = text(isStealing ? STEALING : !next ? NOTHING : isReady ? READY : RIPENS);
    this.stateLab.textColor = isReady ? GREEN : BROWN;
    Util.setIncludeInLayoutVisible(this.time, isAhead);
    this.time.SetCallbackFunc(isAhead ? this.showState : null, this);
    if (isAhead) this.time.SetEndMilliTime(next, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    else this.time.Stop();
  }
}

export interface LandStealPanel extends LandStealPanelSkin {}
/** List of players from whom crops can be stolen. */
export class LandStealPanel extends BaseEuiView {
  private get model() {
    return GameModules.LandModel;
  }

  protected override initUI(): void {
    this._AddClick(this.refreshBtn, () => this.model.sendNeighborRefresh());
    this._AddClick(this.testBtn, () => this.model.sendPlantDetail(this.testInput.text, '', true));
  }

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    Util.setIncludeInLayoutVisible(this.testGr, AppInfo.testMode);
    this.observe(MessageDef.Land_Neighbor_Update, this.drawNeighbors);
    this.observe(MessageDef.Land_Enemy_Update, this.drawEnemies);
    this.observe(MessageDef.Land_Block_Update, this.drawAll);
    this.observe(MessageDef.Land_Rob_Update, this.drawAll);
    this.drawAll();
    // The panel is first drawn from what the model already holds. The reply may come after the
    // panel has left the stage, and the check of `stage` then skips the redraw.
    this.model.sendNeighborInfo(() => this.stage && this.drawAll());
  }

  private drawAll(): void {
    this.drawNeighbors();
    this.drawEnemies();
  }

  private drawNeighbors(): void {
    this.model.refreshStealTimeList();
    const { neighbors, refreshtime } = this.model.getNeighborInfo();
    this.neighborList.updateData([...neighbors]);
    // Until `refreshtime` the button is grey and disabled. The countdown gets this same method as
    // its callback, which enables the button again once the time has passed.
    const mustWait = refreshtime > now();
    Util.setGray(this.refreshBtn, mustWait);
    this.refreshBtn.enabled = !mustWait;
    this.refreshTime.visible = mustWait;
    this.refreshTime.SetCallbackFunc(mustWait ? this.drawNeighbors : null, this);
    if (mustWait) this.refreshTime.SetEndMilliTime(refreshtime);
  }

  private drawEnemies(): void {
    this.model.refreshStealTimeList();
    // An enemy whose `expiretime` is missing or 0 stays in the list. Otherwise he drops out at the
    // very moment of expiry, since the comparison is strict.
    const enemies = this.model.getEnemyList().filter(({ expiretime }) => !expiretime || expiretime > now());
    this.enemyList.updateData(enemies);
    this.emptyGroup.visible = !enemies.length;
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.refreshBtn };
  }
}
