/*
 * Carries out what the player does with his own home and keeps the local copy of it in step with
 * the server. The `home` push delivers the whole state; after that, methods send a request, change
 * `_homelandInfo` when the reply comes, and dispatch events for the windows. A saved layout is the
 * exception: it applies at once and is taken back on refusal. Upgrades that take time form a loop:
 * a single timer waits for the earliest end, asks the server, stores the finished buildings and is
 * set again.
 */
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { getUserSerialInfo } from '../../../core/util/userSettings';
import { storage } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, RequestId } from '../../../net/protocol/messages';
import { whenFree } from '../../../ui/interruptions';
import { News } from '../../../ui/News';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import { classOf, isOpen, openWindow } from '../../../ui/windows';
import type { StarGain } from '../buildings/results';
import { placeOf } from '../ground';
import { ATTRIBUTE_SLOT, BuildingType, SPEED_ADVERT } from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import type { DrawReply, ExchangeRecord } from '../messages';
import { fitLayout, type HomelandCollectInfo, type HomelandInfo, type HomelandLayout } from '../rules';
import { HomelandGuests } from './HomelandGuests';

const BUILDING_HELP = 4;
/** The time in ms by which an item shortens an upgrade. */
const HASTE = 300_000;
/** Shortest and longest wait in ms before the client asks again for an upgrade that the server has not finished. */
const [RETRY, LONGEST_RETRY] = [5000, 300_000];
const EXCHANGED = 30107141; // 万能碎片已兑换为：
const CLUE_EXCHANGED = 30107218; // 旧图指向了你的心愿
const LAYOUT_REFUSED = 30107149; // 布局保存失败，已恢复原样
const UNKNOWN_CODE = 30107134; // 布局码无效
const NO_GUILD = 30032782; // 先加入一个仙盟吧

/** A layout shared by a player. */
export interface SharedLayout {
  mapId: number;
  layout: HomelandLayout;
}

/** A building of which the player has fewer copies than a layout needs. */
export interface MissingBuilding {
  id: number;
  haveCount: number;
  needCount: number;
}

/** The player's home: its buildings, layouts, statue, tree and draws. `HomelandState` provides its data. */
export class HomelandModel extends HomelandGuests {
  readonly news = new News(() => isOpen('HomelandMapPanel'));
  constructor() {
    super();
    this.regNetMsg(PushId.home, this.onHome);
    this.regNetMsg(PushId.homeCollects, this.onCollects);
    this.regNetMsg(PushId.homeLiked, this.onLiked);
    this.regNetMsg(PushId.homeMessageNew, this.onMessage);
    this.regNetMsg(PushId.homeMessageGone, this.onMessageGone);
    this.regNetMsg(PushId.homeExchanged, this.onExchanged);
    this.regNetMsg(PushId.homeVisitors, this.onVisitors);
    // The four map pushes change nothing in the model; they are only passed on as events.
    this.regNetMsg(PushId.homeMap, (entry) => dispatch(HomelandMessageDef.HOMELAND_MAP_ENTER, entry));
    this.regNetMsg(PushId.homeMapCame, (entry) => dispatch(HomelandMessageDef.HOMELAND_MAP_OTHER_ENTER, entry));
    this.regNetMsg(PushId.homeMapLeft, (entry) => dispatch(HomelandMessageDef.HOMELAND_MAP_LEAVE, entry));
    this.regNetMsg(PushId.homeMapMove, (entry) => dispatch(HomelandMessageDef.HOMELAND_MAP_MOVE, entry));
    MessageCenter.ins().addListener(MessageDef.PLAYER_DAY_UPDATE, this.onNewDay, this);
  }

  /**
   * Dispatches the events in the given order and ATTR_CHANGE last. It recalculates nothing, so
   * callers whose change affects building attributes run `updateBuildingAttr` first.
   */
  private changed(...events: string[]): void {
    for (const event of events) dispatch(event);
    dispatch(MessageDef.ATTR_CHANGE, ATTRIBUTE_SLOT);
  }

