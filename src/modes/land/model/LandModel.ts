/*
 * Keeps the farm in step with the server and runs it for the player while the automation is on.
 * Pushes and replies change the state inherited from LandState, and events then tell the views
 * about it. onPlantInfo stores the complete farm and starts the timer, whose ticks ask the server
 * to settle what is due, cook and steal automatically, and drop robberies that ended without news.
 * Automatic stealing goes through neighbours and enemies, at most one per tick, using cached farms
 * that are fetched when missing or too old.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Help } from '../../../guild/support/rules';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { PushId, type ReplyOf, RequestId } from '../../../net/protocol/messages';
import { Card } from '../../../shop/shop/rows';
import { afterFight } from '../../../ui/interruptions';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../../ui/rows';
import { mergeStacks } from '../../../ui/rows';
import { priceOf } from '../../../ui/trade/buying';
import { openWindow } from '../../../ui/windows';
import type {
  BuildingLevels,
  BuildingTimes,
  Enemy,
  LandFightEntry,
  LandInfo,
  LandLogEntry,
  MouseInfo,
  Neighbors,
  Target,
} from '../messages';
import {
  ALL_BLOCKS,
  type Building,
  FarmItem,
  isMagic,
  isUnlocked,
  type LandBlock,
  type LandPlayer,
  MAGIC_BLOCKS,
  protectedUntil,
} from '../rules';
import { type Land, LandState, now } from './LandState';

const ONE_PLOT_ONLY = 30031945; // 你的灵鼠正在这里的另一块田上
const LEAVE_SOME = 30031940; // 主人所剩不多，留一些吧
const NO_MICE = 30031973; // 空闲的灵鼠不够
const PROTECTED = 30031999; // 刚刚成熟，仍有灵阵守护
const TOO_LATE = 30031987; // 来晚了一步
const ASKED = () => say('已向盟友求助');

/**
 * Results of landRob that get their own tip in a manual robbery. Result 1 is handled without one.
 */
const [GONE, STILL_PROTECTED] = [2, 9];
const BUILDING_ADVERT = 5;
/** Cached farms older than this time in ms are requested again. A refused farm is not requested for the same time. */
const FRESH = 300_000;
/** A finished robbery without a server message is removed after this time in ms. */
const STALE = 3000;
const CHECK_WARNING = 600_000;
const TICK_FRAMES = 60;

const note = (text: string, record: unknown): void => console.debug(`LandModel => ${text}`, record);
/**
 * Read anew on each call, so a changed option takes effect at the next tick or request.
 */
const settings = () => registry.get('OpenBoxAutoSettingModel')!.autoConfig;

/** The farm with its crops, robberies and automatic actions. */
export class LandModel extends LandState {
  /**
   * Position of stealCheck in the neighbours followed by the enemies. With 5 neighbours and 2
   * enemies, 0 to 4 are neighbours, 5 and 6 enemies, and 7 is past the end and leads to a refresh.
   */
  private cursor = 0;
  /**
   * Time in ms of the last automatic steal check; -1 if there was none since the last complete
   * farm message.
   */
  private lastStealCheck = -1;
  /** Loot of mice that came back while the farm was closed. */
  loot: Stack[] = [];
  /** Whether some of them came back without loot. */
  private isEmptyHanded = false;
  /**
   * The complete farm can arrive more than once, but the timer must be started only once, or each
   * tick's work would be done several times.
   */
  private isTicking = false;
  /** Whether the player has stopped the automation. */
  private isStopped = false;

  constructor() {
    super();
    this.regNetMsg(PushId.land, this.onPlantInfo);
    this.regNetMsg(PushId.landBlock, this.onPlantBlockUpdate);
    this.regNetMsg(PushId.landLevel, this.onPlantLvUpdate);
    this.regNetMsg(PushId.landLog, this.onAddLog);
    this.regNetMsg(PushId.landEnemies, this.onPlantEnemyUpdate);
    this.regNetMsg(PushId.landFightLog, this.onAddFightLog);
    this.regNetMsg(PushId.landRobResult, this.onRobResult);
    this.regNetMsg(PushId.landBuildings, this.onBuildUpgrade);
    this.regNetMsg(PushId.landCache, this.onStealRecoverUpdate);
    this.regNetMsg(PushId.landMice, this.onMice);
  }

