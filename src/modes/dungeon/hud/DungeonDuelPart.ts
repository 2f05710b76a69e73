import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, Ease, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import type { DungeonPerson } from '../messages';

const PEACE = 30036925; // 婉拒后，{0}分钟内不再询问
const WHITE = 0xffffff;
const [POP, TICK] = [200, 200];
/** Seconds after the deadline before the card disappears, if the server does not report the end. */
const LATE = 3;
const SHOWN = { scaleX: 0.8, scaleY: 0.8, alpha: 1 };
const HIDDEN = { scaleX: 0.2, scaleY: 0.2, alpha: 0 };

interface Duel {
  other: DungeonPerson;
  /** Deadline for the answer in ms. */
  time: number;
}

export interface DungeonDuelPart extends DungeonDuelPartSkin {}
/** Card of a duel request, sent or received. */
export class DungeonDuelPart extends Component {
  private atkShowData: Duel | undefined;
  private defShowData: Duel | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { DungeonRaidModel: model, Config } = GameModules;
    this.acceptDuelBtn.addClickEvent(() => model.sendAcceptDuel(true, this.checkBox.selected));
    this.refuseDuelBtn.addClickEvent(() => model.sendAcceptDuel(false, this.checkBox.selected));
    this.closeDuelBtn.addClickEvent(() => this.atkShowData && model.sendDuel(false, this.atkShowData.other.dbid));
    this.refuseDescLab.text = text(PEACE, Config.DungeonBaseConfig?.rejectDuelTime ?? 0);
    // At its full size, because its labels are enlarged to stay readable at the scale with which it enters the stage.
    Object.assign(this, SHOWN, { visible: false });
  }

  /** Shows a request sent by the player. */
  setDuelAtkShowInfo(other: DungeonPerson, time: number): void {
    this.Clear();
    this.atkShowData = { other, time };
    this.show(other, true);
  }

  /** Shows a received request. */
  setDuelDefShowInfo(other: DungeonPerson, time: number): void {
    this.Clear();
    this.defShowData = { other, time };
    this.show(other, false);
  }

  private show(other: DungeonPerson, isAsking: boolean): void {
    const { level: lv, avatar, avatarUrl: avatarurl, avatarFrame: frame, dbid: playerId, power = 0 } = other;
    this.atkShowGr.visible = isAsking;
    this.defShowGr.visible = !isAsking;
    this.playerIcon.data = { lv, avatar, avatarurl, frame, title: 0, playerId };
    this.powerCell.setValue(power);
    this.playerName.data = { job: other.kungfuId, nameStr: other.name, nameColor: WHITE };
    TimerManager.ins().doTimer(TICK, 0, this.updateTime, this);
    this.updateTime();
  }

  private updateTime(): void {
    const { time = 0 } = this.atkShowData ?? this.defShowData ?? {};
    const left = Math.ceil((time - GameServer.serverTimeMilli) / 1000);
    this.timeLab.text = `${Math.max(0, left)}s`;
    if (left > -LATE) return;
    this.setVisible(false);
    this.Clear();
  }

  setVisible(isShown: boolean): void {
    Tween.removeTweens(this);
    if (isShown) Tween.get(this).set({ visible: true }).set(HIDDEN).to(SHOWN, POP, Ease.backInOut);
    else Tween.get(this).to(HIDDEN, POP, Ease.backInOut).set({ visible: false });
  }

  Clear(): void {
    this.atkShowData = this.defShowData = undefined;
    this.checkBox.selected = false;
    TimerManager.ins().removeAll(this);
  }
}
