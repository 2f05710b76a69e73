/*
 * Holds the farm data received from the server and answers questions about it. `keep` installs a
 * complete set for the player's own farm; later calls replace single plots, robberies and
 * cooldowns. Farms are looked up by `dbid`, either the player's own or the one on display, and an
 * unknown farm gives undefined or a neutral value such as 0. Most derived answers are worked out
 * at call time from this state, the config tables and the server clock, so they need no refresh as
 * time passes. The `timeList` of a target is stored instead and needs `refreshStealTimeList`.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { CardPrivilege, System } from '../../../core/ids';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { GameServer } from '../../../net/clock/GameServer';
import { getPrivilegeAddMaxNum } from '../../../shop/shop/privileges';
import { Card } from '../../../shop/shop/rows';
import type { Stack } from '../../../ui/rows';
import type {
  BuildingLevels,
  BuildingTimes,
  Enemy,
  LandFightEntry,
  LandInfo,
  LandLogEntry,
  MouseInfo,
  Neighbors,
  Steal,
  Steamer,
  Target,
} from '../messages';
import {
  BLOCKS,
  BUILDINGS,
  type Building,
  buildingAttribute,
  FarmAttr,
  FarmItem,
  holdingBack,
  isMagic,
  isResting,
  isSpared,
  isUnlocked,
  type LandBlock,
  MAX_TIRED,
  tiredNow,
} from '../rules';
import type { PlantBuildRow } from '../tables';

/** A player's farm. */
export interface Land {
  dbid: string;
  lv: number;
  buildLv: BuildingLevels;
  blockInfos: LandBlock[];
  /** Name shown above a visited farm. */
  name: string;
  /** Server time in ms at which it was fetched. */
  getTime: number;
}

/** Functions of the open farm window that the model calls. */
export interface FarmScreen {
  playUnlockAni(index: number, done: () => void): void;
  playSeedResultAni(rewardId: number, index: number, oldRewardId: number): unknown;
  playSeedingAni(index: number, done: () => void): void;
  playSpeedUpAni(index: number, done: () => void): void;
}

/**
 * Fallback for a steamer without data: reward 0 makes it count as free in `cookCheck` and as not
 * collectable in `cookRewardCheck`.
 */
const IDLE: Steamer = { finishTime: 0, reward: 0, time: 0 };
export const now = (): number => GameServer.serverTimeMilli;
const tables = () => GameModules.Config;
/** Daily maximum of an item; infinite if the tables have none. */
const dailyMost = (item: FarmItem): number => {
  // Only a missing `dailyItems` table means no limit. An item absent from an existing table gets
  // 0.
  const { dailyItems } = tables().PlantBaseConfig ?? {};
  return dailyItems ? (dailyItems[item] ?? 0) : Number.POSITIVE_INFINITY;
};
const owned = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Edits the list in place and matches by the `index` field, not by array position. An unknown
 * index is appended.
 */
const replace = <One extends { index: number }>(list: One[], one: One): void => {
  const at = list.findIndex(({ index }) => index === one.index);
  if (at < 0) list.push(one);
  else list[at] = one;
};

/** State of the farms as sent by the server, with derived values. */
export class LandState extends BaseSystem {
  /** Whether the automation of the privilege card runs. */
  isLandCardAuto = false;

  protected readonly lands = new Map<string, Land>();
  protected buildUpgrade: BuildingTimes = {};
  protected robList: Steal[] = [];
  protected logs: LandLogEntry[] = [];
  protected fights: LandFightEntry[] = [];
  protected neighbors: Neighbors = { neighbors: [], refreshtime: 0 };
  protected enemies: Enemy[] = [];
  protected steamers: Steamer[] = [];
  protected mice: MouseInfo = { tired: { value: 0, time: 0 }, ratSkin: 0, driveAway: 0 };
  protected cacheOffline: Stack[] = [];
  protected cacheRecover: Stack[] = [];
  protected mainPanel: FarmScreen | null = null;
  protected _curDbid = '';

  /** Items used by a running animation, whose request is not sent yet. */
  private readonly reserved = new Map<number, number>();
  /**
   * Server time in ms at which the wait for each farm ends. `keep` leaves these entries alone, and
   * expired ones simply compare as over.
   */
  private readonly stealCds = new Map<string, number>();

  protected get self(): string {
    return GameModules.ActorModel?.actorID ?? '';
  }