  // ---- server messages

  onPlantInfo(info: LandInfo): void {
    this.keep(info);
    // Compares with undefined because an experience of 0 is a valid value that has to be stored.
    if (info.exp !== undefined) GameModules.ItemModel.SetItemCount(FarmItem.Experience, info.exp);
    // Forgets the last check, so that the time before this message is not reported as a long pause
    // by stealByItself.
    this.lastStealCheck = -1;
    if (!this.isTicking) TimerManager.ins().doFrame(TICK_FRAMES, 0, this.globalTImer, this);
    this.isTicking = true;
    if (this.mainPanel) this.returnSelfDbid();
    // Switches the automation on by itself, unless the player has stopped it. If it is already on,
    // the settings are not sent again.
    if (this.hasCard && !this.isStopped && !this.isLandCardAuto) {
      this.isLandCardAuto = true;
      // The server works for an absent player only if it knows that the automation is on.
      this.sendAutoStealRecord();
    }
    // Entries that come with the complete farm do not count as new. Only onAddLog clears this
    // flag.
    GameModules.SystemTipsModel?.setClickSystem(System.Farm, 'log', true);
    dispatch(MessageDef.Land_Info_Update);
    dispatch(MessageDef.Land_Dumpling_Update);
    MessageCenter.ins().addListener(MessageDef.MOUTH_CARD_UPDATE, this.updateLandCardTime, this);
  }

  private onPlantBlockUpdate({ dbid, block }: { dbid: string; block?: LandBlock }): void {
    if (block) {
      this.updateLandBlockInfo(dbid, block);
      return;
    }
    // A push without an owner means the player's own farm. A refused reply yields an empty list
    // below, so the cached plots stay as they are.
    const owner = dbid || this.self;
    this.Rpc(RequestId.landDetailAuto, { dbid: owner }, (reply) => {
      for (const each of reply.result ? [] : reply.blockInfo) this.updateLandBlockInfo(owner, each);
    });
  }

  private onPlantLvUpdate({ level, exp }: { level: number; exp: number }): void {
    const land = this.getSelfLandInfo();
    if (!land) return;
    // Must be read before the level is overwritten, since isNew compares the old level with the
    // new one.
    const before = land.lv;
    land.lv = level;
    GameModules.CuriosModel?.taskCheck();
    GameModules.ItemModel.SetItemCount(FarmItem.Experience, exp);
    dispatch(MessageDef.Land_Level_Update);
    const isNew = (index: number): boolean =>
      !isUnlocked(GameModules.Config, index, before) && isUnlocked(GameModules.Config, index, level);
    // The lowest new plot is treated separately, and -1 stands for none. If normal plots 7 and 8
    // open together, 8 is updated at once and 7 only when the unlock animation calls back.
    const [unlocked = -1, ...others] = ALL_BLOCKS.filter(isNew).sort((a, b) => a - b);
    // Only the first normal plot shows how it is unlocked.
    for (const index of isMagic(unlocked) ? [unlocked, ...others] : others)
      dispatch(MessageDef.Land_Block_Update, index, this.checkIsSelfLand());
    if (unlocked < 0 || isMagic(unlocked) || !this.checkIsSelfLand()) return;
    this.mainPanel?.playUnlockAni(unlocked, () =>
      dispatch(MessageDef.Land_Block_Update, unlocked, this.checkIsSelfLand()),
    );
  }

  private onAddLog({ log }: { log: LandLogEntry }): void {
    this.logs.push(log);
    // The flag is cleared before the event because an open log panel sets it again while handling
    // that event. In the opposite order the red dot would stay lit for an entry the player is
    // looking at.
    GameModules.SystemTipsModel?.setClickSystem(System.Farm, 'log', false);
    dispatch(MessageDef.Land_Log_Update);
  }

