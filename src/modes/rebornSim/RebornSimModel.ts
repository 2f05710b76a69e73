/*
 * Talks to the server about the rebirth simulation and keeps its overall record. Each reply is
 * first written into `rebornInfo` and the manager and then announced by a message or a window, so
 * listeners find the new state in place. The running life is changed in place by `updateLife`,
 * which also renews its score and name. Finished lives move to `oldData`, where each one takes up
 * a bag.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { PushId, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { ShowData } from '../../ui/spine';
import { isOpen, openWindow } from '../../ui/windows';
import type { AttrMap, LifeEnd, LifeRecord, RebornSimInfo, RebornSimInitData } from './messages';
import { RebornSimManager } from './RebornSimManager';
import { type Life, RebornSimRoundData } from './RebornSimRoundData';
import { bagsAt, freeBag, PILL_ADVERT, scoreOf } from './rules';
import { CHAPTER, NO_BAG } from './texts';

/**
 * The rebirth simulation: short lives whose events the server picks.
 *
 *   RebornEntranceView → sendRebornSimStart → talents → points → sendAttrSelect
 *                      → RebornSimTourPanel: sendHandleEvent again and again → sendRoundEnd → RebornSimSettlementView
 */
export class RebornSimModel extends BaseSystem {
  /**
   * Null until the server's first push. Queries and actions have to allow for that.
   */
  rebornInfo: RebornSimInfo | null = null;
  readonly RebornSimManager = new RebornSimManager();

  constructor() {
    super();
    this.regNetMsg(PushId.rebornInfo, this.onRebornInfo);
    // The number of bags depends on the chapter of the main game, so it is worked out again when
    // that changes.
    MessageCenter.ins().addListener(MessageDef.CHAPTER_INFO_UPDATE, this.updateMaxBag, this);
  }

  static checkRedPoint = (): boolean => false;
  checkRedPoint = RebornSimModel.checkRedPoint;

  /**
   * Falls back to stage 1 without a running life.
   */
  get stage(): number {
    return this.RebornSimManager.getRoundData()?.stage ?? 1;
  }

  get chapter(): number {
    return this.RebornSimManager.getRoundData()?.chapter ?? 1;
  }

  onRebornInfo(info: RebornSimInfo): void {
    this.rebornInfo = info;
    this.updateMaxBag();
    // The saved life comes without score and name, so it is parsed in the next step, as are the
    // old lives. The message goes out last, when all of them are complete.
    this.RebornSimManager.readSaveData(info.currentInit ?? null, info.currentData ?? null);
    this.parseRoundDataData(this.RebornSimManager.getRoundData());
    for (const life of info.oldData) this.parseRoundDataData(life);
    dispatch(MessageDef.REBORNSIM_INFO_UPDATE);
  }

  updateMaxBag(): void {
    if (!this.rebornInfo) return;
    // Replaces the number in the record by one worked out from the chapter. `||` also turns a
    // chapter id of 0 into 1.
    this.rebornInfo.bagMax = bagsAt(GameModules.Config, GameModules.RaidInfoModel?.getChapterInfo()?.id || 1);
  }

  /** Adds score and name to a life. */
  parseRoundDataData<Record extends Life | null>(life: Record): Record {
    // Changes the given object and returns the same one. Null passes through, so callers needn't
    // check.
    if (life) {
      life.score = scoreOf(GameModules.Config, life.attr);
      life.nameStr = this.getName(life.name, life.firstName);
    }
    return life;
  }

  // ---- queries

  getAllLevelIds(): number[] {
    // Before the record arrives, only chapter 1 is offered.
    return this.rebornInfo ? records(GameModules.Config.RebornSimChapterConfig).map(({ id }) => id) : [1];
  }

  getCanPlayLevelIds(): number[] {
    const { rebornInfo } = this;
    // The next chapter after the last cleared one is open too: with `clearChapter` 2, chapters 1
    // to 3 can be played.
    return rebornInfo ? this.getAllLevelIds().filter((id) => id <= rebornInfo.clearChapter + 1) : [1];
  }

