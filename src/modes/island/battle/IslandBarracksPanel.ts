import { chain, FRAME, scale } from '../../../core/effects/chain';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { UserInfo } from '../../../core/session/UserInfo';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, type DisplayObject, Ease, frame, storage, Tween } from '../../../engine';
import { ShowDataKey } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { IslandItem } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { Words } from '../words';
import { IslandReplenishTroopsPanel, IslandSupplyBoxUsePanel, IslandTransformTroopsPanel } from './supplies';

const HELP = 124;
const CHAT = [{ type: 1001 }, { type: 1002 }, { type: 2 }];
const REDRAW = 2000;
/** Speed of the sea, in px per s. */
const SPEED = 20;
const FLIGHT = 400;
const [ENOUGH, POOR] = ['#FFFFFF', '#FF4141'];

/** Rows of the crew, and the distances between them. */
const [COLUMNS, ACROSS, DOWN] = [12, 40, 30];

/** Something has arrived. */
const bounce = (target: DisplayObject): Tween =>
  chain(target, [
    [0, scale(0.63)],
    [4, scale(1.39), Ease.sineInOut],
    [4, scale(0.81), Ease.sineInOut],
    [5, scale(1), Ease.sineInOut],
  ]);

/** A soldier in the barracks. */
export class IslandTroopItem extends Component {}

export interface IslandBarracksPanel extends IslandBarracksPanelSkin {}
/** The player's reserve on his ship, from which he refills his army. */
export class IslandBarracksPanel extends BaseEuiView {
  static override IS_FULL = true;
  static readonly MAX_TROOP_COUNT = 72;