  private onPlantEnemyUpdate({ enemys }: { enemys: Enemy[] }): void {
    this.enemies = enemys;
    dispatch(MessageDef.Land_Enemy_Update);
  }

  private onAddFightLog({ log }: { log: LandFightEntry }): void {
    this.fights.push(log);
    dispatch(MessageDef.Land_Fight_Log_Update);
  }

  private onRobResult({ dbid, rewards, cache }: { dbid: string; rewards: Stack[]; cache?: boolean }): void {
    // Robberies are removed by owner alone, which works because mayRob allows the player only one
    // plot per farm.
    this.deleteRob(dbid);
    if (!cache) {
      // Results add up until showLoot runs, so several robberies that end while the farm is closed
      // share one window. One robbery without loot is enough to set isEmptyHanded, even if others
      // brought something. Robberies with the cache flag are left out of both.
      this.loot = mergeStacks([...this.loot, ...rewards]);
      this.isEmptyHanded ||= !rewards.length;
    }
    // The player may be fighting a thief.
    afterFight(() => this.mainPanel && this.showLoot());
    dispatch(MessageDef.Land_Rob_Update);
  }

  showLoot(): void {
    const { loot, isEmptyHanded } = this;
    // Both fields are reset before anything is shown, so a second call does not present the same
    // loot again.
    this.loot = [];
    this.isEmptyHanded = false;
    if (isEmptyHanded) tip(() => say('灵鼠空手而归'));
    if (!loot.length) return;
    openWindow('LandStealSettlementPanel', loot);
    dispatch(MessageDef.Land_Rob_Update);
  }

  private onBuildUpgrade(buildings: { buildUpgrade: BuildingTimes; buildLv: BuildingLevels }): void {
    this.takeBuildings(buildings);
  }

  private onStealRecoverUpdate({ cacheOffline, cacheRecover }: { cacheOffline: Stack[]; cacheRecover: Stack[] }): void {
    this.cacheOffline = cacheOffline;
    this.cacheRecover = cacheRecover;
    dispatch(MessageDef.Land_Offline_Reward_Update);
  }

  private onMice(mice: MouseInfo): void {
    this.mice = mice;
    dispatch(MessageDef.Land_Rat_Skin_Update);
  }

  /** The player switches the automation on or off. His choice also lasts after a lost connection. */
  switchAutomation(isOn: boolean): void {
    this.isLandCardAuto = isOn;
    this.isStopped = !isOn;
  }

  private updateLandCardTime(): void {
    // An expired card clears only isLandCardAuto, not isStopped. The next complete farm message
    // can therefore switch the automation on again if the player has a card by then.
    if (!this.hasCard) this.isLandCardAuto = false;
    dispatch(MessageDef.LAND_CARD_UPDATE);
  }

  /**
   * Shared by the push and by the replies to upgrade and speed-up requests. The end times are
   * stored even if the own farm is not known yet; the levels need the farm and are skipped without
   * it.
   */
  private takeBuildings({ buildUpgrade, buildLv }: { buildUpgrade: BuildingTimes; buildLv: BuildingLevels }): void {
    this.buildUpgrade = buildUpgrade;
    const land = this.getSelfLandInfo();
    if (land) land.buildLv = buildLv;
    GameModules.AllianceModel?.checkAssistFinish?.(Help.LandBuilding, buildLv, buildUpgrade);
    dispatch(MessageDef.Land_Build_Update);
  }

  // ---- timer

  globalTImer(elapsed: number): void {
    if (this.isSettlementDue()) this.sendPlantCheck();
    this.buildUpgradeCheck();
    if (this.isLandCardAuto) {
      if (settings().land_auto_cook) this.cookByItself();
      if (settings().land_auto_steal) this.stealByItself();
    }
    // Removes at most one robbery per tick. One with finishtime 10000 is still kept at 13000,
    // because the difference must exceed 3000, and goes at the first tick after that.
    const stale = this.robList.findLast(({ finishtime }) => now() - finishtime > STALE);
    if (stale) {
      note('a robbery ended without news', stale);
      this.deleteRob(stale.playerinfo.dbid);
    }
    dispatch(MessageDef.Land_Global_Time_Update, elapsed);
    dispatch(MessageDef.Land_Dumpling_Update);
  }