  // ---- pushes

  private onHome(home: HomelandInfo): void {
    const { HomelandAreaConfig, HomelandBuildingConfig } = GameModules.Config;
    // Replaces the whole object, so a reference to an earlier home is out of date from here on.
    // `sendHomelandSyncLayout` has to allow for this while it waits for its reply.
    this._homelandInfo = home;
    this.sysConfig.AreaMaxLv = Object.keys(HomelandAreaConfig ?? {}).length;
    // Ids of the shown buildings that are not of type NORMAL. `useSharedLayout` treats them as
    // unlocked and adds them where the map has a place for them, even if the layout lacks them.
    this._spBuildingIds = Object.values(HomelandBuildingConfig ?? {}).flatMap((row) =>
      row && row.type !== BuildingType.NORMAL && row.isShow === 1 ? [row.id] : [],
    );
    this.updateBuildingAttr();
    this.updateCheckBuildingUpgradeTimer();
    // Loads the board without waiting for its window, since `onMessage` ignores pushes until
    // `_msgRecord` exists.
    this.sendGetMsgRecord();
    // After a reconnection, the list lacks the likes received in the meantime.
    if (this._likeRecord) this.sendHomelandGetLikeRecord();
    for (const { id } of home.collects) dispatch(MessageDef.HOMELAND_RES_BUILDING_STATE_UPDATE, id);
    this.changed(
      MessageDef.HOMELAND_INFO_UPDATE,
      MessageDef.HOMELAND_BUILDING_INFO_UPDATE,
      HomelandMessageDef.HOMELAND_PRAY_UPDATE,
    );
  }

  private onCollects({ collects }: { collects: HomelandCollectInfo[] }): void {
    for (const info of collects) {
      // Skipped because `updateCollectInfo` would add an unknown building instead of ignoring it.
      if (!this.getCollectInfo(info.id)) continue;
      this.updateCollectInfo(info);
      dispatch(MessageDef.HOMELAND_BUILDING_INFO_UPDATE);
      // Members of the guild may have shortened an upgrade.
      dispatch(MessageDef.HOMELAND_RES_BUILDING_STATE_UPDATE, info.id);
      dispatch(HomelandMessageDef.HOMELAND_RES_BUILDING_COUNT_UPDATE + info.id);
    }
    // A pushed end time may be earlier than the one the timer is waiting for.
    this.updateCheckBuildingUpgradeTimer();
  }

  private onExchanged({ record }: { record: ExchangeRecord }): void {
    if (!this._homelandInfo) return;
    this._homelandInfo.exchangeRecords.push(record);
    dispatch(MessageDef.GUILD_EXCHANGE_UPDATE);
  }

  // ---- a new day

  /** Today's blessing becomes yesterday's. */
  onDayUpdate(): void {
    if (!this._homelandInfo) return;
    // The value must be moved before it is cleared: a blessing 3 gives `lastPrayBuff` 3 and
    // `prayBuff` 0. A second call without a new blessing gives 0 and 0, so this must not run twice
    // for the same day.
    this._homelandInfo.lastPrayBuff = this._homelandInfo.prayBuff;
    this._homelandInfo.prayBuff = 0;
    this.changed(HomelandMessageDef.HOMELAND_PRAY_UPDATE);
  }

  private onNewDay(): void {
    if (!this._homelandInfo || !GameModules.UnlockSystem.isSystemUnlock(System.Homeland)) return;
    this.clearLikeRecord();
    this.sendHomelandGetLikeRecord();
  }

  // ---- buildings

  private setLevel(id: number, level: number): void {
    // Changes the number only. Attributes and events are up to the caller, which lets several
    // levels change before one update.
    if (this._homelandInfo) this._homelandInfo.buildingLv[id] = level;
  }

