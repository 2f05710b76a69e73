/*
 * Answers questions about the player's own home by combining the last data from the server with
 * the config tables. Methods here only read `_homelandInfo`, and while it is null they fall back
 * to values such as 0, -1, null or an empty object. The formulas come from `rules`, and this class
 * supplies the tables, levels and server time. `updateBuildingAttr` has to run after building
 * levels change, because the attribute getters and the material stock read values that it caches.
 */
import { TileMapManager } from '../../../battle/map/tiles/TileMapManager';
import { records } from '../../../core/config/rows';
import { DateUtils } from '../../../core/dates/DateUtils';
import { OfferAttrSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { GameServer } from '../../../net/clock/GameServer';
import type { Stack } from '../../../ui/rows';
import { type ShowData, ShowDataKey } from '../../../ui/spine';
import { type Attributes, addAttributes } from '../../../ui/values/attributes';
import {
  BuildingAttr,
  BuildingType,
  DRAW_ADVERT,
  FREE_DRAWS,
  HomelandConst,
  PLACE_BONUS,
  WORKER,
} from '../HomelandConst';
import type { ExchangeRecord, HomePlayer } from '../messages';
import {
  type BuildingLevels,
  battleAttributes,
  buildingAttributes,
  copiesOf,
  type HomelandCollectInfo,
  type HomelandInfo,
  type HomelandSceneData,
  homeAttributes,
  maxStars,
  piecesFor,
  starList,
  stepOf,
  stockOf,
} from '../rules';
import type { HomeBuildingRow } from '../tables';

const HOUR = 3_600_000;

/** Values that windows and the scene ask about the player's home. `HomelandModel` changes it. */
export class HomelandState extends OfferAttrSystem<Attributes> {
  /** Null until the server has sent it. */
  protected _homelandInfo: HomelandInfo | null = null;
  /**
   * Cache filled by `updateBuildingAttr`, like the three levels below it. The getters do not
   * notice a changed building level until that method has run again.
   */
  protected _buildingAttrMap: Attributes = {};
  protected _geomancyLevel = 0;
  protected _beautyLevel = 0;
  protected _practivalLevel = 0;
  /** Function and production buildings that every home has. */
  protected _spBuildingIds: number[] = [];
  /** True after a whole layout was replaced. The scene must then be built again from the player's data. */
  isNeedRollBackData = false;
  sysConfig = { AreaMaxLv: 0 };

  /**
   * Gives undefined when the table is absent or has no such id, so callers supply their own
   * default.
   */
  protected rowOf = (id: number | string): HomeBuildingRow | undefined =>
    GameModules.Config.HomelandBuildingConfig?.[id];

  // ---- the home

  getHomelandLv = (): number => this._homelandInfo?.lv ?? 0;
  /**
   * Takes the level of the last row, which is the maximum only while the rows are in ascending
   * order of level.
   */
  getMaxHomelandLv = (): number => records(GameModules.Config.HomelandLevelConfig).at(-1)?.level ?? 0;
  getHomelandBuildingLv = (): BuildingLevels => this._homelandInfo?.buildingLv ?? {};
  /**
   * -1 means not owned, because 0 is a valid level of an owned building. With levels { 7: 0 },
   * building 7 gives 0 and is unlocked, while building 8 gives -1 and is not.
   */
  getBuildingLevel = (id: number): number => this._homelandInfo?.buildingLv[id] ?? -1;
  isBuildingUnlock = (id: number): boolean => this.getBuildingLevel(id) >= 0;

  /** Decorations that the player owns. */
  getHaveBuildingList(): number[] {
    return this.getHaveBuildingListBySubType(0);
  }

  /** 0: of all kinds. */
  getHaveBuildingListBySubType(subType: number): number[] {
    // Object keys are strings, so they become numbers before they are returned as ids. Ids without
    // a config row drop out, and only an explicit `isShow` of 0 hides a building; a missing value
    // does not.
    return Object.keys(this.getHomelandBuildingLv())
      .map(Number)
      .filter((id) => {
        const row = this.rowOf(id);
        return row?.type === BuildingType.NORMAL && row.isShow !== 0 && (!subType || row.subType === subType);
      });
  }

  /** The maximum number of copies that can be placed. */
  getBuildingCanBuildCount(id: number): number {
    return copiesOf(GameModules.Config, id, this.getHomelandBuildingLv());
  }

  getBuildingFragmentId = (id: number): number => this.rowOf(id)?.levelUpPiece ?? 0;
  getBuildingUnlockLevel = (id: number): number => this.rowOf(id)?.homelandLevel ?? 0;

  getBuildingListByQuality(quality: number): HomeBuildingRow[] {
    // Rows whose `drawPieces` is 0 or missing are left out, even if type and quality match.
    return records(GameModules.Config.HomelandBuildingConfig).filter(
      ({ type, qualityId, drawPieces }) => type === BuildingType.NORMAL && qualityId === quality && !!drawPieces,
    );
  }

  // ---- stars and pieces

  createStarList = starList;
  getBuildingMaxLevel = (id: number): number => maxStars(GameModules.Config, id);
  getBuildingStarFragment = (id: number, level: number): number => piecesFor(GameModules.Config, id, level);
  getBuildingMaxStarFragment = (id: number): number => this.getBuildingStarFragment(id, this.getBuildingMaxLevel(id));

  // ---- attributes of decorations

  createBuildingAttrMap = (buildingLv: BuildingLevels): Attributes => homeAttributes(GameModules.Config, buildingLv);
  /**
   * Reads the cached map, not the current building levels. An attribute that no building gives
   * counts as 0.
   */
  getBuildingAttr = (attribute: number): number => this._buildingAttrMap[attribute] ?? 0;
  getProsperityNum = (): number => this.getBuildingAttr(BuildingAttr.PROSPEROUS);
  getGeomancyLv = (): number => this._geomancyLevel;
  getBeautyLv = (): number => this._beautyLevel;
  getPractivalLv = (): number => this._practivalLevel;

  /**
   * The map must be replaced first, because `getBuildingAttr` reads it for the three levels that
   * follow. Each level's former value goes back into `stepOf` as its last argument, so a level
   * must not be reset before this call.
   */
  updateBuildingAttr(): void {
    const { HomelandStatueConfig, HomelandPracticalityConfig, HomelandBeautyConfig } = GameModules.Config;
    const { GEOMANCY, PRACTICAL, BEAUTILFUL } = BuildingAttr;
    this._buildingAttrMap = this.createBuildingAttrMap(this.getHomelandBuildingLv());
    this._geomancyLevel = stepOf(HomelandStatueConfig, this.getBuildingAttr(GEOMANCY), this._geomancyLevel);
    this._practivalLevel = stepOf(HomelandPracticalityConfig, this.getBuildingAttr(PRACTICAL), this._practivalLevel);
    this._beautyLevel = stepOf(HomelandBeautyConfig, this.getBuildingAttr(BEAUTILFUL), this._beautyLevel);
  }

  // ---- attributes of the player

  getAttrs(): Attributes {
    // Calculated anew on each call, so keep the result in a variable when several attributes are
    // needed.
    return this._homelandInfo ? battleAttributes(GameModules.Config, this._homelandInfo) : {};
  }

  /** The bonus in 1/10000 for a building's attributes, depending on its type of tile. */
  getBuildingAttrMult(id: number): number {
    const all = this.getAttrs();
    // Bonuses of several tile types add up: 300 for one and 200 for another give 500, which is 5%.
    // A type without a bonus adds 0.
    return (this.rowOf(id)?.placeType ?? []).reduce((sum, place) => sum + (all[PLACE_BONUS[place]] ?? 0), 0);
  }

  /** The attributes of a building. `withBonus` includes the bonus for its type of tile. */
  getBuildingBattleAttr(id: number, level: number, withBonus = false): Attributes {
    const own = buildingAttributes(GameModules.Config, id, level);
    // A bonus of 500 gives the factor 1 + 500 / 10000 = 1.05. The empty object is the target of
    // the sum, so that `own` is not used as one.
    return withBonus ? addAttributes({}, own, 1 + this.getBuildingAttrMult(id) / 10_000) : own;
  }

  // ---- materials

  getResBuildingCfg(id: number) {
    // Looked up by building and then by its current level. A building that is not owned is looked
    // up with level -1.
    return GameModules.Config.HomelandBuildngResourceConfig?.[id]?.[this.getBuildingLevel(id)];
  }

  /**
   * Undefined both before the server data arrives and when the building has no entry.
   * `getNowResBuildingCount` passes that on to `stockOf` as it is.
   */
  getCollectInfo(id: number): HomelandCollectInfo | undefined {
    return this._homelandInfo?.collects.find((info) => info.id === id);
  }

  getNowResBuildingCount(id: number): number {
    // Server time keeps the stock independent of the clock of the device. The stock also depends
    // on the cached `_practivalLevel`.
    const now = GameServer.serverTimeMilli;
    const level = this.getBuildingLevel(id);
    return stockOf(GameModules.Config, this.getCollectInfo(id), level, this._practivalLevel, now);
  }

  /** Whether enough material is available to tell the player about it. */
  checkIsPopIncome(): boolean {
    const { HomelandBuildingConfig, HomelandBaseConfig } = GameModules.Config;
    // The setting is in 1/10000: 5000 gives a share of 0.5, so a building that holds at most 200
    // counts from 100. A missing setting gives the share 0, which an owned building reaches even
    // when it is empty.
    const share = (HomelandBaseConfig?.incomeShow ?? 0) / 10_000;
    return records(HomelandBuildingConfig).some(({ id, type }) => {
      if (type !== BuildingType.RESOURCE) return false;
      // Buildings that the player does not own yet hold nothing.
      const most = this.getResBuildingCfg(id)?.materialMax ?? 0;
      // Without the test for `most > 0`, a building that is not owned would pass as 0 >= 0.
      return most > 0 && this.getNowResBuildingCount(id) >= most * share;
    });
  }

  /**
   * One worker is available without any item, so 2 items make 3 workers.
   */
  getWorkerCount = (): number => GameModules.ItemModel.GetItemCount(WORKER) + 1;
  getWorkerCountInUse = (): number =>
    this._homelandInfo?.collects.filter(({ upgradeTime }) => upgradeTime > 0).length ?? 0;

  // ---- visitors, likes, exchanges, clues

  getVisitorMap = (): Record<number, Stack[]> => this._homelandInfo?.visitorMap ?? {};
  getHomelandLikeCount = (): number => this._homelandInfo?.likeCount ?? 0;
  getIsLike = (playerId: string): boolean => !!this._homelandInfo?.dailyLike.includes(playerId);
  /**
   * False while there is no data, because undefined is not 0. Only a list that has arrived and is
   * empty counts as the first like.
   */
  getIsDaliyFirstLike = (): boolean => this._homelandInfo?.dailyLike.length === 0;
  /**
   * Without home data the limit is not reached. With data but without the setting, the limit is 0
   * and is reached at once.
   */
  getIsLikeLimit = (): boolean =>
    !!this._homelandInfo &&
    this._homelandInfo.dailyLike.length >= (GameModules.Config.HomelandBaseConfig?.praiseCountMax ?? 0);

  isResonaceActivate = (bond: number): boolean => !!this._homelandInfo?.fetters.includes(bond);

  getExchangeRecords = (): ExchangeRecord[] => this._homelandInfo?.exchangeRecords ?? [];
  getTodayExchangeCount = (): number =>
    this.getExchangeRecords().filter(({ time }) => DateUtils.isSameDay(time, GameServer.serverTimeMilli)).length;

  /** The building or quality of the wished clue. A quality stands for any building of it. */
  getClueWishId = (): number =>
    this._homelandInfo?.wishId || (GameModules.Config.HomelandBaseConfig?.beautyWishQuality ?? 0);
  getUnlocCluekMap = (): Record<number, number> => this._homelandInfo?.unlockClues ?? {};

  // ---- draws

  getFreeRaffleCount(): number {
    const all = GameModules.Config.HomelandBaseConfig?.drawFreeCount ?? 0;
    // The item counts free draws already used: 3 a day with 1 used leaves 2. The lower bound
    // prevents a negative number if more were used than the config now allows.
    return Math.max(0, all - GameModules.ItemModel.GetItemCount(FREE_DRAWS));
  }

  /** Whether the player can still get a ticket for an advert today. */
  checkAdRaffleCount(): boolean {
    const { AdModel: adverts } = GameModules;
    // The first operand is false when the advert model is missing, which keeps the second from
    // reading a method of undefined.
    return !!adverts?.hasAdverts() && adverts.getAdLastCount(DRAW_ADVERT) > 0;
  }

  /** The points of this month's lucky figure. */
  getHomelandLuckyDrawData() {
    // Shifting by 8 hours and reading the UTC month gives the month in UTC+8, whatever the time
    // zone of the device. At 17:00 UTC on the last day of January it is already February there:
    // month index 1, plus 1, gives the key 2.
    const month = new Date(GameServer.serverTimeMilli + 8 * HOUR).getUTCMonth() + 1;
    return GameModules.Config.HomelandDrawLuckConfig?.[month]?.anchor ?? null;
  }

  // ---- blessings

  getPrayId = (): number => Math.floor((this._homelandInfo?.prayBuff ?? 0) / 100);
  /**
   * The number holds the blessing times 100 plus a home level, so 312 is blessing 3 at level 12.
   */
  getLastPrayId = (): number => Math.floor((this._homelandInfo?.lastPrayBuff ?? 0) / 100);
  /**
   * The last two digits of the same number, so levels up to 99 fit. Without home data the answer
   * is 1, not 0.
   */
  getLastPrayHomelandLv = (): number => (this._homelandInfo ? this._homelandInfo.lastPrayBuff % 100 : 1);
  getPrayAttrs = (): Attributes => this._homelandInfo?.prayAttrs ?? {};

  // ---- the scene

  getMapNameById = (map: number): string | undefined => GameModules.Config.TileSceneConfig?.[map]?.mapfilename;
  /**
   * Tile maps are registered by file name, so the id is translated to the name first.
   */
  protected mapOf = (map: number) => TileMapManager.mapConfig.get(this.getMapNameById(map) ?? '');

  /**
   * The layout, building levels and visitors are the same objects as in `_homelandInfo`, not
   * copies. Changing them through the result changes the player's data as well.
   */
  getMyMapSceneData(): HomelandSceneData | null {
    const home = this._homelandInfo;
    if (!home) return null;
    const { ActorModel, PlayerInfoModel } = GameModules;
    const { lv, areaLv, mapId, layout, buildingLv, likeCount, visitorMap } = home;
    return {
      playerId: ActorModel.actorID,
      playerName: PlayerInfoModel.playerInfo?.name ?? '',
      playerLv: PlayerInfoModel.playerInfo?.level ?? 1,
      serverName: UserInfo.ServerName,
      ...{ lv, areaLv, mapId, layout, buildingLv, likeCount, visitorMap },
      mapName: this.getMapNameById(mapId),
      isSelf: true,
    };
  }

  /** The appearance of a player in a home: on a small cloud, unless his suit does not allow it. */
  CreateHomelandShowData(info: Partial<HomePlayer>): ShowData {
    const look: ShowData = GameModules.FashionModel.CreteShowDataByInfo(info);
    // No suit counts as 0 and gets the cloud. A suit above 0 keeps its own look unless it is in
    // the list, and the cloud goes into a copy, so `look` stays as it was.
    const suit = look[ShowDataKey.suitId] ?? 0;
    if (suit > 0 && !HomelandConst.SP_SUIT_SHOW_MOUNT_LIST.includes(suit)) return look;
    return { ...look, [ShowDataKey.sword]: HomelandConst.MOUNT_APPEARANCE_ID };
  }
}