  /**
   * Three things need the server: a robbery of the player that is over, an own plot with a robber
   * whose finishTime has passed, and an unlocked magic plot that fails checkSelfBlockInfo. A time
   * of 0 means that nothing is running and is never due.
   */
  private isSettlementDue(): boolean {
    const isOver = (time: number): boolean => time > 0 && time <= now();
    return (
      this.robList.some(({ finishtime }) => isOver(finishtime)) ||
      ALL_BLOCKS.some((index) => {
        const block = this.getSelfLandBlockInfo(index);
        return !!block?.robber && isOver(block.finishTime);
      }) ||
      MAGIC_BLOCKS.some((index) => this.checkSelfLandBlockUnlock(index) && !this.checkSelfBlockInfo(index))
    );
  }

  private buildUpgradeCheck(): void {
    if (Object.values(this.buildUpgrade).some((end) => end > 0 && end <= now())) this.sendPlantCheck();
  }

  private cookByItself(): void {
    // Handles at most one free and one finished steamer per tick. The results are compared with
    // undefined because steamer 0 is a valid find but falsy.
    const [free, ready] = [[0, 1].find(this.cookCheck), [0, 1].find((i) => this.cookRewardCheck(i))];
    if (free !== undefined) this.sendCook(free, true);
    if (ready !== undefined) this.sendCookReward(ready, true);
  }

  private stealByItself(): void {
    // Has to be read before the field is overwritten below. The warning appears only in test mode,
    // and a value of -1 never triggers it.
    const last = this.lastStealCheck;
    if (AppInfo.testMode && last > 0 && now() - last > CHECK_WARNING)
      registry
        .get('UserWarn')!
        .ins()
        .showWarnLabel(
          `${say('检测到自动偷菜功能长时间未执行，上次执行时间')}\n${DateUtils.format_2(last)}`,
          null,
          null,
          'normal',
          { notClickMask: true },
        );
    this.lastStealCheck = now();
    this.stealCheck();
  }

  /** Examines one neighbour or enemy, and sends a mouse to his first suitable plot. */
  stealCheck(): void {
    if (!this.getFreeMouseCount()) return;
    const target = [...this.neighbors.neighbors, ...this.enemies][this.cursor];
    if (!target) {
      // The cursor stays past the end until a reply resets it. While the next refresh is not
      // allowed yet, sendNeighborRefresh returns at once and the following ticks come back here.
      this.sendNeighborRefresh(true);
      return;
    }
    const { dbid } = target.playerinfo;
    const reason = this.reasonToSpare(target);
    if (reason) {
      note(reason, target);
      this.cursor++;
      return;
    }
    const land = this.lands.get(dbid);
    // The cursor is not advanced, so a later tick looks at the same target with the fetched farm.
    // If the fetch fails, the target is put on the avoid list, and reasonToSpare then lets the
    // cursor move on.
    if (!land || now() - land.getTime > FRESH) {
      this.sendPlantDetailAuto(dbid);
      return;
    }
    // Stops at the first plot for which a request was really sent. If sendPlantRob declines a
    // plot, the next one is tried.
    for (const block of land.blockInfos) {
      const why = this.reasonToLeave(block);
      if (why) note(why, block);
      else if (this.sendPlantRob(block.index, 1, dbid, true)) break;
    }
    // Moves on whether or not a mouse was sent, so a farm without a suitable plot cannot hold up
    // the round.
    this.cursor++;
  }

  /**
   * Returns the first reason found, or undefined if the target may be robbed. The text goes only
   * to the debug log.
   */
  private reasonToSpare({ playerinfo: { dbid } }: Target): string | undefined {
    if (settings().land_not_steal_guild_member && GameModules.AllianceModel?.getMemberInfoByID(dbid))
      return 'spares guild members';
    if (this.checkCacheStealCd(dbid)) return 'was refused a while ago';
    return this.checkIsStealing(dbid) ? 'is being robbed already' : undefined;
  }