  updateCollectInfo(info: HomelandCollectInfo): void {
    const collects = this._homelandInfo?.collects;
    // Without a home, `place` is -1 and nothing happens. A known building gets the new object in
    // place of the old one, so an info fetched earlier must be fetched again.
    const place = collects?.findIndex(({ id }) => id === info.id) ?? -1;
    if (place < 0) collects?.push(info);
    else collects![place] = info;
  }

  private tellExchange(words: number, left: Stack[] | undefined, info: RewardInfo | undefined): void {
    const items = info?.items;
    if (left?.length && items?.length) whenFree(() => openWindow('ExchangeTipsView', text(words), left, items));
  }

  sendActivateBuilding(ids: number[]): void {
    this.askOnce(RequestId.homeActivate, { ids }, {}, (reply) => {
      // A level below 0 means not activated. Buildings already at 0 or higher keep their level.
      for (const id of reply.ids) if (this.getBuildingLevel(id) < 0) this.setLevel(id, 0);
      this.updateBuildingAttr();
      this.changed(MessageDef.HOMELAND_BUILDING_ACTIVATE);
    });
  }

  sendUpgradeBuilding(id: number, failed?: () => void): void {
    const done = (reply: { upgradeTime?: number; exchangeItems?: Stack[]; rewardInfo?: RewardInfo }): void => {
      const before = this.getBuildingLevel(id);
      const info = this.getCollectInfo(id);
      if (info) info.upgradeTime = reply.upgradeTime ?? 0;
      // Buildings of type NORMAL gain their star at once, from 2 to 3 for example. Others only get
      // an end time here; their level rises in `finish`.
      if (this.rowOf(id)?.type === BuildingType.NORMAL) {
        this.setLevel(id, before + 1);
        if (isOpen('HomelandBuildingDetailView'))
          MessageCenter.ins().dispatchImmediate(MessageDef.HOMELAND_BUILDING_VIEW_PLAY_EFF, id, before);
        // The player has left the window meanwhile.
        else this.showStars([{ id, leftLv: before, rightLv: before + 1 }]);
      } else dispatch(MessageDef.HOMELAND_RES_BUILDING_STATE_UPDATE, id);
      // Must follow `setLevel` and precede `changed`, so that listeners find attributes that match
      // the new level.
      this.updateBuildingAttr();
      this.updateCheckBuildingUpgradeTimer();
      this.tellExchange(EXCHANGED, reply.exchangeItems, reply.rewardInfo);
      this.changed(MessageDef.HOMELAND_BUILDING_INFO_UPDATE);
    };
    this.askOnce(RequestId.homeUpgrade, { id }, {}, done, failed);
  }

  /** Shows which decorations have got stars. */
  showStars(gains: StarGain[]): void {
    if (gains.length) whenFree(() => openWindow('HomelandBuildingStarUpView', gains));
  }

  sendBuildingAllLevelUp(): void {
    this.askOnce(RequestId.homeUpgradeAll, {}, {}, ({ upgradeLv, exchangeItems, rewardInfo }) => {
      // `upgradeLv` holds new levels, not gains. For `{ 7: 3 }` and a building at level 1, the row
      // is id 7, from 1 to 3. The old level must be read before it is overwritten.
      const rows = Object.entries(upgradeLv).map(([id, rightLv]) => {
        const leftLv = this.getBuildingLevel(Number(id));
        this.setLevel(Number(id), rightLv);
        return { id: Number(id), leftLv, rightLv };
      });
      this.showStars(rows);
      this.updateBuildingAttr();
      this.updateCheckBuildingUpgradeTimer();
      this.tellExchange(EXCHANGED, exchangeItems, rewardInfo);
      this.changed(MessageDef.HOMELAND_BUILDING_INFO_UPDATE);
    });
  }

  // ---- upgrades over time

  private retryWait = 0;