  /**
   * Takes over the arrays of `info` without copying, so later plot updates write into them. No
   * event is sent from here.
   */
  protected keep(info: LandInfo): void {
    this.buildUpgrade = info.buildUpgrade;
    this.robList = info.roblist;
    this.logs = info.loglist;
    this.fights = info.fightLoglist;
    this.neighbors = info.neighbors;
    this.enemies = info.enemys;
    const { lv, buildLv, blockInfo: blockInfos } = info;
    this._curDbid = this.self;
    // Visited farms are dropped as well, so they have to be stored again before their plots can be
    // read.
    this.lands.clear();
    this.lands.set(this.self, { dbid: this.self, lv, buildLv, blockInfos, name: '', getTime: now() });
    this.steamers = info.cookInfo;
    this.mice = { tired: info.tired, ratSkin: info.ratSkin, driveAway: info.driveAway };
    this.cacheOffline = info.cacheOffline;
    this.cacheRecover = info.cacheRecover;
  }

  // ---- farms

  checkIsSelfLand(dbid = this._curDbid): boolean {
    return dbid === this.self;
  }
  getCurDbid = (): string => this._curDbid;
  getLandInfo = (dbid: string): Land | undefined => this.lands.get(dbid);
  getSelfLandInfo = (): Land | undefined => this.lands.get(this.self);
  getCurLandInfo = (): Land | undefined => this.lands.get(this._curDbid);
  getLandBlockInfos = (dbid: string): LandBlock[] | undefined => this.lands.get(dbid)?.blockInfos;
  getLandBlockInfo(dbid: string, index: number): LandBlock | undefined {
    // Searches by field because plot numbers have gaps: the magic plots start at 100.
    return this.getLandBlockInfos(dbid)?.find((block) => block.index === index);
  }
  getSelfLandBlockInfo = (index: number): LandBlock | undefined => this.getLandBlockInfo(this.self, index);
  getCurLandBlockInfo = (index: number): LandBlock | undefined => this.getLandBlockInfo(this._curDbid, index);

  checkCurLandBlockUnlock = (index: number): boolean => isUnlocked(tables(), index, this.getCurLandInfo()?.lv ?? 0);
  checkSelfLandBlockUnlock = (index: number): boolean => isUnlocked(tables(), index, this.getSelfLandLv());
  checkSelfBlockInfo = (index: number): boolean => !!this.getSelfLandBlockInfo(index);
  getSelfLandLv = (): number => this.getSelfLandInfo()?.lv ?? 0;

  /** Replaces a plot of a known farm, and frees the player's mice if they are no longer there. */
  updateLandBlockInfo(dbid: string, block: LandBlock): void {
    const land = this.lands.get(dbid);
    // Must be read before `replace` overwrites the entry, since the checks below compare the old
    // plot with the new one.
    const before = this.getLandBlockInfo(dbid, block.index);
    if (!land) {
      // For a farm that is not stored there is no old plot to compare, so the robbery entry itself
      // tells whether this was the robbed plot.
      if (this.getStealInfo(dbid)?.index === block.index && !block.robber) this.deleteRob(dbid);
      return;
    }
    replace(land.blockInfos, block);
    if (this.checkIsSelfLand(dbid)) {
      // True only on the change from empty to planted; a plot without earlier data counts as
      // empty.
      const isPlanted = (before?.rewardId ?? 0) <= 0 && block.rewardId > 0;
      if (isPlanted && !isMagic(block.index))
        this.mainPanel?.playSeedResultAni(block.rewardId, block.index, block.oldRewardId ?? 0);
      // Runs only when a robber newly appears, not on each further update of a plot that is still
      // being robbed.
      if (block.robber && !before?.robber) GameModules.SystemTipsModel?.setClickSystem(System.Farm, 'robber', false);
    }
    if (before?.robber?.dbid === this.self && !block.robber) this.deleteRob(dbid);
    // Sent after the replacement so that listeners read the new plot. The second argument tells
    // them whether the farm on display changed.
    dispatch(MessageDef.Land_Block_Update, block.index, dbid === this._curDbid);
  }

  setMainPanel(panel: FarmScreen | null): void {
    this.mainPanel = panel;
  }
  getMainPanel = (): FarmScreen | null => this.mainPanel;

  changeDbid(dbid: string): void {
    // Set before the event, because listeners ask for the current farm. Its data may not be stored
    // yet, in which case `getCurLandInfo` gives undefined.
    this._curDbid = dbid;
    dispatch(MessageDef.Land_Change_Dbid);
  }
  returnSelfDbid(): void {
    this.changeDbid(this.self);
  }

  // ---- buildings