  private reasonToLeave(block: LandBlock): string | undefined {
    const { rewardId, finishTime, robber, index } = block;
    if (rewardId <= 0) return 'empty';
    if (now() < finishTime) return 'not ripe';
    if (robber) return 'has a robber';
    if (this.checkStealBanRate(block)) return 'not enough left';
    if (now() < protectedUntil(GameModules.Config, block)) return 'protected';
    // The filter holds item ids. On a normal plot rewardId is the item itself, while on a magic
    // plot it is a key of PlantMagicConfig and has to be translated. A missing row gives no item
    // and counts as not wanted.
    const item = isMagic(index) ? GameModules.Config.PlantMagicConfig?.[rewardId]?.reward.id : rewardId;
    return item && settings().land_steal_filter.includes(item) ? undefined : 'not wanted';
  }

  // ---- stealing

  /** Sends mice to a plot, changes their number, or recalls them with 0. Returns whether a request was sent. */
  sendPlantRob(index: number, count: number, dbid: string, cache = false): boolean {
    if (!this.mayRob(index, count, dbid)) return false;
    this.Rpc(RequestId.landRob, { dbid, index, count, cache }, (reply) => {
      if (reply.result) {
        // stealCd is in seconds and avoid takes ms, so a value of 60 becomes 60000. This happens
        // for manual attempts too, which makes the automation skip the farm for that time.
        this.avoid(dbid, (GameModules.Config.PlantBaseConfig?.stealCd ?? 0) * 1000);
        // The automation fails silently; the tips below are meant for a player who has just tapped
        // a plot.
        if (cache) return;
        if (reply.result === GONE) {
          tip(TOO_LATE);
          this.onPlantBlockUpdate({ dbid });
        }
        if (reply.result === STILL_PROTECTED) tip(PROTECTED);
        return;
      }
      const { robInfo } = reply;
      // A reply without robInfo, or with a count of 0, means that no mice are left there, as after
      // a recall.
      if (robInfo?.count) this.updateRob(robInfo);
      else this.deleteRob(dbid);
      dispatch(MessageDef.Land_Rob_Update);
    });
    return true;
  }

  private mayRob(index: number, count: number, dbid: string): boolean {
    // The player's running robbery on this farm, if there is one. A count of 0 or less is a recall
    // and needs nothing else.
    const own = this.getStealInfo(dbid);
    if (count <= 0) return !!own;
    const block = this.getLandBlockInfo(dbid, index);
    if (this.checkIsSelfLand(dbid) || !block) return false;
    const { robber, finishTime } = block;
    // A plot with a robber passes only if that robber is the player, who may then change the
    // number of mice. Without a robber the crop must be ripe.
    if (robber ? robber.dbid !== this.self : finishTime > now()) return false;
    if (own?.index === index && own.count === count) return false;
    // Used for refusals that the player should have explained. The checks above return false
    // without a tip.
    const refuse = (text: number): false => {
      tip(text);
      return false;
    };
    if (own && own.index !== index) return refuse(ONE_PLOT_ONLY);
    if (this.checkStealBanRate(block)) return refuse(LEAVE_SOME);
    // Mice already on the plot can be counted again: with 1 free and 2 at work there, 3 are
    // allowed and 4 are refused.
    if (this.getFreeMouseCount() + (own?.count ?? 0) < count) return refuse(NO_MICE);
    // Protection only blocks a new robbery; the number of mice in a running one can still be
    // changed.
    if (!own && now() < protectedUntil(GameModules.Config, block)) return refuse(PROTECTED);
    return true;
  }

  sendNeighborRefresh(isAutomatic = false): void {
    if (this.neighbors.refreshtime > now()) return;
    const refused = (): void => {
      // Without a new list, the next round starts again at the first target of the old one.
      this.cursor = 0;
    };
    const refreshed = ({ neighbors, refreshtime }: Neighbors): void => {
      this.cursor = 0;
      this.neighbors = { neighbors, refreshtime };
      // Cached farms are dropped with the old neighbours, except for the player's own and the one
      // being shown. Deleting keys while iterating over a Map is allowed.
      for (const dbid of this.lands.keys())
        if (dbid !== this._curDbid && !this.checkIsSelfLand(dbid)) this.lands.delete(dbid);
      dispatch(MessageDef.Land_Neighbor_Update);
    };
    if (isAutomatic) this.askInBackground(RequestId.landNeighborRefresh, {}, {}, refreshed, refused);
    else this.askOnce(RequestId.landNeighborRefresh, {}, {}, refreshed, refused);
  }

