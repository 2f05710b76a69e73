/*
 * Holds the client's picture of one dungeon floor and sends the player's requests about it:
 * transfers, boxes and rankings. A floor push replaces the whole snapshot in `floorInfo`, after
 * the parse methods have joined its monsters, boxes and robots with config or player data. Later
 * changes to those lists are parsed too but go straight to the map scene, while boss pushes are
 * merged into the snapshot and announced by events. Scene and snapshot can name different floors
 * during a change, so `getCurFloorInfo` gives data only when they agree.
 */
import { MapEntityStatus } from '../../battle/entity/MapEntityStatus';
import { getcurData } from '../../battle/map/rounds';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { tip } from '../../core/text/words';
import { GameServer } from '../../net/clock/GameServer';
import { type PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { DungeonPlayer } from './DungeonPlayer';
import { fervour, floorOfMap, placeOf } from './floor';
import {
  type BossRanking,
  Daily,
  type DungeonBoxState,
  type DungeonMonsterState,
  type DungeonPerson,
  type DungeonRobotState,
  type FloorChange,
  type FloorState,
} from './messages';
import { type DungeonBoxRecord, type DungeonMonsterRecord, type DungeonRobotRecord, dungeonScene } from './scene';

type Info = Pick<FloorState, 'bossInfo' | 'bossDamage' | 'bossRank' | 'petSoulBoss'> & {
  monsters: DungeonMonsterRecord[];
  boxes: DungeonBoxRecord[];
  robots: DungeonRobotRecord[];
  catches: FloorState['catches'];
};

const OPEN_REFUSALS: Record<number, number> = {
  1: 30036909, // 今日开启宝箱的次数已用完
  2: 30036845, // 这只宝箱已被别人打开
  3: 30036910, // 有人正在开启这只宝箱
  4: 30036877, // 你正在战斗
  5: 30036908, // 距离太远
  6: 30036875, // 你正在休养，无法行动
};

/**
 * The codes differ from those in `OPEN_REFUSALS`: 2 gives the tip that is listed there under 6, so
 * the two tables cannot be shared.
 */
const ROB_REFUSALS = { 1: 30036874, 2: 30036875, 3: 30036876, 4: 30036877, 5: 30036908, 6: 30036912 };

/** The floor that the player is on: its monsters, boxes, robots and boss. */
export abstract class DungeonFloorModel extends DungeonPlayer {
  floorInfo: { floor: number; floorInfo: Info } | undefined;
  private readonly floorRankInfo: Record<number, DungeonPerson[]> = {};
  private readonly floorRankUpdateInterval = 10_000;
  private readonly floorRankUpdateTimeStamp: Record<number, number> = {};
  private bosses: PushOf<typeof PushId.dungeonBosses> = { bosses: {}, nextTime: 0 };
  private bossRanking: BossRanking | undefined;

  /** The floor that the player sees. Outside the dungeon: the last one. */
  getCurFloor(): number {
    // The open map decides, because the floor push may lag behind it. Floor 1 is the answer if
    // there is neither a map nor a snapshot.
    const scene = dungeonScene();
    return scene ? floorOfMap(scene.mMapId) : (this.floorInfo?.floor ?? 1);
  }

  /** Data of the current floor. It may arrive some time after the player. */
  getCurFloorInfo(): Info | undefined {
    // During a change the snapshot still describes the old floor, so the comparison gives
    // undefined instead of the wrong monsters or boss. With no map open, both sides come from the
    // snapshot and its data stays readable.
    return this.floorInfo?.floor === this.getCurFloor() ? this.floorInfo.floorInfo : undefined;
  }

  isFloorUnlock(floor: number): boolean {
    return GameModules.UnlockSystem.isSystemUnlock(floor === 2 ? System.SecondDungeon : System.Dungeon);
  }

  /** Returns the floor whose required bloodline is compared with the player's. */
  getFloorUnlcokFloor(): number {
    return this.getCurFloor();
  }

  /** Position of a monster of this kind on the current floor. */
  getTrackMonsterPos(monster: number): XY | undefined {
    return GameModules.Config.DungeonMonsterTypeConfig?.[this.getCurFloor()]?.[monster]?.position[0];
  }

  /** Strongest players on a floor. Requests new data after some time and dispatches an event when it arrives. */
  getFloorRank(floor: number): readonly DungeonPerson[] {
    const now = GameServer.serverTimeMilli;
    // A floor that was never asked for counts as stamped at 0, so its first call sends a request.
    // After a request at 50,000 ms, a call at 59,999 only reads the stored list, and one at 60,000
    // asks again.
    if (now - (this.floorRankUpdateTimeStamp[floor] ?? 0) >= this.floorRankUpdateInterval) {
      // Stamped when asking, not when the answer comes, so a view that calls this repeatedly sends
      // no second request within the interval. A failed request also waits for it to pass.
      this.floorRankUpdateTimeStamp[floor] = now;
      this.ask(RequestId.dungeonFloorRank, { floor }, {}, ({ ranklist }) => {
        this.floorRankInfo[floor] = ranklist;
        dispatch(MessageDef.DUNGEON_TRANSFER_VIEW_UPDATE);
      });
    }
    return this.floorRankInfo[floor] ?? [];
  }

  /** Changes the floor. The scene changes when the server has confirmed it. */
  sendTransferFloor(mapId: number, failed?: () => void): void {
    this.askOnce(RequestId.dungeonTransfer, { mapId }, {}, undefined, (why) => why !== 'silent' && failed?.());
  }

  // ---- data from the server

  protected onFloorInfo({ floor, floorInfo }: PushOf<typeof PushId.dungeonFloor>): void {
    // Must be read before the snapshot is replaced below. The first push also counts as a change,
    // since undefined differs from any floor.
    const isElsewhere = this.floorInfo?.floor !== floor;
    this.floorInfo = {
      floor,
      floorInfo: {
        ...floorInfo,
        monsters: floorInfo.monsters.map((monster) => this.parseMonsterData(monster, floor)),
        boxes: floorInfo.boxes.map((box) => this.parseBoxData(box)),
        robots: floorInfo.robots.map((robot) => this.parseRedNameRobotData2(robot, floor)),
      },
    };
    // Both events follow the assignment, so their listeners read the new snapshot. A repeated push
    // for the same floor sends only this first one.
    dispatch(MessageDef.DUNGEON_FLOOR_UPDATE);
    if (isElsewhere) dispatch(MessageDef.DUNGEON_FLOOR_CHANGEDE);
  }

  /** Passes changes to the map. The stored lists keep the state at the player's arrival. */
  protected sc_dungeon_floor_info_update({ monsters = [], boxes = [], robots = [], catches = [] }: FloorChange): void {
    const scene = dungeonScene();
    // The floor for the config lookups comes from the snapshot, so changes that arrive before the
    // first floor push are dropped.
    const floor = this.floorInfo?.floor;
    if (!scene || !floor) return;
    for (const monster of monsters) scene.reFreshMonster(this.parseMonsterData(monster, floor));
    for (const box of boxes) scene.RefreBox(this.parseBoxData(box));
    for (const robot of robots) scene.reFreshRedNameRobat(this.parseRedNameRobotData(robot, floor));
    for (const attempt of catches) scene.reFreshCatch(attempt);
  }

  private parseMonsterData(monster: DungeonMonsterState, floor: number): DungeonMonsterRecord {
    const { Config } = GameModules;
    const place = placeOf(Config, floor, monster);
    return { ...monster, ...place, petSoulQuality: Config.PetSoulConfig?.[place.petSoulID]?.quality ?? 1 };
  }

  private parseBoxData(box: DungeonBoxState): DungeonBoxRecord {
    return { ...box, isSelf: box.playerId === GameModules.ActorModel.actorID };
  }

  private parseRedNameRobotData(robot: DungeonRobotState, floor: number): DungeonRobotRecord {
    const { DungeonRobotMoveConfig, DungeonSinRobotConfig, DungeonSinConfig } = GameModules.Config;
    const star = DungeonSinRobotConfig?.[robot.id]?.star ?? 0;
    // If several rows share the star, the last one supplies `sinMin`. Without a matching row,
    // `pkValue` and `pkStar` both fall back to 0.
    const sin = records(DungeonSinConfig).findLast((level) => level.star === star);
    return {
      ...robot,
      pathNodes: DungeonRobotMoveConfig?.[floor]?.[robot.pathId]?.movePoint ?? [],
      showInfo: GameModules.FashionModel.CreateDungeonRobotShowInfo(robot.id),
      pkValue: sin?.sinMin ?? 0,
      pkStar: sin ? star : 0,
    };
  }

  /** Like `parseRedNameRobotData`, with the current position on the robot's route. A fighting or defeated robot does not move. */
  private parseRedNameRobotData2(robot: DungeonRobotState, floor: number): DungeonRobotRecord {
    const record = this.parseRedNameRobotData(robot, floor);
    // One clock reading serves both the position and the stored `time`, so the two describe the
    // same moment. Change pushes use the plain record without this step.
    const time = GameServer.serverTimeMilli;
    return robot.status === MapEntityStatus.None ? { ...record, ...getcurData(record, time), time } : record;
  }

  // ---- boxes

  protected sc_dungeon_box_create({ box }: { box: DungeonBoxState }): void {
    dungeonScene()?.createBox(this.parseBoxData(box));
    dispatch(MessageDef.DUNGEON_BOX_TIP_UPDATE);
  }

  protected sc_dungeon_box_reward({ rewardInfo }: PushOf<typeof PushId.dungeonBoxReward>): void {
    this.addDailyRecords(Daily.Boxes, 1);
    GetRewardView.Open(rewardInfo);
  }

  /** If the request is refused, the reply contains the current state of the box. */
  sendOpenBox(mapId: number, boxId: number): void {
    // The handler looks up the refusal itself and then still reads `box`, so one reply can both
    // tell the player the reason and correct the box on the map.
    this.askOnce(RequestId.dungeonOpenBox, { mapId, boxId }, null, ({ result, box }) => {
      if (OPEN_REFUSALS[result]) tip(OPEN_REFUSALS[result]);
      if (box) dungeonScene()?.RefreBox(this.parseBoxData(box));
    });
  }

  sendRobBox(mapId: number, boxId: number): void {
    this.askOnce(RequestId.dungeonRobBox, { mapId, boxId }, ROB_REFUSALS);
  }

  sendCancleBox(mapId: number, boxId: number): void {
    this.askOnce(RequestId.dungeonCancelBox, { mapId, boxId });
  }

  // ---- the boss

  protected sc_dungeon_boss_create({ floor, ...boss }: PushOf<typeof PushId.dungeonBoss>): void {
    const scene = dungeonScene();
    // The snapshot holds one floor, so a boss of another floor must not be merged into it.
    if (!scene || this.floorInfo?.floor !== floor) return;
    Object.assign(this.floorInfo.floorInfo, boss);
    scene.InitLeaderBoss(true);
    dispatch(MessageDef.DUNGEON_LEADER_BOSS_CREATE);
    dispatch(MessageDef.DUNGEON_LEADER_BOSS_INFO);
  }

  protected sc_dungeon_all_floor_boss_refresh(bosses: PushOf<typeof PushId.dungeonBosses>): void {
    this.bosses = bosses;
    dispatch(MessageDef.DUNGEON_BOSS_TIP_UPDATE);
  }

  protected onBossDead({ floor = this.floorInfo?.floor }: PushOf<typeof PushId.dungeonBossDead>): void {
    const { bossInfo } = this.floorInfo?.floorInfo ?? {};
    if (this.floorInfo?.floor !== floor || !bossInfo) return;
    // The record is kept with 0 health instead of being removed: `getFloorBoss` then reports no
    // boss, while the other boss data stays readable.
    bossInfo.hp = 0;
    dispatch(MessageDef.DUNGEON_CLEAR_LEADER_BOSS);
    dispatch(MessageDef.DUNGEON_LEADER_BOSS_INFO);
  }

  protected sc_dungeon_boss_hp_update(news: PushOf<typeof PushId.dungeonBossHp>): void {
    const info = this.floorInfo?.floorInfo;
    if (!info?.bossInfo) return;
    const { bossDamage, bossRank, ...boss } = news;
    Object.assign(info, { bossDamage, bossRank });
    Object.assign(info.bossInfo, boss);
    dispatch(MessageDef.DUNGEON_LEADER_BOSS_INFO);
    dispatch(MessageDef.DUNGEON_BOSS_RANK_UPDATE);
  }

  /** Id of the current boss of a floor; 0 for none. */
  getFloorBoss(floor: number): number {
    const isHere = !!dungeonScene() && floor === this.getCurFloor();
    // On the player's own floor the boss record overrides the pushed list, because a death sets
    // `hp` there and leaves the list alone. If the list says boss 7 for this floor and its record
    // has `hp` 0, the result is 0, not 7. Other floors, and a floor without a record, use the
    // list.
    const boss = isHere ? this.getCurFloorInfo()?.bossInfo : undefined;
    if (boss) return boss.hp > 0 ? boss.id : 0;
    return this.bosses.bosses[floor] ?? 0;
  }

  ifHaveBoss = (): boolean => this.getFloorBoss(this.getCurFloor()) > 0;
  /** The time of the next bosses in seconds. */
  GetBossNextTime = (): number => this.bosses.nextTime;

  /** Skill id of the bonus that grows with the duration of a boss fight. */
  getBossChallengeBuff(): number {
    const since = this.getCurFloorInfo()?.bossInfo?.since ?? 0;
    // `since` is in ms and `fervour` gets seconds: a fight begun 90,000 ms ago passes 90. No boss,
    // no start time or no base table gives 0.
    return since && this.base ? fervour(this.base, (GameServer.serverTimeMilli - since) / 1000) : 0;
  }

  sendBossRankInfo(floor: number): void {
    this.ask(RequestId.dungeonBossRank, { floor }, {}, (ranking) => {
      this.bossRanking = ranking;
      dispatch(MessageDef.DUNGEON_BOSS_RANK_VIEW_UPDATE);
    });
  }

  getBossRankInfo(): BossRanking | undefined {
    return this.bossRanking;
  }
}