  getCurBuildLv = (type: number): number => this.getCurLandInfo()?.buildLv[type] ?? 0;
  getSelfBuildLv = (type: number): number => this.getSelfLandInfo()?.buildLv[type] ?? 0;
  getBuildConfig = (type: number, level: number): PlantBuildRow | undefined =>
    tables().PlantBuildConfig?.[type]?.[level];
  getBuildUpgradeTime = (type: number): number => this.buildUpgrade[type] ?? 0;
  checkBuildIsUpgrading = (type: number): boolean => this.getBuildUpgradeTime(type) > now();
  checkBuildLevelCondition(): { minLv: number } {
    // A building without a level counts as 0, so levels 3, 5 and none give 0.
    return { minLv: Math.min(...BUILDINGS.map(this.getSelfBuildLv)) };
  }
  getCurBuildTotalAttrVal(id: number): number {
    return buildingAttribute(tables(), this.getCurLandInfo()?.buildLv ?? {}, id);
  }
  /** Harvest bonus on the shown farm in 1/10000. The player's own cards count on his own farm only. */
  getHarvestBonus(): number {
    const buildings = this.getCurBuildTotalAttrVal(FarmAttr.Harvest);
    return this.checkIsSelfLand() ? getPrivilegeAddMaxNum(CardPrivilege.Harvest, buildings) : buildings;
  }
  /** Buildings that must be upgraded before this one. */
  getBuildingsBehind = (type: Building): Building[] =>
    holdingBack(tables(), this.getSelfLandInfo()?.buildLv ?? {}, type);

  checkBuildCanUpgrade(type: Building, showTip = false): boolean {
    const level = this.getSelfBuildLv(type);
    // The highest level is recognised by the lack of a next row in the table.
    if (this.checkBuildIsUpgrading(type) || !this.getBuildConfig(type, level + 1)) return false;
    // The price stands in the row of the present level: going from 4 to 5 needs row 5 to exist but
    // costs the `consumes` of row 4.
    const costs = this.getBuildConfig(type, level)?.consumes ?? [];
    return GameModules.ItemModel.checkItemsEnough(costs, showTip) && !this.getBuildingsBehind(type).length;
  }

  // ---- neighbours and robberies

  getNeighborInfo = (): Neighbors => this.neighbors;
  getEnemyList = (): Enemy[] => this.enemies;
  getRobList = (): Steal[] => this.robList;
  getStealInfo = (dbid: string): Steal | undefined => this.robList.find(({ playerinfo }) => playerinfo.dbid === dbid);
  checkIsStealing = (dbid: string): boolean => !!this.getStealInfo(dbid);
  getStealEndTime = (dbid: string): number => this.getStealInfo(dbid)?.finishtime ?? 0;

  protected updateRob(steal: Steal): void {
    // Removing first keeps at most one entry per farm. A count of 0 therefore just ends the
    // robbery.
    this.deleteRob(steal.playerinfo.dbid);
    if (steal.count > 0) this.robList.push(steal);
  }
  protected deleteRob(dbid: string): void {
    const before = this.robList.length;
    // Builds a new array, so a list obtained earlier from `getRobList` does not change. The length
    // comparison avoids an event when nothing was removed.
    this.robList = this.robList.filter(({ playerinfo }) => playerinfo.dbid !== dbid);
    if (before !== this.robList.length) dispatch(MessageDef.Land_Rob_Update);
  }

  checkStealBanRate = (block: LandBlock): boolean => isSpared(tables(), block);
  checkIsInCd = (block: LandBlock): boolean => isResting(tables(), block, now());
  checkCacheStealCd = (dbid: string): boolean => (this.stealCds.get(dbid) ?? 0) > now();
  protected avoid(dbid: string, ms: number): void {
    // `ms` is a duration. Called at 1,000,000 with 5,000, it keeps `checkCacheStealCd` true until
    // just before 1,005,000; a second call replaces the first end time.
    this.stealCds.set(dbid, now() + ms);
  }

  /** Updates the times at which crops of neighbours and enemies can be stolen. */
  refreshStealTimeList(): void {
    const note = (list: Target[], isBanned: (block: LandBlock) => boolean): void => {
      for (const one of list) {
        const blocks = this.getLandBlockInfos(one.playerinfo.dbid);
        // Targets whose farm is not stored keep the `timeList` they had.
        if (!blocks) continue;
        const isWorth = (block: LandBlock): boolean =>
          block.rewardId > 0 && block.curCount > 0 && block.finishTime > 0 && !isBanned(block);
        // Finish times already past are kept too, and stand for crops that are ripe now.
        one.timeList = blocks.filter(isWorth).map(({ finishTime }) => finishTime);
      }
    };
    // The ban rule is not applied to the magic plots of neighbours, whereas for enemies it covers
    // every plot.
    note(this.neighbors.neighbors, (block) => !isMagic(block.index) && this.checkStealBanRate(block));
    note(this.enemies, this.checkStealBanRate);
  }

  // ---- mice

