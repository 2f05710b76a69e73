/*
 * Shows who is wanted and who has been caught, and starts the pursuit of a chosen target. The
 * panel merges four sources into one kind of row: wanted players present in the scene, living
 * robots of the scene, robots on other unlocked floors, and the executed list. It draws at once
 * from what the model holds and again when an update arrives, while requests to the server are
 * limited by time. A row's floor is set only for targets elsewhere, and it decides both the text
 * of the row and what tracking does.
 */
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GameServer } from '../../../net/clock/GameServer';
import { closeWindow } from '../../../ui/entries';
import { openWindow } from '../../../ui/windows';
import { headOf } from '../../base/PlayerTile';
import type { DungeonMapRaid } from '../map/DungeonMapRaid';
import type { WantedPerson } from '../messages';
import { dungeonScene, personOf } from '../scene';

const TITLE = 30036819; // 追捕
const GUILT = 30036820; // 罪名：{0}
const BEATEN_BY = 30036821; // 已伏法，出手者：
/** Minimum number of rows in a non-empty list. */
const LEAST_ROWS = 4;
const FADED = 0xc1b9aa;
const HEAD = 102;

interface Row {
  info?: WantedPerson;
  isKill?: boolean;
  killName?: string;
  /** Floor, if it is another one. */
  floor?: number;
}

export interface DungeonWantedTaskItem extends DungeonWantedTaskItemSkin {}
/** Row of a wanted player or robot. */
export class DungeonWantedTaskItem extends ItemRenderer<Row> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnTrack.addClickEvent(() => {
      const { floor, info } = this.data;
      GameModules.DungeonRaidModel.hunted = info?.dbid ?? '';
      // No floor means that the target is on the current one, so the map is enough. Otherwise the
      // window closes and the scene takes the player to the other floor.
      if (!floor) {
        openWindow('DungeonBigMapView');
        return;
      }
      closeWindow('DungeonTaskMainWin');
      (dungeonScene() as DungeonMapRaid | undefined)?.travelTo(floor, 'isWaitForChasing');
    });
  }

  protected override dataChanged(): void {
    const { info, isKill = false, killName = '', floor = 0 } = this.data;
    this.currentState = !info ? 'empty' : isKill ? 'beaten' : 'free';
    // Filler rows have no info; the 'empty' state set above is all they need.
    if (!info) return;
    const { DungeonRaidModel: model, Config } = GameModules;
    const { star = 0, sinDesc = 0 } = Config.DungeonSinConfig?.[model.getPkLvByVal(info.pkValue)] ?? {};
    this.playerIcon.data = headOf(info);
    this.playerName.data = { nameStr: info.name, job: info.kungfuId };
    this.powerCell.setValue(info.power ?? 0);
    this.labStars.text = '★'.repeat(star);
    const place = Config.DungeonFloorConfig?.[floor]?.floorName;
    this.labSin.text = place ? say('现在{0}', text(place)) : text(GUILT, text(sinDesc));
    this.labCompleteDesc.text = `${text(BEATEN_BY)}\n${killName}`;
    this.groupContent.tint = isKill ? FADED : 0xffffff;
  }
}

function robotRow(robot: MapEntity): Row {
  const { handle, pkValue = 0 } = robot.m_Info;
  // The entity's handle is a string, so the id is converted before the comparison. A robot without
  // a match still gets a row, and its power is then displayed as 0.
  const state = GameModules.DungeonRaidModel.getCurFloorInfo()?.robots.find(({ id }) => String(id) === handle);
  return { info: { ...personOf(robot), power: state?.power, pkValue } };
}

/** Wanted robots on other accessible floors. */
function elsewhere(): Row[] {
  const { DungeonRaidModel: model, Config, FashionModel } = GameModules;
  return Object.entries(Config.DungeonSinRobotConfig ?? {}).flatMap(([id, row]) => {
    // Robots of the current floor are left out because the panel takes them from the scene, where
    // their status is known. An empty array makes flatMap drop the entry.
    if (!row?.floor || row.floor === model.getCurFloor() || !model.isFloorUnlock(row.floor)) return [];
    const look = FashionModel.CreateDungeonRobotShowInfo(Number(id));
    // The table gives robots a star count but no guilt, while the row derives its stars from
    // pkValue. The lower limit of a matching level serves as that value; if several levels share
    // the star count, the last in table order is used.
    const sin = records(Config.DungeonSinConfig).findLast(({ star }) => star === row.star);
    if (!look) return [];
    const { name, kungfuId, fashionMap } = look;
    const info = {
      dbid: id,
      name,
      level: row.robotLv,
      avatar: fashionMap?.[HEAD],
      kungfuId,
      power: row.combatPower,
      pkValue: sin?.sinMin ?? 0,
    };
    return [{ floor: row.floor, info }];
  });
}

export interface DungeonWantedTaskPanel extends DungeonWantedTaskPanelSkin {}
/** List of wanted and caught players on this floor. */
export class DungeonWantedTaskPanel extends BaseView {
  static override NAME = TITLE;
  /** Static, since pages are recreated with their window. */
  private static RankUpdateTimeStamp = 0;
  private readonly RankUpdateInterval = 5000;

  protected override OnOpen(): void {
    const { DungeonRaidModel: model } = GameModules;
    const now = GameServer.serverTimeMilli;
    this.observe(MessageDef.DUNGEON_WANTED_UPDATE, this.draw);
    // Opened at 10000 ms and again at 13000, the panel reuses the list, as 3000 is below the
    // interval; at 15000 it asks again. Without any list in the model it asks regardless of the
    // time.
    if (now - DungeonWantedTaskPanel.RankUpdateTimeStamp >= this.RankUpdateInterval || !model.getWantedInfo()) {
      DungeonWantedTaskPanel.RankUpdateTimeStamp = now;
      model.sendWantedList();
    }
    this.draw();
  }

  private draw(): void {
    const wanted = GameModules.DungeonRaidModel.getWantedInfo();
    const scene = dungeonScene() as DungeonMapRaid | undefined;
    if (!wanted) return;
    const most = GameModules.Config.DungeonBaseConfig?.sinBoardNumber ?? 0;
    const players: Row[] = wanted.wantedList.filter(({ dbid }) => scene?.GetEntity(dbid)).map((info) => ({ info }));
    const robots = [...(scene?.mRobotList.values() ?? [])]
      .filter(({ mNowStatus }) => mNowStatus !== MapEntityStatus.Dead)
      .map(robotRow);
    // Outlaws get only the places that players leave: with a maximum of 20 and 6 players, at most
    // 14, those of this floor first. Math.max matters because a negative end would make slice
    // count from the back and keep rows. Caught people are added later and don't count towards the
    // maximum.
    const outlaws = [...robots, ...elsewhere()].slice(0, Math.max(0, most - players.length));
    const caught = wanted.executedList.map(({ killer, monsterId, ...info }): Row => {
      const monster = GameModules.Config.MonsterConfig?.[monsterId]?.monsterName ?? 0;
      // A named killer takes precedence; the monster's name is used only when there is none and
      // the monster id is positive.
      return { info, isKill: true, killName: killer || (monsterId > 0 ? text(monster) : '') };
    });
    const rows = [...players, ...outlaws, ...caught];
    // Two rows gain two fillers, but an empty list stays empty so that the notice below can
    // appear.
    while (rows.length && rows.length < LEAST_ROWS) rows.push({});
    this.list.updateData(rows);
    this.groupEmpty.visible = !rows.length;
  }
}