  sendNeighborInfo(done?: () => void): void {
    this.ask(RequestId.landNeighbors, {}, null, ({ neighbors, enemys }) => {
      // Both lists are replaced before done runs, so the callback can already read them.
      this.neighbors = neighbors;
      this.enemies = enemys;
      done?.();
    });
  }

  /** Fetches a farm, and shows it if the flag is set. */
  sendPlantDetail(dbid: string, name: string, isShown = false, done?: () => void): void {
    const failed = (): void => {
      // Keeps the automation from asking for this farm again for 300000 ms. The callback still
      // runs, so a caller waiting for it is not left hanging.
      this.avoid(dbid, FRESH);
      done?.();
    };
    this.ask(
      RequestId.landDetail,
      { dbid },
      {},
      (reply) => {
        if (reply.result) return;
        this.keepFarm(reply, name);
        // The player may have closed the farm in the meantime.
        if (isShown && this.mainPanel) this.changeDbid(dbid);
        done?.();
      },
      failed,
    );
  }

  /** Fetches a farm for the automation. */
  sendPlantDetailAuto(dbid: string): void {
    this.Rpc(
      RequestId.landDetailAuto,
      { dbid },
      (reply) => {
        // The reply carries no name, so the one in the cache is kept, or an empty one is used for
        // a farm not seen before.
        if (reply.result) this.avoid(dbid, FRESH);
        else this.keepFarm(reply, this.lands.get(dbid)?.name ?? '');
      },
      () => this.avoid(dbid, FRESH),
    );
  }

  private keepFarm(
    { dbid, lv, buildLv, blockInfo }: { dbid: string; lv: number; buildLv: BuildingLevels; blockInfo: LandBlock[] },
    name: string,
  ): void {
    // An existing entry is updated in place, so code holding a reference to it sees the new data.
    // The new getTime restarts the period after which stealCheck fetches the farm again.
    const land: Partial<Land> = this.lands.get(dbid) ?? {};
    const fresh: Land = Object.assign(land, { dbid, lv, buildLv, blockInfos: blockInfo, name, getTime: now() });
    this.lands.set(dbid, fresh);
  }

  sendFightRobber(index: number, robber: LandPlayer): void {
    this.askOnce(RequestId.landFight, { index, dbid: robber.dbid }, {}, ({ fightResult }) => {
      // Handed over as a callback, so the result window is left to showCountedFight and is not
      // opened here. Without a fightResult nothing is shown.
      const show = (win: boolean) => openWindow('LandRobberBattleResultPanel', win ? 1 : 0, robber);
      if (fightResult) GameModules.RaidModel.showCountedFight(fightResult, show);
    });
  }

  sendFightAssist(index: number, dbid: string): void {
    this.askOnce(RequestId.landFightHelp, { index, dbid }, {}, () => tip(ASKED));
  }

  sendDriveAway(index: number, dbid: string): void {
    this.askOnce(RequestId.landDriveAway, { index, dbid }, { 1: TOO_LATE });
  }

  sendRatSkinChange(id: number): void {
    this.askOnce(RequestId.landRatSkin, { id }, {}, (reply) => {
      if (!reply.result) this.mice.ratSkin = reply.ratSkin;
      dispatch(MessageDef.Land_Rat_Skin_Update);
    });
  }

  sendUseCheese(done: () => void): void {
    if (!GameModules.ItemModel.checkItemEnough(FarmItem.Cheese, 1)) return;
    this.askOnce(RequestId.landCheese, {}, { 1: () => say('灵鼠精神十足，不用休息') }, done);
  }

  // ---- planting