  getRoleShowSpineData(chapter: number, gender: number): ShowData | null {
    const row = GameModules.Config.RebornSimChapterConfig?.[chapter];
    if (!row) return null;
    const { FashionModel, RoleModel } = GameModules;
    // `gender` picks the outfit from the row's `show` list and is passed on as `subJob` below. A
    // missing outfit becomes an empty list.
    const info = FashionModel.CreateShowByCfg(0, row.show[gender] ?? [], 1, row.name);
    return FashionModel.CreteShowDataByInfo({ ...info, kungfuId: RoleModel.kungfuId, subJob: gender });
  }

  getAttrValue = (id: number): number => this.RebornSimManager.getRoundData()?.attr[id] ?? 0;
  getChapterName = (chapter: number): string => text(CHAPTER, Util.numToChinese(chapter));

  getName(name: number, firstName: number): string {
    const { RebornSimNameConfig: families, RebornSimFirstNameConfig: given } = GameModules.Config;
    // The family name comes first. Despite its name, the parameter `name` is the id of the family
    // name.
    return text(families?.[name]?.lastName ?? 0) + text(given?.[firstName]?.firstName ?? 0);
  }

  // ---- opening windows

  startNewGame(chapter: number): void {
    if (!this.rebornInfo) return;
    // Bags are taken up by the old lives. If none is free, the player only gets a tip and no
    // request is sent.
    const bag = freeBag(this.rebornInfo.oldData, this.rebornInfo.bagMax);
    if (bag === undefined) tip(NO_BAG);
    else this.sendRebornSimStart(chapter, bag);
  }

  openEntrance(): void {
    const { ViewManager } = GameModules;
    ViewManager.showCloud(() => {
      // Resumes where the player stopped. A running life comes first, then a new start if nothing
      // is prepared, then open talent choices, and finally the points.
      const manager = this.RebornSimManager;
      if (manager.getRoundData()) openWindow('RebornSimTourPanel');
      else if (!manager.getInitData()) openWindow('RebornEntranceView');
      else if (manager.HasTalentChoose()) openWindow('RebornSimTalentPanel');
      else openWindow('RebornSimTalentPointPanel');
      ViewManager.hideCloud();
    });
  }

  // ---- requests

  sendRebornSimStart(chapter: number, bag: number): void {
    this.askOnce(RequestId.rebornStart, { chapter, bag }, {}, ({ initData }) => {
      // The record and the manager share the same object, so later changes made by `prepared` show
      // in both.
      if (this.rebornInfo) this.rebornInfo.currentInit = initData;
      this.RebornSimManager.setInitData(initData);
      dispatch(MessageDef.INVEST_GAME_INFO_UPDATE);
      openWindow('RebornSimTalentPanel');
    });
  }

  sendDeleteCharacter(bag: number): void {
    this.askPerRow(RequestId.rebornDelete, { bag }, {}, () => {
      const lives = this.rebornInfo?.oldData ?? [];
      const place = lives.findIndex((life) => life.bag === bag);
      // The check matters, because `splice` with -1 would remove the last life instead.
      if (place >= 0) lives.splice(place, 1);
      dispatch(MessageDef.REBORN_DELETE_HERO);
    });
  }

  sendSelectEntry(entry: number): void {
    this.askOnce(RequestId.rebornEntry, { entry }, {}, ({ entryPoolList, selectedEntries, attr }) => {
      // The reply calls the attributes `attr`, while the prepared data keeps them as `attrMap`.
      this.prepared({ entryPoolList, selectedEntries, attrMap: attr });
      dispatch(MessageDef.REBORNSIM_ENTRY_SELECT);
    });
  }

  sendRefreshEntries(ad: boolean): void {
    this.askOnce(RequestId.rebornRefresh, { ad }, {}, ({ adRefresh, entryPoolList }) => {
      this.prepared({ adRefresh, entryPoolList });
      dispatch(MessageDef.REBORNSIM_ENTRY_SELECT);
    });
  }

  /**
   * Merges a reply into the life being prepared and leaves its other fields alone. Without such a
   * life the change is dropped.
   */
  private prepared(change: Partial<RebornSimInitData>): void {
    const init = this.RebornSimManager.getInitData();
    if (init) Object.assign(init, change);
  }

  sendAttrSelect(attr: AttrMap): void {
    this.askOnce(RequestId.rebornAttr, { attr }, {}, ({ roundData }) => {
      if (this.rebornInfo) this.rebornInfo.currentInit = undefined;
      // Ends the preparation. `GetCurAttr` prefers `initData`, so leaving it would hide the
      // attributes of the running life.
      this.RebornSimManager.setInitData(null);
      this.RebornSimManager.setRoundData(new RebornSimRoundData(roundData));
      // Makes sure that the entrance window is open before the message announces the new life.
      if (!isOpen('RebornEntranceView')) openWindow('RebornEntranceView');
      dispatch(MessageDef.REBORNSIM_ROUND_START);
    });
  }

