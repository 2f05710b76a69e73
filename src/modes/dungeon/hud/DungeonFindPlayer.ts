/*
 * Lists the other visible players on the floor and shows what each is doing. While the list is
 * open, a timer rebuilds it every second from the scene's entities and joins them by player id
 * with the box data of the scene. Each row then derives its buttons, tint and digging bar from
 * that pair. The owner must call OnClose, or the timer keeps running.
 */
import { EntityType } from '../../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { BoxState, type DungeonBoxState } from '../messages';
import { dungeonScene } from '../scene';

const SECONDS = 30020047; // 秒
const AGAIN = 1000;
const [GREY, WHITE, NAME] = [0x787878, 0xffffff, 0xc8ccd0];

interface Found {
  entity: MapEntity;
  barData?: Pick<DungeonBoxState, 'status' | 'openTime' | 'time'>;
}

export interface DungeonFindPlayerCell extends DungeonFindPlayerCellSkin {}
/** Row of another player on the floor, with his activity. */
export class DungeonFindPlayerCell extends ItemRenderer<Found> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The row's data is read at the click, so a reused row attacks the player it shows now.
    this.btnBattle.addClickEvent(() => (this.data.entity as { effectFightFun?(): void }).effectFightFun?.());
  }

  protected override dataChanged(): void {
    const { entity, barData } = this.data;
    const { entityName, id, dbid, mlevel, power = 0, avatar, avatarFrame, status } = entity.m_Info;
    this.playerName.data = { nameStr: entityName ?? '', nameColor: NAME, job: id };
    this.playerIcon.data = { lv: mlevel, avatar, frame: avatarFrame, playerId: dbid };
    this.power.setValue(power);
    const isDead = status === MapEntityStatus.Dead;
    const isFighting = status === MapEntityStatus.Battle;
    this.imgDead.visible = isDead;
    // The dead and those already fighting cannot be challenged.
    this.btnBattle.visible = !isDead && !isFighting;
    this.inBattle.visible = isFighting;
    this.colorGr.tint = isDead ? GREY : WHITE;
    this.showBarValue(barData);
  }

  private showBarValue(box: Found['barData']): void {
    const isDug = box?.status === BoxState.Opening || box?.status === BoxState.Interrupted;
    this.barGr.visible = isDug;
    if (!isDug) return;
    const most = 1000 * box.openTime;
    // While opening, time is the moment of completion; after an interruption it is the remaining
    // duration, so the clock must not be subtracted.
    const left = box.status === BoxState.Opening ? box.time - GameServer.serverTimeMilli : box.time;
    this.bar.maximum = most;
    this.bar.labelFunction = (value: number, all: number) => `${Math.floor((all - value) / 1000)}${text(SECONDS)}`;
    // The clamp keeps the bar in range. With openTime 10 and 4000 ms left, most is 10000 and now
    // is 6000, labelled as 4 seconds.
    const now = most - Math.max(0, Math.min(left, most));
    // An active dig runs on to the end by itself in the remaining time; an interrupted one stands
    // still.
    if (box.status === BoxState.Opening) this.bar.slide(now, most, most - now);
    else this.bar.setValueNow(now);
  }
}

export interface DungeonFindPlayer extends DungeonFindPlayerSkin {}
/** List of nearby players. */
export class DungeonFindPlayer extends Component {
  OnOpen(): void {
    this.updateView();
    TimerManager.ins().doTimer(AGAIN, 0, this.updateView, this);
  }

  OnClose(): void {
    TimerManager.ins().removeAll(this);
  }

  updateView(): void {
    const scene = dungeonScene();
    const bars = scene?.getBoxBarData() ?? {};
    const own = GameModules.ActorModel.actorID;
    // Entities that are currently invisible are left out, as is the player himself.
    const others = [...(scene?.mEntityList.values() ?? [])].filter(
      ({ visible, m_Info: { type, dbid } }) => visible && type === EntityType.DungeonActor && dbid !== own,
    );
    // A player who is not digging has no entry, so barData is undefined and his bar stays hidden.
    this.list.updateData(others.map((entity) => ({ entity, barData: bars[entity.m_Info.dbid ?? ''] })));
    this.empty.visible = !others.length;
  }
}