  /** Sends a request one second after the next upgrade has finished. */
  updateCheckBuildingUpgradeTimer(): void {
    // Entries with `upgradeTime` 0 have no upgrade running. The old timer is removed before the
    // early return, so at most one is pending, and none when no upgrade is left.
    const ends = (this._homelandInfo?.collects ?? []).map(({ upgradeTime }) => upgradeTime).filter((end) => end > 0);
    TimerManager.ins().remove(this.checkBuildingUpgrade, this);
    if (!ends.length) return;
    // With an end at 100000 and a server time of 60000 the wait is 41000. Long after the end the
    // sum is negative and `retryWait` is the lower bound: 0 for a check without delay or, after an
    // unsuccessful try, at least 5000.
    const wait = Math.max(this.retryWait, Math.min(...ends) + 1000 - GameServer.serverTimeMilli);
    TimerManager.ins().doTimer(wait, 1, this.checkBuildingUpgrade, this);
  }

  checkBuildingUpgrade(): void {
    const isOver = ({ upgradeTime }: HomelandCollectInfo) =>
      upgradeTime > 0 && GameServer.serverTimeMilli > upgradeTime;
    if (this._homelandInfo?.collects.some(isOver)) this.sendCheckUpgradeBuilding();
  }

  sendCheckUpgradeBuilding(): void {
    // Used for an empty reply and for a failed request. The wait doubles from 5000 to 10000, 20000
    // and so on; after 160000 it stays at 300000. It must be set before the timer, which reads it.
    const later = (): void => {
      this.retryWait = Math.min(LONGEST_RETRY, Math.max(RETRY, 2 * this.retryWait));
      this.updateCheckBuildingUpgradeTimer();
    };
    const done = ({ collects }: { collects: HomelandCollectInfo[] }): void => {
      // The server's clock can be slower.
      if (!collects.length) {
        later();
        return;
      }
      // Must be cleared before the timer is set, or other buildings would wait for the old retry
      // time. `finish` also comes first, since it stores the returned infos from which the next
      // end is taken.
      this.retryWait = 0;
      this.finish(collects);
      this.updateCheckBuildingUpgradeTimer();
      this.changed(MessageDef.HOMELAND_BUILDING_INFO_UPDATE);
    };
    this.askInBackground(RequestId.homeUpgrades, {}, {}, done, later);
  }

  /** Called for buildings that have reached their next level. */
  private finish(collects: HomelandCollectInfo[]): void {
    const news = classOf('HomelandBuildingLvUpView');
    for (const info of collects) {
      this.updateCollectInfo(info);
      // The level is counted here, one step per info. Passing the same finished upgrade twice
      // would raise it twice, so this relies on the server returning each one only once.
      const level = this.getBuildingLevel(info.id) + 1;
      this.setLevel(info.id, level);
      // Several upgrades may have finished during a long absence. Show them one after the other.
      if (news) this.news.tell(() => GameModules.ViewManager.AddQueueOpen(news as never, info.id, level));
      dispatch(MessageDef.HOMELAND_RES_BUILDING_STATE_UPDATE, info.id);
    }
    // The list is empty when `sendBuildingSpeedUp` has shortened an upgrade without ending it.
    if (collects.length) GameModules.AllianceModel?.checkAssistFinish(BUILDING_HELP, collects);
  }

  /** Shortens an upgrade with `count` items of five minutes each, or with an advert. */
  sendBuildingSpeedUp(id: number, count: number, ad = 0): void {
    this.askOnce(RequestId.homeSpeedUp, { id, count, ad }, {}, ({ updateInfo }) => {
      // Finished buildings are stored first, so `info` below is the current entry. If its
      // `upgradeTime` is 0 by then, nothing is subtracted.
      this.finish(updateInfo?.collects ?? []);
      const info = this.getCollectInfo(id);
      const advert = (GameModules.Config.AdvertisementConfig?.[SPEED_ADVERT]?.rewardTime ?? 0) * 1000;
      // Two items bring the end 600000 ms closer. With an advert, `count` plays no part and the
      // configured seconds, converted to ms, are used instead.
      if (info && info.upgradeTime > 0) info.upgradeTime -= ad ? advert : count * HASTE;
      if (ad) GameModules.AdModel?.countAd(SPEED_ADVERT);
      this.updateCheckBuildingUpgradeTimer();
      dispatch(MessageDef.HOMELAND_RES_BUILDING_STATE_UPDATE, id);
      this.changed(MessageDef.HOMELAND_BUILDING_INFO_UPDATE);
    });
  }