  sendAttrAdd(ad: boolean): void {
    this.askOnce(RequestId.rebornTalent, { ad }, {}, ({ adTalent, totalTalent }) => {
      this.prepared({ adTalent, totalTalent });
      dispatch(MessageDef.REBORNSIM_TALENT_POINT_UPDATE);
    });
  }

  /** `failed` runs if there is no reply, so that the player can try again. */
  sendHandleEvent(eventId: number, buttonId?: number, ad?: boolean): void {
    const pill = GameModules.Config.RebornSimRealmConfig?.[this.stage]?.pellet ?? 0;
    // Settled before the request, since the reply may come with a different number of pills. An
    // advert counts only if the player holds none of the pills for this stage.
    const isAdvert = ad && !GameModules.ItemModel.GetItemCount(pill);
    this.askOnce(
      RequestId.rebornEvent,
      { eventId, buttonId, ad },
      {},
      ({ updateData }) => {
        if (isAdvert) GameModules.AdModel.countAd(PILL_ADVERT);
        // The life is updated before the messages, so that windows redraw with the new values.
        this.updateLife(updateData);
        const rewards = GameModules.Config.RebornSimEventConfig?.[eventId]?.rewards;
        // These rewards come from the event's row, not from the reply, and serve as a tip.
        if (rewards?.length) dispatch(MessageDef.REBORN_ATTR_REWARD_TIP, rewards);
        dispatch(MessageDef.TEMPLE_REBORN_END_EVENT);
      },
      () => dispatch(MessageDef.REBORN_EVENT_FAILED),
    );
  }

  private updateLife(change: Partial<LifeRecord>): void {
    const life = this.RebornSimManager.getRoundData();
    // `Object.assign` keeps the life's identity, so windows that hold it see the change. Parsing
    // follows, because new attributes change the score.
    if (life) this.parseRoundDataData(Object.assign(life, change));
  }

  sendRoundEnd(): void {
    this.askOnce(RequestId.rebornEnd, {}, {}, (reply) => this.ended(reply));
  }

  private ended(reply: LifeEnd): void {
    const { bagMax, dailyChapterReward, rewardChapter, roundData, success } = reply;
    const info = this.rebornInfo;
    if (info) {
      // The running life is removed from the record here, and the finished one is added to the old
      // lives below.
      Object.assign(info, { bagMax, dailyChapterReward, rewardChapter, currentData: undefined });
      // A shallow copy is stored, so that score and name are added to it and not to the reply.
      info.oldData.push(this.parseRoundDataData({ ...roundData }));
    }
    // Must come before `endRound`, which copies the manager's life for the settlement window and
    // then clears it.
    this.updateLife(roundData);
    this.RebornSimManager.endRound(reply);
    // Only a success in a chapter beyond the last cleared one goes on. With `clearChapter` 2,
    // winning chapter 3 raises it to 3, and chapter 4 becomes playable.
    if (!info || !success || roundData.chapter <= info.clearChapter) return;
    openWindow('RebornSimSettleChapterView', roundData.chapter);
    info.clearChapter = roundData.chapter;
    dispatch(MessageDef.REBORN_CHAPTER_INFO_UPDATE);
  }

  sendRevive(ad: boolean): void {
    this.askOnce(RequestId.rebornRevive, { ad }, {}, ({ updateData }) => {
      // The reply's changes go into the running life before windows are told to redraw.
      this.updateLife(updateData);
      dispatch(MessageDef.REBORN_REBORN_AD_FEFRESH);
    });
  }

  sendClaimChapterReward(_chapter: number): void {
    this.askOnce(RequestId.rebornChapterReward, {}, {}, ({ rewardChapter, rewardInfo }) => {
      // The record is updated before the reward window opens, and the message then refreshes the
      // views of the chapters.
      if (this.rebornInfo) this.rebornInfo.rewardChapter = rewardChapter;
      GetRewardView.Open(rewardInfo);
      dispatch(MessageDef.REBORN_CHAPTER_INFO_UPDATE);
    });
  }
}