  /** Plants a seed. With the last flag, releases the reserved seed after the reply. */
  sendPlant(itemId: number, index: number, isReserved = false): void {
    // Has to run after success and after failure alike, or the seed would stay reserved although
    // no request is using it any more.
    const release = (): void => {
      if (isReserved) this.changeCacheItem(itemId, -1);
    };
    this.ask(
      RequestId.landPlant,
      { itemId, index },
      {},
      (reply) => {
        release();
        if (reply.result) return;
        this.updateLandBlockInfo(this.self, reply.block);
      },
      () => {
        release();
        dispatch(MessageDef.Land_Block_Update, index, this.checkIsSelfLand());
      },
    );
  }

  sendPlantHarvestAll(): void {
    this.askOnce(
      RequestId.landHarvest,
      {},
      {},
      ({ rewardInfo, blocks }) => {
        // The plots are updated before the reward window opens, so the farm behind it already
        // shows them harvested.
        for (const block of blocks) this.updateLandBlockInfo(this.self, block);
        GetRewardView.Open(rewardInfo);
      },
      () => dispatch(MessageDef.Land_Change_Dbid),
    );
  }

  sendPlantSpeedUp(
    index: number,
    itemId: number,
    count: number,
    isReserved = false,
    _isSingle = true,
    dbid = this._curDbid,
  ): void {
    // Gives back the whole reserved amount: for 5 items the reservation changes by -5.
    const release = (): void => {
      if (isReserved) this.changeCacheItem(itemId, -count);
    };
    this.ask(
      RequestId.landSpeedUp,
      { dbid, index, itemId, count },
      { 1: TOO_LATE },
      (reply) => {
        release();
        // Uses the dbid fixed at the time of the call. If the player has moved to another farm
        // before the reply, the right one is still updated.
        this.updateLandBlockInfo(dbid, reply.block);
      },
      () => {
        release();
        // A failure suggests that the cached plot is out of date, so the farm is fetched again.
        this.onPlantBlockUpdate({ dbid });
      },
    );
  }

  sendPlantCheck(): void {
    // Ticks call this again and again while something is due, and checkRpc can hold the request
    // back. Only an explicit false does so; without the model the request is sent.
    if (GameModules.RepeatRpcBlockModel?.checkRpc(RequestId.landCheck) === false) return;
    this.askInBackground(RequestId.landCheck, {});
  }

  sendOfflineReward(): void {
    this.askOnce(RequestId.landOfflineReward, {}, {}, ({ rewardInfo }) => {
      // Empties the local caches through the push handler, so that the views are told as well.
      this.onStealRecoverUpdate({ cacheOffline: [], cacheRecover: [] });
      GetRewardView.Open(rewardInfo);
    });
  }

  sendGetCacheReward(): void {
    this.Rpc(RequestId.landCacheReward, {}, (caches) => this.onStealRecoverUpdate(caches));
  }

  sendAutoStealRecord(): void {
    const { land_auto_steal: steal, land_auto_cook: cook, land_steal_filter: filter } = settings();
    const { land_not_steal_guild_member: spareGuild } = settings();
    // With the automation off, both actions are sent as false, whatever the player has ticked.
    // switchAutomation does not send anything itself, so the server learns of a switch only
    // through a call of this method.
    const isOn = this.isLandCardAuto;
    this.Rpc(RequestId.landAutoRecord, { steal: isOn && steal, cook: isOn && cook, filter, spareGuild });
  }

  // ---- buildings

  sendBuildUpgrade(type: Building): void {
    if (!this.checkBuildCanUpgrade(type, true)) return;
    this.askOnce(RequestId.landBuild, { index: type }, {}, (reply) => {
      if (!reply.result) this.takeBuildings(reply);
    });
  }