  sendBuildingSpeedUpAssist(id: number): void {
    this.askOnce(RequestId.homeAssist, { id });
  }

  /** -1: from all buildings. */
  sendHomelandCollect(id: number): void {
    this.askPerRow(RequestId.homeCollect, { id }, {}, ({ collects, reward }) => {
      if (!this._homelandInfo) return;
      // A request with -1 can return several buildings, but their rewards come as one list and
      // open one window.
      for (const info of collects ?? []) {
        if (!this.getCollectInfo(info.id)) continue;
        this.updateCollectInfo(info);
        dispatch(HomelandMessageDef.HOMELAND_RES_BUILDING_COUNT_UPDATE + info.id);
      }
      GetRewardView.OpenWithItems(reward ?? []);
    });
  }

  // ---- the home

  sendHomelandLevelUp(): void {
    this.askOnce(RequestId.homeLevelUp, {}, {}, ({ lv }) => {
      const home = this._homelandInfo;
      if (!home) return;
      home.lv = lv;
      // Function buildings allowed by the new level start at level 1 without a request of their
      // own. With `lv` 3, a row with `homelandLevel` 3 and a level of 0 or less gets 1; a building
      // already at 1 or more keeps its level.
      for (const row of Object.values(GameModules.Config.HomelandBuildingConfig ?? {}))
        if (row?.type === BuildingType.FUNCTION && row.homelandLevel <= lv && this.getBuildingLevel(row.id) <= 0)
          this.setLevel(row.id, 1);
      whenFree(() => openWindow('HomelandLevelScuessPanel', lv));
      this.changed(MessageDef.HOMELAND_LEVEL_UP, MessageDef.HOMELAND_BUILDING_INFO_UPDATE);
    });
  }

  sendHomelandAreaUpgrade(areaLv: number): void {
    this.askOnce(RequestId.homeArea, { areaLv }, {}, (reply) => {
      if (this._homelandInfo) this._homelandInfo.areaLv = reply.areaLv;
      dispatch(HomelandMessageDef.HOMELAND_AREA_LEVEL_UP, areaLv);
    });
  }

  sendActivateResonance(ids: number[]): void {
    this.askOnce(RequestId.homeBonds, { ids }, {}, (reply) => {
      this._homelandInfo?.fetters.push(...reply.ids);
      GetRewardView.Open(reply.rewardInfo);
      this.changed(MessageDef.HOMELAND_BUILDING_BOND_UPDATE);
    });
  }

  // ---- layouts

  sendHomelandSyncLayout(layout: HomelandLayout): void {
    const home = this._homelandInfo;
    const saved = home?.layout;
    // The player may leave his home and return before the reply.
    if (home) home.layout = layout;
    // Works on `home` as it was when the request was sent. If another home has been pushed since,
    // its layout comes from the server and is left alone.
    const refused = (): void => {
      if (home && saved) home.layout = saved;
      tip(LAYOUT_REFUSED);
      dispatch(HomelandMessageDef.HOMELAND_LAYOUT_INFO_ROLLBACK);
    };
    const done = (): void => {
      // Set again on the current object, because a home pushed in the meantime may still carry the
      // old layout.
      if (this._homelandInfo) this._homelandInfo.layout = layout;
      dispatch(HomelandMessageDef.HOMELAND_LAYOUT_INFO_UPDATE);
    };
    this.ask(RequestId.homeSaveLayout, { layout }, {}, done, refused);
  }

