/*
 * Draws the parts above one island building: name, flag, health bar, countdowns, selection frame
 * and a single button. The constructor hides the optional parts and places everything by the
 * building's size; later calls push in camp, health and protection time. The button works the
 * other way round and derives its state from the island model, both when it is drawn and when it
 * is clicked. Timers and tweens keep running by themselves, so destory has to be called when the
 * building goes.
 */
import { scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, Ease, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { IslandPlayerState, Stage } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandUtil } from '../IslandUtil';
import { askSpeedUp } from '../war/askSpeedUp';
import { Words } from '../words';
import type { IslandBuildingCell } from './IslandBuildingCell';

const PULSE = 5000;
/** Size in px of a building for which the selection frame has scale 1, and its maximum scale. */
const [FRAMED, LARGEST] = [220, 1.3];

/** Possible actions at a building, depending on the player's position. */
export enum Interaction {
  /**
   * This value is falsy, so compare a state with the enum and do not test it for truth.
   */
  Attack = 0,
  Defend = 1,
  Forbidden = 2,
  SpeedUp = 3,
  Hidden = 4,
}
/**
 * A state without an entry here, namely Hidden, gets no button. A label of 0 means an icon without
 * text.
 */
const looks: Partial<Record<Interaction, [label: number, icon: string]>> = {
  [Interaction.Attack]: [Words.Attack, 'wdbh_zjm_btn_big_jinggong_png'],
  [Interaction.Defend]: [Words.Defend, 'wdbh_zjm_btn_big_fangshou_png'],
  [Interaction.SpeedUp]: [Words.Hasten, 'wdbh_zjm_btn_big_jiasu_png'],
  [Interaction.Forbidden]: [0, 'wdbh_zjm_bm_jinzhi_png'],
};

export interface IslandBuildingUI extends IslandBuildingUISkin {}
/** Name, flag, monsters and march button above a building. */
export class IslandBuildingUI extends Component {
  constructor(readonly buildingCell: IslandBuildingCell) {
    super();
    this.makeParts();
    this.touchEnabled = false;
    this.snatchGroup.visible = this.selectGroup.visible = this.targetImg.visible = false;
    this.interactionBtn.addClickEvent(this.onInteractionBtnClick, this);
    // Add an outline, because the ground can have any colour.
    for (const { labelDisplay } of [this.snatchLabel, this.timeLabel])
      Object.assign(labelDisplay, { textColor: 0xffffff, strokeColor: 0x2b3038, stroke: 3 });
    this.hpBar.labelFunction = (hp) => String(hp);
    this.fitBuilding();
  }

  /** Adapts all positions to the size of the building. */
  fitBuilding(): void {
    const [width, height] = [this.buildingCell.getWidth(), this.buildingCell.getHeight()];
    this.actionGroup.y = -height / 2;
    // The gap of 24 px is scaled like the group itself: at a scale of 0.5 and a height of 200 px
    // the group stands at y = -212.
    Object.assign(this.snatchGroup, scale(this.buildingCell.snatchScale), {
      y: -height - 24 * this.buildingCell.snatchScale,
    });
    this.targetImg.y = -height - 20;
    this.flagImg.x = width * 0.3;
    this.flagImg.y = -height * 0.55;
    // The longer side counts. 220 px gives 1, 264 px gives 1.2, and 330 px would give 1.5 but is
    // limited to 1.3. There is no lower limit, so 110 px gives 0.5.
    const size = Math.min(Math.max(width, height) / FRAMED, LARGEST);
    Object.assign(this.selectGroup, scale(size), { y: -height / 2 });
  }

  // ---- camp

  updateCampUI(camp: number, nameId: number): void {
    const color = IslandConst.IslandCampColor[GameModules.IslandModel.getColorCamp(camp)];
    this.nameLabel.text = text(nameId);
    // A camp without an entry in the colour table gets white text with a dark outline.
    this.nameLabel.textColor = color?.color ?? 0xffffff;
    this.nameLabel.strokeColor = color?.strokeColor ?? 0x2b3038;
    this.showFlag(camp);
  }

  private showFlag(camp: number): void {
    const color = GameModules.IslandModel.getColorCamp(camp);
    this.flagImg.visible = color > 0;
    // Colour 0 has no picture; the old source may stay because the flag is invisible then.
    if (color) this.flagImg.source = `qi_${color}_png`;
  }

  /** Shows how the old flag sinks and the new one rises. */
  changeCamp(camp: number, nameId: number): void {
    const { flagImg } = this;
    // Must be the same height as in fitBuilding, or the flag would come to rest at another place
    // after a change of camp.
    const top = -this.buildingCell.getHeight() * 0.55;
    // When the camp changes twice in quick succession, the callback of the first animation would
    // otherwise still show the earlier camp. The new tween starts wherever the flag is now and
    // ends at full opacity.
    Tween.removeTweens(flagImg);
    // Name and flag change after 200 ms, when the old flag has faded out. Only the button is
    // updated at once.
    Tween.get(flagImg)
      .to({ y: top + 50, alpha: 0 }, 200, Ease.sineIn)
      .call(() => this.updateCampUI(camp, nameId))
      .to({ y: top, alpha: 1 }, 300, Ease.backOut);
    this.updateInteractionUI();
  }