  sendBuildSpeedup(type: Building, ad: number, count: number): void {
    const { AdModel, ItemModel } = GameModules;
    // A true result of checkAd ends the attempt before any request is sent.
    if (ad > 0 && AdModel.checkAd(BUILDING_ADVERT)) return;
    if (count > 0 && !ItemModel.checkItemEnough(FarmItem.Haste, count)) return;
    this.askOnce(RequestId.landBuildSpeedUp, { index: type, ad, count }, {}, (reply) => {
      if (reply.result) return;
      // Counted only after the server has accepted, so a refused speed-up does not use up an
      // advert.
      if (ad > 0) AdModel.countAd(BUILDING_ADVERT);
      this.takeBuildings(reply);
      // The shortened upgrade may already be over. Checking here saves waiting for the next tick,
      // and it must follow takeBuildings, which stores the new end times.
      this.buildUpgradeCheck();
    });
  }

  sendBuildAssist(type: Building): void {
    this.askOnce(RequestId.landBuildHelp, { index: type }, {}, () => tip(ASKED));
  }

  // ---- cooking

  sendCook(index: number, isAutomatic = false): void {
    const cooking = (reply: ReplyOf<typeof RequestId.landCook>): void => {
      this.steamers[index] = { finishTime: reply.cookFinishTime, reward: reply.cookReward, time: reply.cookTime };
      dispatch(MessageDef.Land_Dumpling_Update);
    };
    if (isAutomatic) this.askInBackground(RequestId.landCook, { index }, {}, cooking);
    else this.askOnce(RequestId.landCook, { index }, {}, cooking);
  }

  /** With `cache`, the automation puts the buns aside. */
  sendCookReward(index: number, cache = false, done?: (() => void) | null, withOther = false): void {
    // Runs after success and failure, so a refusal for one steamer does not block the other. 1 -
    // index turns 0 into 1 and 1 into 0. The nested call leaves withOther false, so the two cannot
    // call each other endlessly.
    const ended = (): void => {
      done?.();
      const other = 1 - index;
      if (withOther && this.cookRewardCheck(other)) this.sendCookReward(other, cache);
    };
    const collected = ({ rewards }: ReplyOf<typeof RequestId.landCookReward>): void => {
      this.steamers[index] = { finishTime: 0, reward: 0, time: 0 };
      // Buns put aside by the automation open no window, nor does an empty reward.
      if (!cache && rewards.length) GetRewardView.Open({ items: rewards });
      dispatch(MessageDef.Land_Dumpling_Update);
      ended();
    };
    if (cache) this.askInBackground(RequestId.landCookReward, { index, cache }, {}, collected, ended);
    else this.askOnce(RequestId.landCookReward, { index, cache }, {}, collected, ended);
  }

  // ---- red dots

  static mouseRedPointEventList = [
    MessageDef.Shop_Buy_Item,
    `${MessageDef.ITEM_UPDATE}${FarmItem.Corn}`,
    `${MessageDef.SYSTEM_UNLOCK_UPDATE}${System.Farm}`,
  ];
  static dumplingRedPointEventList = [MessageDef.Land_Dumpling_Update];
  static landCardRedPointEventList = [MessageDef.MOUTH_CARD_UPDATE, MessageDef.LAND_CARD_UPDATE];

  /** Whether the player can afford another mouse. */
  static checkMouseRedPoint(): boolean {
    const { Config, UnlockSystem, RechargeModel, ItemModel } = GameModules;
    const row = Config.ShopConfig?.[FarmItem.Mouse];
    if (!row || !UnlockSystem.isSystemUnlock(System.Farm)) return false;
    const bought = RechargeModel.getBuyCount(FarmItem.Mouse);
    // A limit of 0 or less means no limit. With a limit of 10, the tenth purchase ends the red
    // dot.
    if (row.limit > 0 && bought >= row.limit) return false;
    // Checks the price of the next mouse: after 2 purchases, that of the third. Only the first
    // entry of the price is considered.
    return ItemModel.checkItemsEnough(priceOf(row, bought + 1).slice(0, 1), false);
  }

  static checkShowDumplingRedPoint(): boolean {
    const { UnlockSystem, LandModel: model } = GameModules;
    // One finished steamer is enough.
    return UnlockSystem.isSystemUnlock(System.Farm) && [0, 1].some((i) => model.cookRewardCheck(i));
  }

  static checkLandCardRedPoint(): boolean {
    return !!GameModules.RechargeModel?.checkMonthCardClaimRewards(Card.Land);
  }
}