  sendHomelandShareLayout(): void {
    this.askOnce(RequestId.homeShareLayout, {}, {}, ({ code }) =>
      whenFree(() => openWindow('HomelandShareCodeView', code)),
    );
  }

  sendHomelandGetShareLayout(code: string): void {
    // The layout is used only while the map panel is open. If the player has closed it before the
    // reply, the layout is dropped without a message.
    this.askOnce(RequestId.homeSharedLayout, { code }, {}, ({ layoutData }) => {
      if (!layoutData) tip(UNKNOWN_CODE);
      else if (isOpen('HomelandMapPanel')) this.useSharedLayout(layoutData);
    });
  }

  /** Uses a shared layout without the buildings that the player does not own. Asks for a confirmation if some are missing. */
  private useSharedLayout({ mapId, layout }: SharedLayout): void {
    const map = this.mapOf(mapId);
    if (!map) return;
    const places: HomelandLayout = {};
    const missing: MissingBuilding[] = [];
    // The layout comes from another player, so it must be checked.
    for (const [key, wanted] of Object.entries(
      fitLayout(GameModules.Config, map, Number.MAX_SAFE_INTEGER, layout).layout,
    )) {
      const id = Number(key);
      const isOwn = this._spBuildingIds.includes(id) || this.isBuildingUnlock(id);
      const haveCount = isOwn ? this.getBuildingCanBuildCount(id) : 0;
      // With 3 copies wanted and 2 available, the building is reported as missing and the first 2
      // places are used. With 0 available it gets no entry at all.
      if (haveCount < wanted.length) missing.push({ id, haveCount, needCount: wanted.length });
      if (haveCount) places[id] = wanted.slice(0, haveCount);
    }
    // Special buildings with a place on this map must not vanish because a shared layout lacks
    // them. `??=` keeps a place that the layout does have.
    for (const id of this._spBuildingIds) {
      const place = map.spBuildings?.[id];
      if (place) places[id] ??= [placeOf(place)];
    }
    const shared: SharedLayout = { mapId, layout: places };
    if (missing.length) openWindow('HomelandLayoutMissingPanel', missing, shared);
    else this.takeSharedLayout(shared);
  }

  takeSharedLayout(shared: SharedLayout): void {
    // Set before the event, so that its listeners can already rely on it. The layout is not saved
    // here; that takes `sendHomelandSyncLayout`.
    this.isNeedRollBackData = true;
    dispatch(HomelandMessageDef.HOMELAND_GET_SHARE_LAYOUT, shared);
  }

  // ---- statue and tree

  sendPayTribute(free: number): void {
    this.askOnce(RequestId.homeTribute, { free }, {}, ({ reward, rewardInfo }) => {
      // The list is sorted by quality, but what the promised reward has become must come first.
      const received = GetRewardView.RewardInfoToItemList(rewardInfo);
      // The comparison only moves entries with the promised id to the front. As `sort` is stable,
      // the rest keeps its order: ids 5, 9, 7 with a promised 9 become 9, 5, 7.
      const rewards = [[reward], received.sort((a, b) => Number(b.id === reward.id) - Number(a.id === reward.id))];
      whenFree(() => openWindow('HomelandStatueRewardView', rewards));
      dispatch(MessageDef.HOMELAND_STATUE_VIEW_UPDATE);
    });
  }

  private takeBlessing(reply: { prayBuff: number; prayAttrs: HomelandInfo['prayAttrs'] }, done?: () => void): void {
    const { prayBuff, prayAttrs } = reply;
    // Setting `lastPrayBuff` to 0 ends the choice: once a blessing has been taken or kept,
    // `sendKeepPray` finds nothing left to keep.
    if (this._homelandInfo) Object.assign(this._homelandInfo, { prayBuff, prayAttrs, lastPrayBuff: 0 });
    this.changed(HomelandMessageDef.HOMELAND_PRAY_UPDATE);
    done?.();
  }

