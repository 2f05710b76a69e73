import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { afterReply } from '../../../core/records/PendingRequests';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { attributesChanged } from '../../../growth/base/attributesChanged';
import { PushId, type ReplyOf, RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { FishAttr, FishInfo, FishOrder } from '../rules';
import { AutoFishing } from './AutoFishing';
import { FISHING_CARD } from './FishingState';

const LOCKED = 30035940; // 已锁定，不会被替换
const UNLOCKED = 30035941; // 已解锁
const [FISHING, CURIOS] = [12, 15];
const NEWS_OF_FISH = 5;
const [RAISED, GRADE] = ['common_levelup_1_mp3', 'effect_realmWin_mp3'];

/** True for a reply without data. */
const isEmpty = (reply: object): boolean => !Object.keys(reply).length;

/**
 * The player's fishing. The base classes contain the state (`FishingState`), casting and its catch (`Catching`), and
 * automatic fishing (`AutoFishing`). This class contains the other requests.
 */
export class FishingModel extends AutoFishing {
  /** Called once after the next scene has been entered. */
  changeSceneCallBack: (() => void) | null = null;
  /** The player has left. If a scene that he asked for before arrives only now, it must not open. */
  hasLeft = false;

  constructor() {
    super();
    this.regNetMsg(PushId.rod, this.onFishRodUpdate);
    this.regNetMsg(PushId.raft, this.sc_fish_Raft_update);
    this.regNetMsg(PushId.fishOrders, this.sc_fish_order_refresh);
    MessageCenter.ins().addListener(MessageDef.RECONNET_SUCCESS, this.reconnected, this);
    MessageCenter.ins().addListener(MessageDef.Recharge_Info_Update, this.onPaid, this);
  }

  /** Stores the player's record. */
  initData(info: FishInfo): void {
    const { FishConfig } = GameModules.Config;
    // The items of the last cast were shown before this login.
    const result = {
      ...info.fishResult,
      items: [],
      fishInfos: info.fishResult.fishInfos.map((fish) => this.know(fish)),
    };
    const slots = Object.entries(info.slots).map(([type, fish]) => [type, fish && this.know(fish)]);
    this.fishInfo = {
      ...info,
      fishResult: result,
      slots: Object.fromEntries(slots),
      fishTypeQualityPic: {},
      nextFishTime: 0,
    };
    for (const pic of Object.values(this.fishInfo.pics)) if (pic && FishConfig?.[pic.id]) this.noteQuality(pic.id);
    for (const { id } of records(GameModules.Config.FishRodConfig))
      MessageCenter.ins().addListener(`${MessageDef.ITEM_CHANGE}${id}`, this.rodListener(id), this);
    this.watchPrivilegeRod();
    MessageCenter.ins().addListener(MessageDef.MOUTH_CARD_UPDATE, this.updateFishCardTime, this);
    MessageCenter.ins().addListener(MessageDef.MOUTH_CARD_UPDATE, this.equipPaidRods, this);
  }

  private reconnected(): void {
    this._isAutoFish = false;
    this.fishing = false;
    this.clickProtect = false;
    dispatch(MessageDef.AUTO_FISH_STATU_UPDATE);
  }

  private raid() {
    return GameModules.RaidMgr?.mFishRaid;
  }

  // ---- scenes

  /** Moves to another scene. `entered` is called after the arrival. */
  sendChangeScene(id: number, entered: (() => void) | null = null): void {
    this.hasLeft = false;
    // The message with the scene can arrive before the reply.
    const isSent = this.askOnce(
      RequestId.fishScene,
      { id },
      {},
      (reply) => {
        this.fishInfo.scene = reply.id;
      },
      () => {
        this.changeSceneCallBack = null;
      },
    );
    if (isSent) this.changeSceneCallBack = entered;
  }

  /** Enters a scene. Its data arrives as a message to `FishRoomModel`. */
  sendEnterFishMap(id?: number): void {
    this.hasLeft = false;
    GameModules.SettingModel?.onSubscribeRequest([NEWS_OF_FISH]);
    this.askOnce(RequestId.fishMapEnter, id ? { id } : {});
  }

  sendEnterVortexFish(): void {
    const scene = this.event?.getSceneMapId?.();
    if (scene) this.sendEnterFishMap(scene);
  }

  override cs_fish_map_leave(): void {
    this.hasLeft = true;
    this.Rpc(RequestId.fishMapLeave, {});
    // Ends the scene at once, without waiting for the reply.
    GameModules.RaidMgr.FishMapClear();
  }

  /** Stops fishing when a two-player mini game starts. */
  joinDoubleMiniGame(): void {
    if (!this.isAutoFish) return;
    this.stopAutoFish(false);
    this.cs_fish_map_leave();
  }

  // ---- hand-book, logs, orders

  sendActiveIllue(id: number): void {
    this.askPerRow(RequestId.fishSet, { id }, {}, ({ rewards }) => {
      this.fishInfo.fetters.push(id);
      if (rewards?.length) GetRewardView.OpenWithItems(rewards);
      dispatch(MessageDef.FISH_ILLUS_UPDATE);
      dispatch(MessageDef.ATTR_CHANGE, FISHING);
    });
  }

  sendShipLogUpgrade(id: number, count: number): void {
    this.askOnce(RequestId.shipLogUp, { id, count }, {}, (reply) => {
      if (isEmpty(reply)) return;
      const log = this.fishInfo.shipLogs[id] ?? { id, exp: 0, record: [], time: 0 };
      this.fishInfo.shipLogs[id] = log;
      log.exp = reply.exp ?? log.exp;
      log.time = reply.time ?? 0;
      MessageCenter.ins().dispatchImmediate(MessageDef.FISH_SHIP_LOG_UPDATE, log.exp === this.getShipLogMaxExpById(id));
    });
  }

  sendShipLogReward(id: number): void {
    this.askPerRow(RequestId.shipLogReward, { id }, {}, (reply) => {
      const log = this.fishInfo.shipLogs[id];
      if (isEmpty(reply) || !log) return;
      log.record = reply.record ?? [];
      GetRewardView.Open(reply.rewardInfo);
      MessageCenter.ins().dispatchImmediate(MessageDef.FISH_SHIP_LOG_UPDATE);
    });
  }

  sendRefreshOrders(index: number): void {
    this.askPerRow(RequestId.fishOrderRefresh, { index }, {}, ({ id }) => {
      this.fishInfo.orders[index] = { id, progress: 0, received: false };
      dispatch(MessageDef.FISH_DAILY_ORDERS_UPDATE);
    });
  }

  sendGetOrdersReward(index: number): void {
    this.askPerRow(RequestId.fishOrderReward, { index }, {}, ({ rewardInfo }) => {
      this.fishInfo.orders[index].received = true;
      GetRewardView.Open(rewardInfo);
      dispatch(MessageDef.FISH_DAILY_ORDERS_UPDATE);
    });
  }

  private sc_fish_order_refresh({ orders }: { orders: FishOrder[] }): void {
    this.fishInfo.orders = orders;
    dispatch(MessageDef.FISH_DAILY_ORDERS_UPDATE);
  }

  /** Claims the additional income of the golden rod. */
  sendPriceReward(): void {
    this.askOnce(RequestId.fishPriceReward, {}, {}, ({ rewards }) => {
      GetRewardView.OpenWithItems(rewards);
      this.fishInfo.extraPrice = {};
      dispatch(MessageDef.FISH_PRICE_REWARN_UPDATE);
    });
  }

  sendFishLock(type: number, lock: number): void {
    this.askOnce(RequestId.fishLock, { type, lock }, {}, () => {
      const fish = this.getFishInfoByType(type);
      if (fish) fish.lock = lock;
      tip(lock ? LOCKED : UNLOCKED);
      dispatch(MessageDef.FISH_LOCK_UPDATE);
    });
  }

  // ---- rod and raft

  private celebrate(before: number, now: number): void {
    GameModules.SoundManager?.PlayEffect(now > before ? GRADE : RAISED);
  }

  private rodChanged(): void {
    dispatch(MessageDef.FISH_ROD_PANEL_UPDATE);
    attributesChanged(FISHING);
  }

  /** Upgrades the rod by one level, or with `upgradeAll` as far as the materials allow. */
  sendRodUpgrade(upgradeAll: boolean): void {
    this.askOnce(RequestId.rodUp, { upgradeAll }, {}, ({ rank, level, exp }) => {
      this.celebrate(this.fishInfo.rodRank, rank);
      Object.assign(this.fishInfo, { rodRank: rank, rodLevel: level, rodExp: exp });
      this.rodChanged();
    });
  }

  sendRodSwitch(id: number): void {
    this.askOnce(RequestId.rodSwitch, { id }, {}, (reply) => this.useRod(reply.id));
  }

  private useRod(id: number): void {
    const isNew = id !== this.fishInfo.rodId;
    this.fishInfo.rodId = id;
    this.watchPrivilegeRod();
    // Switching the rod would end the animation of a running cast.
    if (isNew) this.raid()?.switchRod(GameModules.ActorModel.actorID, id);
    this.rodChanged();
  }

  private onFishRodUpdate({ rank, level, exp, rodId }: { rank: number; level: number; exp: number; rodId: number }) {
    Object.assign(this.fishInfo, { rodRank: rank, rodLevel: level, rodExp: exp });
    this.useRod(rodId);
  }

  sendRodRefine(failed: () => void): void {
    const washed = ({ rodTempAttrs }: ReplyOf<typeof RequestId.rodWash>): void => {
      this.fishInfo.rodTempAttrs = rodTempAttrs;
      dispatch(MessageDef.FISH_ROB_REFINE_UPDATE, 1);
    };
    this.askOnce(RequestId.rodWash, {}, {}, washed, failed);
  }

  /** Accepts the attributes of the last wash. */
  sendRodSwitchAttr(): void {
    if (!this.getRobTempAttrs().length) return;
    this.askOnce(RequestId.rodWashKeep, {}, {}, () => {
      const fresh: FishAttr[] = this.getRobTempAttrs();
      Object.assign(this.fishInfo, { rodAttrs: fresh, rodTempAttrs: [] });
      dispatch(MessageDef.FISH_ROB_REFINE_UPDATE, 2);
      dispatch(MessageDef.ATTR_CHANGE, FISHING, CURIOS);
    });
  }

  sendRaftUpgrade(upgradeAll: boolean): void {
    this.askOnce(RequestId.raftUp, { upgradeAll }, {}, ({ rank, level, exp }) => {
      this.celebrate(this.fishInfo.raftRank, rank);
      Object.assign(this.fishInfo, { raftRank: rank, raftLevel: level, raftExp: exp });
      dispatch(MessageDef.FISH_RAFT_UPGRADE_UPDATE);
      attributesChanged(FISHING);
    });
  }

  sendRaftSwitch(id: number): void {
    this.askOnce(RequestId.raftSwitch, { id }, {}, (reply) => {
      this.fishInfo.raftId = reply.id;
      this.raid()?.switchRaft(GameModules.ActorModel.actorID, reply.id);
      dispatch(MessageDef.FISH_RAFT_SWITCH_UPDATE);
    });
  }

  private sc_fish_Raft_update({
    rank,
    level,
    exp,
    raftId,
  }: {
    rank: number;
    level: number;
    exp: number;
    raftId: number;
  }) {
    const isNew = raftId !== this.fishInfo.raftId;
    Object.assign(this.fishInfo, { raftRank: rank, raftLevel: level, raftExp: exp, raftId });
    if (isNew) this.raid()?.switchRaft(GameModules.ActorModel.actorID, raftId);
    dispatch(MessageDef.FISH_RAFT_SWITCH_UPDATE);
    attributesChanged(FISHING);
  }

  // ---- rods that are equipped or removed automatically

  private readonly rodListeners = new Map<number, () => void>();

  /** Returns one cached listener per rod, so repeated calls of `initData` do not register it twice. */
  private rodListener(id: number): () => void {
    const known = this.rodListeners.get(id) ?? (() => this.equipNewRod(id));
    this.rodListeners.set(id, known);
    return known;
  }

  /** Equips a newly received rod. */
  private equipNewRod(id: number): void {
    if (this.fishInfo.rodId !== id && this.isUnlockFishRod(id)) this.sendRodSwitch(id);
  }

  /** Rods of the card that was bought last, until the card is active. */
  private paidRods: number[] = [];

  private equipPaidRods(): void {
    const active = this.paidRods.filter((id) => this.isUnlockFishRod(id));
    this.paidRods = this.paidRods.filter((id) => !active.includes(id));
    for (const id of active) this.equipNewRod(id);
  }

  private onPaid(shopId?: number): void {
    if (!this.fishInfo.slots) return;
    const rods = records(GameModules.Config.FishRodConfig);
    this.paidRods = rods.filter((rod) => rod.isPrivilege && rod.shopId === shopId).map(({ id }) => id);
    this.equipPaidRods();
    if (shopId !== FISHING_CARD) return;
    this.automation.autoConfig.fishing_mutl = true;
    this.automation.updateRecord();
    dispatch(MessageDef.FISH_MOUTH_CARD_UPDATE);
    dispatch(MessageDef.FISH_MUTL_UPDATE);
  }

  /** While the current rod depends on a privilege card, checks every second that the card is active. */
  private watchPrivilegeRod(): void {
    const timers = TimerManager.ins();
    if (GameModules.Config.FishRodConfig?.[this.fishInfo.rodId]?.isPrivilege)
      timers.doTimer(1000, 0, this.checkPrivilegeRod, this);
    else timers.remove(this.checkPrivilegeRod, this);
  }

  private checkPrivilegeRod(): void {
    if (this.isUnlockFishRod(this.fishInfo.rodId)) return;
    console.log('当前使用的特权鱼竿到期，换成初始鱼竿');
    const id = GameModules.Config.FishBaseConfig!.initFishRodId;
    this.askInBackground(RequestId.rodSwitch, { id }, {}, (reply) => this.useRod(reply.id));
  }

  // ---- bait

  /** Saves the order in which baits are used. Removes used-up baits from the list. */
  sendBaitBagUpdate(foodBag: number[]): void {
    this.askOnce(RequestId.fishBaits, { foodBag }, {}, ({ curFood }) => {
      this.fishInfo.foodBag = foodBag;
      this.changeFishBait(curFood);
      dispatch(MessageDef.FISH_UNEQUIP_BAIT_BAG_UPDATE);
    });
  }

  sendFoodPutin(bait: number): void {
    afterReply(RequestId.fishBaits, () => {
      const { foodBag } = this.fishInfo;
      if (!foodBag.includes(bait) && !this.isMaxBaitBagCount())
        this.sendBaitBagUpdate([...foodBag, bait].filter(this.owns));
    });
  }

  sendFoodUnequip(bait: number): void {
    afterReply(RequestId.fishBaits, () => {
      const { foodBag } = this.fishInfo;
      if (foodBag.includes(bait)) this.sendBaitBagUpdate(foodBag.filter((id) => id !== bait && this.owns(id)));
    });
  }

  protected override checkFishBaitBagTryToUpdate(): void {
    const left = this.fishInfo.foodBag.filter(this.owns);
    if (left.length < this.fishInfo.foodBag.length) this.sendBaitBagUpdate(left);
  }

  /** Shows a bait on the hook without a request. The server has already changed it. */
  override changeFishBait(bait: number): void {
    this.fishInfo.food = bait;
    this.raid()?.switchBait(GameModules.ActorModel.actorID, bait);
    dispatch(MessageDef.FISH_BAIT_UPDATE);
  }
}