  getFreeMouseCount(): number {
    // Mice out on robberies are still owned, so they are subtracted: 5 owned with robberies of 2
    // and 1 leave 2 free. The result is never negative.
    return Math.max(0, owned(FarmItem.Mouse) - this.robList.reduce((sum, { count }) => sum + count, 0));
  }
  getMouseTired = (): number => tiredNow(tables(), this.mice.tired, now());
  getMaxTired = (): number => MAX_TIRED;
  /**
   * Factor that grows with tiredness: 50 gives 1.5, and rested mice give 1.
   */
  getMouseTiredTimeVal = (): number => 1 + this.getMouseTired() / 100;
  getRatSkin = (): number => this.mice.ratSkin;
  getPlantDriveAwayCnt = (): number => this.mice.driveAway;

  // ---- steamers, records and caches

  getCookInfo = (index: number): Steamer => this.steamers[index] ?? IDLE;
  protected get hasCard(): boolean {
    return !!GameModules.RechargeModel?.checkMonthCard(Card.Land);
  }
  /**
   * Steamer 0 is open to everyone, the others need the card. An uncollected reward keeps a steamer
   * occupied.
   */
  cookCheck = (index: number): boolean => this.getCookInfo(index).reward <= 0 && (index === 0 || this.hasCard);
  cookRewardCheck(index: number): boolean {
    const { reward, finishTime } = this.getCookInfo(index);
    return reward > 0 && finishTime > 0 && finishTime <= now();
  }

  getLogList = (): LandLogEntry[] => this.logs;
  getFightLogList = (): LandFightEntry[] => this.fights;
  getCacheOffline = (): Stack[] => this.cacheOffline;
  getCacheRecover = (): Stack[] => this.cacheRecover;
  haveOfflineReward = (): boolean => this.cacheOffline.length + this.cacheRecover.length > 0;
  hasRobberOnMyLand = (): boolean => !!this.getSelfLandInfo()?.blockInfos.some(({ robber }) => robber);

  // ---- seeds and fertiliser

  getDailySeedMaxCount(): number {
    const more = buildingAttribute(tables(), this.getSelfLandInfo()?.buildLv ?? {}, FarmAttr.DailySeeds);
    return dailyMost(FarmItem.DailySeed) + more;
  }
  getFertilizerMaxCount = (): number => tables().AssetsRefreshConfig?.[FarmItem.Fertilizer]?.countMax ?? 0;
  getFertilizerSpMaxCount = (): number => dailyMost(FarmItem.FriendFertilizer);

  getCacheItemCount = (id: number): number => this.reserved.get(id) ?? 0;
  /**
   * Call with a positive count to reserve and a negative one to release. The floor of 0 means that
   * a release after `clearCacheData` cannot make more items available than are owned.
   */
  changeCacheItem(id: number, count: number): void {
    this.reserved.set(id, Math.max(0, this.getCacheItemCount(id) + count));
  }
  clearCacheData(): void {
    this.reserved.clear();
  }
  /** Number of owned items without those used by a running animation. */
  getAvailable = (id: number): number => owned(id) - this.getCacheItemCount(id);

  /** Empty plots that can be planted with the available seeds. */
  getAllPlantIdxList(seed: number): number[] {
    // An unlocked plot without data counts as empty.
    const isFree = (index: number): boolean =>
      this.checkSelfLandBlockUnlock(index) && (this.getSelfLandBlockInfo(index)?.rewardId ?? 0) <= 0;
    // Available seeds can drop below 0 when reservations exceed the stock, and a negative end
    // would make `slice` cut from the back instead of returning nothing. With 3 seeds and 5 free
    // plots, the first 3 are returned.
    return BLOCKS.filter(isFree).slice(0, Math.max(0, this.getAvailable(seed)));
  }

  /** Distributes fertiliser among the growing plots of one kind: plot → number of items. */
  getOneKeySpeedUpMap(from: number, item: number): Map<number, number> {
    // Growing time in seconds that one item saves. An item missing from the table gives 0 and so
    // an empty map.
    const seconds = tables().PlantBaseConfig?.plantFoodId[item] ?? 0;
    const shares = new Map<number, number>();
    let left = this.getAvailable(item);
    // `from` only selects the group, normal or magic; the distribution begins at the first plot of
    // that group.
    for (const index of isMagic(from) ? [100, 101, 102] : BLOCKS) {
      const block = this.getSelfLandBlockInfo(index);
      if (left <= 0 || !seconds) break;
      if (!this.checkSelfLandBlockUnlock(index) || !block || block.rewardId <= 0 || block.robber) continue;
      // Ripe crops gain nothing, and resting plots are passed over without using up items.
      if (block.finishTime <= now() || this.checkIsInCd(block)) continue;
      // Rounded up so that the crop becomes fully ripe: 3,700 s left at 1,800 s per item needs 3.
      // If only 2 items remain, the plot gets 2 and later plots get none.
      const share = Math.min(left, Math.ceil((block.finishTime - now()) / 1000 / seconds));
      left -= share;
      shares.set(index, share);
    }
    return shares;
  }
}