  setHp(hp: number, maxHp: number): void {
    this.hpBar.visible = hp > 0 && maxHp > 0;
    // At least 1, so that the bar has no empty range when the maximum is 0 and the bar is hidden.
    this.hpBar.maximum = Math.max(maxHp, 1);
    this.hpBar.value = hp;
  }

  /** Shows the time until the building can be attacked again. */
  updateSnatchTime(atkTime: number): void {
    // Both times are server time in milliseconds. A time that is exactly reached counts as over.
    const isSafe = atkTime > GameServer.serverTimeMilli;
    this.snatchGroup.visible = isSafe;
    if (!isSafe) return;
    this.snatchLabel.SetEndMilliTime(atkTime, CountDownLabel.TIMETEXT_TYPE_MMSS);
    this.snatchLabel.SetCallbackFunc(() => {
      this.snatchGroup.visible = false;
    }, this);
  }

  showTargetVFX1(isTarget: boolean): void {
    this.targetImg.visible = isTarget;
  }

  // ---- selection

  showSelectAnim(): void {
    this.selectGroup.visible = true;
    this.pulse(IslandUtil.FRAME_TIME_MILLI);
    // The pulse above comes at once, the timer adds slower ones. It is registered with a method,
    // not a closure, because closeSelectAnim needs the same function and owner to remove it.
    TimerManager.ins().doTimer(PULSE, 0, this.pulseSlowly, this);
  }

  private pulseSlowly(): void {
    this.pulse(1.5 * IslandUtil.FRAME_TIME_MILLI);
  }

  private pulse(frameTime: number): void {
    for (const part of [this.buildingCell, this.selectImg]) IslandUtil.PlayScaleAnim(part, frameTime);
  }

  closeSelectAnim(): void {
    TimerManager.ins().remove(this.pulseSlowly, this);
    this.selectGroup.visible = false;
  }

  // ---- the button

  getInteractionBtnState(): Interaction {
    const model = GameModules.IslandModel;
    const { uid } = this.buildingCell;
    const info = this.buildingCell.getInfo();
    const { state, moveInfo } = model;
    // The order of these tests matters, since the first match wins. A player without a camp, or a
    // building without data, rules out every action.
    if (state === IslandPlayerState.LoseCamp || !info) return Interaction.Forbidden;
    const isMoving = state === IslandPlayerState.Move && !!moveInfo;
    if (isMoving && moveInfo.toBuilding === uid) return Interaction.SpeedUp;
    // During a march, reach is measured from the building where it began. On the way from 3 to 5,
    // building 5 gives SpeedUp, 3 gives Hidden, and 7 depends on canReach(3, 7).
    const from = isMoving ? moveInfo.srcBuilding : model.building;
    if (from === uid) return Interaction.Hidden;
    if (!GameModules.IslandSceneModel.canReach(from, uid)) return Interaction.Forbidden;
    return info.camp === model.camp ? Interaction.Defend : Interaction.Attack;
  }

  updateInteractionUI(): void {
    const state = this.getInteractionBtnState();
    const isFight = GameModules.IslandModel.stage === Stage.Fight;
    const look = looks[state];
    this.interactionBtn.visible = isFight && !!look;
    // Hidden before the early returns, so that no countdown of an earlier state remains.
    this.timeGroup.visible = false;
    if (!look || !isFight) return;
    const isForbidden = state === Interaction.Forbidden;
    this.interactionBtn.label = look[0] ? text(look[0]) : '';
    this.interactionBtn.icon = look[1];
    // A forbidden building still shows its icon, smaller and without reacting to touch.
    this.interactionBtn.touchEnabled = !isForbidden;
    Object.assign(this.interactionBtn, scale(isForbidden ? 0.7 : 1.25));
    // Without a march the arrival time is 0, which counts as past, so no countdown starts.
    const { arriveTime = 0 } = GameModules.IslandModel.moveInfo ?? {};
    if (state !== Interaction.SpeedUp || arriveTime <= GameServer.serverTimeMilli) return;
    this.timeGroup.visible = true;
    this.timeLabel.SetEndMilliTime(arriveTime, CountDownLabel.TIMETEXT_TYPE_ONLYSS);
    this.timeLabel.SetCallbackFunc(() => {
      this.timeGroup.visible = false;
    }, this);
  }

  onInteractionBtnClick(): void {
    const model = GameModules.IslandModel;
    // Calculated again, because the model may have changed since the button was drawn. Forbidden
    // and Hidden lead to no action.
    const state = this.getInteractionBtnState();
    if (model.stage !== Stage.Fight) tip(Words.NotFighting);
    else if (state === Interaction.SpeedUp) askSpeedUp(model);
    else if (state === Interaction.Attack || state === Interaction.Defend)
      model.requestMove(this.buildingCell.uid, true);
  }

  destory(): void {
    TimerManager.ins().removeAll(this);
    // The flag animation has a callback that would otherwise still update this component after its
    // removal.
    Tween.removeTweens(this.flagImg);
    this.removeFromParent();
  }
}
