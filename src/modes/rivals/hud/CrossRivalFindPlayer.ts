/*
 * Lists the visible players of other camps and lets the player attack one of them. While open, the
 * list is rebuilt from the scene's entities twice a second; a row hands its entity's data to the
 * head icon and draws status and progress from it. Because a row can lag behind the entity, the
 * attack button checks the status again before it sends the player off. OnOpen and OnClose start
 * and stop the refresh and must be paired.
 */
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, parseColor } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { HpCircleBar } from '../../../ui/progress';
import { CrossRivalCampConfig } from '../camps';
import { RivalKind } from '../constants';
import type { CrossRivalMapEntity } from '../figures/CrossRivalMapEntity';
import type { CrossRivalEntityData } from '../room/CrossRivalEntityData';
import { scene } from './scene';

enum Words {
  Seconds = 30020047, // 秒
  Fighting = 30104069, // 正在战斗中，请稍后再试
  Fallen = 30104070, // 对方已被击败
}

const HP_COLOR = 0xc13735;
const NAME_COLOR = 0xc8ccd0;
/**
 * Tints multiply the colours, so white leaves a picture as it is and the greys darken it.
 */
const [DEAD, DEAD_HEAD, ALIVE] = [0x787878, 0x7e7b7b, 0xffffff];
export interface CrossRivalFindPlayerIcon extends CrossRivalFindPlayerIconSkin {}
/** A rival with head and camp. */
export class CrossRivalFindPlayerIcon extends Component {
  data: Pick<CrossRivalEntityData, 'avatar' | 'headScale' | 'campIndex' | 'status' | 'maxHp' | 'hp'> | undefined;
  private hpCircleBarr: HpCircleBar | undefined;

  /**
   * Setting data does not redraw the icon: callers assign it first and then call this. Without
   * data, the old picture stays.
   */
  UpdateInfo(): void {
    const { data } = this;
    if (!data) return;
    this.updateHp();
    this.headItem.data = { id: data.avatar };
    // An unknown camp index is shown as entry 0, which must therefore exist.
    const camp = CrossRivalCampConfig[data.campIndex] ?? CrossRivalCampConfig[0]!;
    this.teamImg.source = camp.campFrame;
    this.areaLabel.text = text(camp.campName);
    this.areaLabel.textColor = parseColor(camp.frameNameColor);
    this.areaLabel.strokeColor = parseColor(camp.frameNameStoreColor);
    const isDead = data.status === MapEntityStatus.Dead;
    this.deadImg.visible = isDead;
    this.headItem.tint = isDead ? DEAD_HEAD : ALIVE;
  }

  updateHp(): void {
    // Without data this draws 0 of 1, an empty ring. The ring itself is created on the first call
    // and then reused.
    const { hp = 0, maxHp = 1 } = this.data ?? {};
    if (!this.hpCircleBarr) {
      this.hpCircleBarr = new HpCircleBar(0, 0, 59, 50);
      this.hpGr.addChild(this.hpCircleBarr.getDisplay());
    }
    this.hpCircleBarr.updateHp(hp, maxHp, HP_COLOR);
  }
}

export interface CrossRivalFindPlayerCell extends CrossRivalFindPlayerCellSkin {}
export class CrossRivalFindPlayerCell extends ItemRenderer<CrossRivalMapEntity> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnBattle.addClickEvent(this.fight, this);
    this.bar.slideDuration = 0;
    // Shows the time left, not the value: a maximum of 8000 and a value of 2500 give 5 seconds.
    // The lower limit of 0 covers a clock that has run past the end.
    this.bar.labelFunction = (value, maximum) =>
      `${Math.floor(Math.max(maximum - value, 0) / 1000)}${text(Words.Seconds)}`;
  }

  protected override dataChanged(): void {
    const { m_Info: info } = this.data;
    const { status } = info;
    this.playerName.data = { nameStr: info.name, job: info.selfKungfuId, nameColor: NAME_COLOR };
    this.power.setValue(info.power);
    this.playerIcon.data = info;
    this.playerIcon.UpdateInfo();
    const isDead = status === MapEntityStatus.Dead;
    this.imgDead.visible = isDead;
    this.inBattle.visible = status === MapEntityStatus.Battle;
    this.btnBattle.visible = !isDead && !this.inBattle.visible;
    this.baseGroup.tint = isDead ? DEAD : ALIVE;
    this.showBarValue();
  }

  showBarValue(): void {
    const { barData, status } = this.data.m_Info;
    const { isShow, isAnim, startTime, endTime, allTime, sulpTime } = barData;
    this.barGr.visible = isShow && status !== MapEntityStatus.Dead;
    if (!isShow) return;
    // While isAnim is set, the bar follows the server clock from startTime to endTime. Otherwise
    // it stands still, and the label shows sulpTime: an allTime of 10000 and a sulpTime of 4000
    // give a value of 6000 and 4 seconds.
    this.bar.maximum = isAnim ? Math.floor(endTime - startTime) : allTime;
    this.bar.value = isAnim ? Math.floor(GameServer.serverTimeMilli - startTime) : allTime - sulpTime;
  }

  /** Walks to the rival and starts a fight. */
  private fight(): void {
    // The request goes out from the callback given to approach, not with the click itself.
    const { m_Info: info } = this.data;
    if (info.status === MapEntityStatus.Battle) tip(Words.Fighting);
    else if (info.status === MapEntityStatus.Dead) tip(Words.Fallen);
    else scene()?.approach(this.data, () => GameModules.CrossRivalRoomModel.sendStartFight(info.type, info.handle));
  }
}

export interface CrossRivalFindPlayer extends CrossRivalFindPlayerSkin {}
/** List of the rivals on the map. */
export class CrossRivalFindPlayer extends Component {
  OnOpen(): void {
    this.updateView();
    TimerManager.ins().doTimer(500, 0, this.updateView, this);
  }

  OnClose(): void {
    TimerManager.ins().removeAll(this);
  }

  /**
   * Stops the refresh even if the component is removed without a call of OnClose.
   */
  override onExit(): void {
    super.onExit();
    this.OnClose();
  }

  updateView(): void {
    const own = GameModules.CrossRivalModel.getCrossRivalCamp();
    const rivals = [...(scene()?.mEntityList.values() ?? [])].filter(
      ({ isSeen, m_Info: { type, camp } }) => isSeen && type === RivalKind.Player && camp !== own,
    );
    this.list.updateData(rivals);
    this.empty.visible = !rivals.length;
  }
}