  /** Requests a blessing. The first one of a day is free. */
  sendPray(done?: () => void): void {
    // Once there is a blessing for today, the next one costs items, at a price set by the home's
    // level. If they do not suffice, nothing is sent and `done` is not called.
    const free = this.getPrayId() ? 0 : 1;
    const cost = GameModules.Config.HomelandLevelConfig?.[this.getHomelandLv()]?.buffCost ?? [];
    if (!free && !GameModules.ItemModel.checkItemsEnough(cost)) return;
    this.askOnce(RequestId.homePray, { free }, {}, (reply) => this.takeBlessing(reply, done));
  }

  /** Keeps yesterday's blessing. */
  sendKeepPray(done?: () => void): void {
    // 0 means that there is nothing to keep. The price is looked up with `getLastPrayHomelandLv`,
    // whereas `sendPray` uses the current level of the home.
    const prayBuff = this._homelandInfo?.lastPrayBuff ?? 0;
    const { HomelandBuffConfig } = GameModules.Config;
    const cost = HomelandBuffConfig?.[this.getLastPrayId()]?.[this.getLastPrayHomelandLv()]?.cost ?? [];
    if (prayBuff <= 0 || !GameModules.ItemModel.checkItemsEnough(cost)) return;
    this.askOnce(RequestId.homePrayKeep, { prayBuff }, {}, (reply) => this.takeBlessing(reply, done));
  }

  // ---- draws, exchanges, clues

  sendDraw(count: number, free: number, luck: number, failed?: () => void): void {
    const done = (reply: DrawReply): void => {
      // An open draw window shows the result itself. Otherwise the rewards, already granted by
      // then, appear in the general reward window.
      if (isOpen('HomelandRaffleView')) MessageCenter.ins().dispatchImmediate(MessageDef.HOMELAND_DRAW_CALLBACK, reply);
      // The player has left the window meanwhile.
      else GetRewardView.Open(reply.rewardInfo);
    };
    this.askOnce(RequestId.homeDraw, { count, free, luck }, {}, done, failed);
  }

  sendStartExchange(itemId: number, exchanges: number[]): void {
    if (!GameModules.AllianceModel?.isHaveAlliance()) {
      tip(NO_GUILD);
      return;
    }
    this.askOnce(RequestId.homeOffer, { itemId, exchanges }, {}, () => {
      // The item is remembered only after the server has accepted the offer.
      void storage.setItem(`${getUserSerialInfo()}HomelandAlwaysExchange`, String(itemId));
      dispatch(MessageDef.GUILD_EXCHANGE_APPLY);
    });
  }

  sendSelectClueWish(id: number): void {
    this.askOnce(RequestId.homeWish, { id }, {}, (reply) => {
      if (this._homelandInfo) this._homelandInfo.wishId = reply.id;
      dispatch(MessageDef.HOMELAND_SELECT_CLUE_WISH);
      dispatch(MessageDef.HOMELAND_CLUE_INFO_UPDATE);
    });
  }

  sendUnlockClue(id: number, index: number): void {
    this.askOnce(RequestId.homeClue, { id, index }, {}, (reply) => {
      // One index is kept per clue id; a later one replaces it.
      if (this._homelandInfo) this._homelandInfo.unlockClues[reply.id] = reply.index;
      const { clue, piece, rewardInfo } = reply;
      // Both are set when a surplus clue has been turned into a piece. This window comes in
      // addition to the one for the rewards.
      if (clue && piece) whenFree(() => openWindow('ExchangeTipsView', text(CLUE_EXCHANGED), [clue], [piece]));
      GetRewardView.Open(rewardInfo);
      dispatch(MessageDef.HOMELAND_CLUE_INFO_UPDATE);
    });
  }
}