  private readonly model = GameModules.IslandModel;
  /** The next update of the crew shows soldiers leaving. */
  private _isReplenish = false;
  private _isAnim = false;
  private lastTime = 0;

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.infoBtn, () => openWindow(IslandTransformTroopsPanel));
    this._AddClick(this.chatEntrance, () => openWindow('ChatPanel', CHAT));
    this._AddClick(this.replenishBtn, () => {
      if (!this._isAnim && this.model.checkInCampBuild(true)) openWindow(IslandReplenishTroopsPanel);
    });
    this._AddClick(this.addTroopsBtn, () => {
      const box = this.model.supplyBox(true);
      if (box) openWindow(IslandSupplyBoxUsePanel, this.supplyBoxFlyAnim.bind(this), box);
    });
  }

  protected override OnOpen(): void {
    const Def = IslandMessageDef;
    for (const event of [Def.BARRACKS_TROOPS_UPDATE, Def.MYSELF_TROOPS_UPDATE, Def.ISLAND_USE_SUPPLY_BOX])
      this.observe(event, this.updateUI);
    this.observe(Def.ISLAND_REPLENISH_TROOPS, () => {
      this._isReplenish = true;
      this.updateUI();
    });
    this.observe(Def.LOSE_MYSELF_CAMP, this.CloseSelf);
    this.currencyItemList.updateData([{ itemId: IslandItem.SupplyBox }]);
    this.chatEntrance.setData(1001, 3, true, 2);
    this.showCaptain();
    this.updateUI();
    this.model.requestBarracksTroops();
    this.AddTimer(REDRAW, 0, this.updateBarracksTroopsUI);
    this.lastTime = frame.now();
    frame.start(this.onUpdate, this);
    this.explainOnce();
  }

  protected override OnClose(): void {
    frame.stop(this.onUpdate, this);
  }

  private explainOnce(): void {
    const key = `IslandBarracksPanel_${UserInfo.UserID}_${UserInfo.ServerID}`;
    if (storage.getItem(key)) return;
    storage.setItem(key, '1');
    GameModules.UserTips.showHelpContent(HELP);
  }

  private showCaptain(): void {
    const { roleShow } = this;
    const bare = { [ShowDataKey.sword]: -1, [ShowDataKey.spirit]: -1, [ShowDataKey.wing]: -1 };
    roleShow.setLoadCallBack(() => roleShow.setEntityAnimtion(0, 'm_stand_2', true));
    roleShow.setData({ ...GameModules.FashionModel?.GetShowData(), ...bare });
  }

  // ---- numbers

  updateUI(): void {
    const { troops, maxTroops } = this.model;
    const least = GameModules.Config.IslandBaseConfig?.minAtkArmy ?? 0;
    this.tipLabel.text = text(Words.LeastTroops, least);
    this.troopsBar.maximum = Math.max(1, maxTroops);
    this.troopsBar.value = troops;
    if (this.troopsBar.labelDisplay) this.troopsBar.labelDisplay.visible = false;
    const shown = StringUtils.addColor(String(troops), troops >= least ? ENOUGH : POOR);
    this.labTroopsBar.textFlow = TextFlowUtils.generateTextFlow(`${shown}/${maxTroops}`);
    this.restoreLabel.text = text(Words.RecoveryPerMinute, this.model.getTroopsRestoreSpeed());
    this.updateBarracksTroopsUI();
  }

  updateBarracksTroopsUI(): void {
    const { barracksMaxTroops: most } = this.model;
    const reserve = this.model.getBarracksTroops();
    this.barrackBar.maximum = Math.max(1, most);
    this.barrackBar.value = reserve;
    const canRefill = this.model.getReplenishMaxCount() > 0;
    this.replenishBtn.enabled = canRefill;
    UIUtils.setGray(this.replenishBtn, !canRefill);
    this.replenishBtn.label = text(
      canRefill || this.model.troops < this.model.maxTroops ? Words.Refill : Words.TroopsFull,
    );
    void this.updateTroop(reserve, most);
  }

  // ---- the crew

  /** Soldiers only leave the deck when the army is refilled. */
  async updateTroop(reserve: number, most: number): Promise<void> {
    const { MAX_TROOP_COUNT: full } = IslandBarracksPanel;
    const wanted = most > 0 ? Math.max(0, Math.min(full, Math.floor((reserve / most) * full))) : 0;
    const difference = wanted - this.troopsGr.numChildren;
    if (!this._isReplenish) {
      for (let i = 0; i < difference; i++) this.addTroop();
      return;
    }
    this._isReplenish = false;
    this._isAnim = true;
    GameModules.SoundManager?.PlayEffect('effect_wdbh_blzm_mp3');
    await this.playFlyAnim(difference);
    bounce(this.troopItem).call(() => {
      this._isAnim = false;
    });
  }

  private addTroop(): void {
    const index = this.troopsGr.numChildren;
    const row = Math.floor(index / COLUMNS);
    const troop = new IslandTroopItem();
    troop.x = (index % COLUMNS) * ACROSS + (row % 2) * (ACROSS / 2);
    troop.y = row * DOWN;
    this.troopsGr.addChild(troop);
  }

  /** Soldiers run to the army. At least one does, even if the crew looks as large as before. */
  async playFlyAnim(difference: number): Promise<void> {
    const { troopsGr, spineLayer, troopItem } = this;
    const crew = troopsGr.children.slice().reverse();
    const target = FlyIconAnimHelper.getNodePos(troopItem, true, spineLayer);
    const flights = Array.from({ length: Math.max(-difference, 1) }, (_, i) => {
      const from = FlyIconAnimHelper.getNodePos(crew[i] ?? troopsGr, false, spineLayer);
      const runner = difference < 0 && crew[i] ? crew[i] : new IslandTroopItem();
      spineLayer.addChild(runner);
      Object.assign(runner, from);
      return new Promise<void>((landed) => {
        Tween.get(runner)
          .to({ ...target, ...scale(0.8) }, FLIGHT)
          .call(() => {
            runner.removeFromParent();
            landed();
          });
      });
    });
    await Promise.all(flights);
  }

  supplyBoxFlyAnim(source: DisplayObject, count: number, box: number): void {
    if (count <= 0) return;
    const { trunkTroopGr } = this;
    const icon = {
      iconName: ResDataPath.GetImgByID(box),
      num: count,
      stack: Math.min(count, 10),
      width: 80,
      height: 80,
    };
    FlyIconAnimHelper.onePosToOtherPos(source, FlyIconAnimHelper.getNodePos(trunkTroopGr), icon, () => {
      GameModules.SoundManager?.PlayEffect('effect_landGrowup_mp3');
      bounce(trunkTroopGr);
    });
    this.updateUI();
  }

  // ---- the sea

  /** Two pictures that take turns. */
  onUpdate(): void {
    const now = frame.now();
    const way = (SPEED * Math.min(now - this.lastTime, 3 * FRAME)) / 1000;
    this.lastTime = now;
    const { imgBg1, imgBg2 } = this;
    for (const [image, other] of [
      [imgBg1, imgBg2],
      [imgBg2, imgBg1],
    ]) {
      image.x -= way;
      if (image.x + image.width <= 0) image.x = other.x + other.width;
    }
  }
}
