import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import type { Failure } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { CommonUtils } from '../../../core/util/CommonUtils';
import type { Label } from '../../../engine';
import { attributesChanged } from '../../../growth/base/attributesChanged';
import { GameServer } from '../../../net/clock/GameServer';
import { type ReplyOf, RequestId } from '../../../net/protocol/messages';
import { News } from '../../../ui/News';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../../ui/rows';
import { isOpen, openWindow, windowOf } from '../../../ui/windows';
import type { DealMap } from '../messages';
import { isRelic, type KnownFish, openedScene } from '../rules';
import { FishDealType } from './FishConst';
import { FishingState, SALE_COIN } from './FishingState';

type CastReply = ReplyOf<typeof RequestId.fishCast>;
type DealReply = ReplyOf<typeof RequestId.fishDeal>;

const USED_UP = 30032712; // {0}不足
const FISHING = 12;
const RETRY_MS = 1000;
/** Delay in ms after a cast has started during which the catch window stays closed. */
const BEGIN_MS = 3;
const GAME = 'VortexFishActivityGameView';
/** Number of items that are shown one by one. */
const MOST_WINDOWS = 3;
const toStack = ({ id }: { id: number }): Stack => ({ id, count: 1 });

/** Casting, and the use of caught fish. */
export abstract class Catching extends FishingState {
  /** True while a cast starts. */
  fishing = false;
  /** True while a request from the catch window is pending. */
  clickProtect = false;
  /** Rewards collected in the background, shown when the player returns to the fishing screen. */
  slientModeFishReward: Stack[] = [];
  protected readonly news = new News(() => GameModules.FishRoomModel.isInFishRoom());

  abstract get isAutoFish(): boolean;
  abstract startAutoFish(): boolean;
  abstract stopAutoFish(leaves?: boolean): void;
  abstract autoDealAllFish(opensCatch: boolean): void;
  abstract isFishSpeedAdd(): boolean;
  abstract isNeedSlientMode(): boolean;
  protected abstract checkFishBaitBagTryToUpdate(): void;
  abstract changeFishBait(bait: number): void;
  abstract sendChangeScene(id: number, entered: (() => void) | null): void;

  // ---- casting

  /** Casts `count` lines. The caller checks energy and other conditions. */
  sendFishing(count: number, isRetry = false): void {
    const fields = { count };
    const answered = (reply: CastReply): void => this.castAnswered(reply, count);
    const failed = (why: Failure): void => {
      if (!this.isAutoFish) return;
      if (isRetry || why === 'lost') this.stopAutoFish();
      else TimerManager.ins().doTimer(RETRY_MS, 1, () => this.castAgain(count), this);
    };
    if (this.isAutoFish && !isRetry) this.askInBackground(RequestId.fishCast, fields, {}, answered, failed);
    else this.askOnce(RequestId.fishCast, fields, {}, answered, failed);
  }

  /** Automatic fishing tries a failed cast once more: the line may still be in the water, because the server's clock is a little behind. */
  private castAgain(count: number): void {
    if (this.isAutoFish && !this.isCasting) this.sendFishing(count, true);
  }

  private castAnswered(answer: CastReply, count: number): void {
    const reply = CommonUtils.copyDataHandler(answer);
    const info = this.fishInfo;
    const { fishResult, bigger, food, level, exp } = reply;
    const before = { level: info.level, usedUp: food === info.food ? 0 : info.food };
    const fishInfos: KnownFish[] = fishResult.fishInfos.map((fish) => this.know(fish));
    // The server lists each fish that the tide doubled directly after its original.
    const doubled = fishInfos.length - (fishResult.escapes.length || count);
    for (const [i, fish] of fishInfos.slice(0, 2 * Math.max(0, doubled)).entries()) if (i % 2) fish.isDouble = true;
    const items = fishResult.items ?? [];
    // Items of earlier casts may still wait for their window.
    const unseen = [...(info.fishResult.items ?? []), ...items];
    Object.assign(info, { food, level, exp, fishResult: { ...fishResult, fishInfos, items: unseen } });
    // Some attributes of kept fish become active at a level.
    if (level > before.level) attributesChanged(FISHING);

    const raid = GameModules.RaidMgr.mFishRaid;
    if (raid) {
      for (const { id } of items) this.unlockPic({ id, multi: 0 });
      this.fishing = true;
      TimerManager.ins().doTimer(BEGIN_MS, 1, this.begun, this);
      const cast = {
        id: GameModules.ActorModel.actorID,
        fishIds: fishInfos.map(({ id }) => id),
        itemIds: items.map(({ id }) => id),
        escapes: fishResult.escapes,
        time: fishResult.time,
        bigger,
        isMe: true,
        isSpeed: this.isFishSpeedAdd(),
      };
      info.nextFishTime = raid.startFishing(cast, () => this.castOver(before), GameServer.serverTimeMilli);
    }
    this.checkFishBaitBagTryToUpdate();
    dispatch(MessageDef.FISH_START_FISHING_UPDATE);
  }

  private begun(): void {
    this.fishing = false;
  }

  /** Runs at the end of a cast: updates the level and shows the catch. `usedUp`: the bait that ran out with this cast; 0 for none. */
  private castOver(before: { level: number; usedUp: number }): void {
    TimerManager.ins().remove(this.begun, this);
    this.fishing = false;
    // A cast ends earlier if the player has left its scene.
    this.fishInfo.nextFishTime = Math.min(this.fishInfo.nextFishTime, GameServer.serverTimeMilli);
    const { food, fishResult, level } = this.fishInfo;
    if (before.usedUp) {
      this.changeFishBait(food);
      tip(USED_UP, ResDataPath.GetItemNameById(before.usedUp));
    }
    if (this.isAutoFish) {
      if (fishResult.fishInfos.length) this.autoDealAllFish(true);
      else this.startAutoFish();
    } else if (fishResult.fishInfos.length) {
      this.openFishRewardPanel();
      dispatch(MessageDef.FISH_DEAK_TIP_UPDATE);
    }
    const scene = this.unlockNewSceneId(before.level, level);
    if (scene) this.showNewScene(scene);
    const { fashion } = fishResult;
    if (fashion) this.news.tell(() => GetRewardView.Open({ items: [], fashion } as never));
    this.checkFishItemTryOpen();
    dispatch(MessageDef.FISH_START_ANIM_FISHING);
  }

  /**
   * Moves the player to the new scene. In an event scene, or after fishing in the background, a window with a button that leads there opens
   * instead.
   */
  private showNewScene(scene: number): void {
    const isEvent = GameModules.Config.FishSceneConfig?.[this.fishInfo.scene]?.isActivity;
    if (GameModules.FishRoomModel.isInFishRoom() && !isEvent)
      this.sendChangeScene(scene, () => openWindow('FishNewLevelPnael', scene, false));
    else this.news.tell(() => openWindow('FishNewLevelPnael', scene, true));
  }

  /** Best scene unlocked by a level-up; 0 if there is none. */
  unlockNewSceneId(before: number, now: number): number {
    return openedScene(GameModules.Config, before, now, GameServer.serverOpenDay);
  }

  // ---- the catch is shown

  /** Shows a caught fish: the one with this `uid`, or the first one. In the background, only the entrance tells the player about it. */
  openFishRewardPanel(uid?: number): void {
    if (this.fishing) return;
    if (!GameModules.FishRoomModel.isInFishRoom()) {
      dispatch(MessageDef.FISH_DEAK_TIP_UPDATE);
      return;
    }
    openWindow('FishRewardPanel', uid);
    const views = GameModules.ViewManager;
    const game = isOpen(GAME) ? views.getView(windowOf(GAME)!) : undefined;
    const panel = views.getView(windowOf('FishRewardPanel')!);
    // Keeps a running mini game above the catch window.
    if (game?.parent && panel) game.parent.addChildAt(panel, Math.max(0, game.parent.getChildIndex(game)));
  }

  checkFishRewardTryOpen(): void {
    if (this.isHaveNotDeadFish()) this.openFishRewardPanel();
  }

  /** Shows caught items that are not fish, one window at a time, or keeps them until the player returns to the fishing screen. */
  checkFishItemTryOpen(): void {
    const { items = [] } = this.fishInfo.fishResult;
    if (!items.length) return;
    if (!GameModules.FishRoomModel.isInFishRoom()) {
      this.slientModeFishReward.push(...items.splice(0).map(toStack));
      return;
    }
    // Automatic fishing may have collected many while the player was not looking.
    if (items.length > MOST_WINDOWS && !isOpen('FishItemRewardPanel')) {
      GetRewardView.OpenWithItems(items.splice(0).map(toStack));
      return;
    }
    if (!isOpen('FishItemRewardPanel'))
      openWindow('FishItemRewardPanel', () => TimerManager.ins().doNext(this.checkFishItemTryOpen, this));
  }

  // ---- hand-book

  /** Keeps the best quality of each type. */
  protected noteQuality(id: number): void {
    const row = GameModules.Config.FishConfig?.[id];
    const best = this.fishInfo.fishTypeQualityPic;
    if (row) best[row.type] = Math.max(best[row.type] ?? 0, row.quality);
  }

  /** Updates the record weight of a fish in the album. */
  unlockPic({ id, multi }: { id: number; multi: number }): void {
    const { pics } = this.fishInfo;
    pics[id] = { id, multi: Math.max(multi, pics[id]?.multi ?? 0) };
    this.noteQuality(id);
    dispatch(MessageDef.FISH_ILLUS_UPDATE);
  }

  // ---- use of the fish

  /** Keeps, sells or hands in fish. Ignores further calls until the server replies. */
  sendDealFish(type: FishDealType, uids: number[], done?: () => void, auto = false): void {
    if (this.clickProtect) return;
    this.clickProtect = true;
    this.sendDealFishMutl({ [type]: uids }, done, auto);
  }

  sendDealFishMutl(dealMap: DealMap, done?: () => void, auto = false): void {
    const fields = { dealMap, auto: Number(auto) };
    const answered = (reply: DealReply): void => this.dealAnswered(dealMap, reply, done);
    const failed = (): void => this.dealFailed();
    if (auto) this.askInBackground(RequestId.fishDeal, fields, null, answered, failed);
    else this.ask(RequestId.fishDeal, fields, null, answered, failed);
  }

  /** After a refused request, automatic fishing tries again. */
  private dealFailed(): void {
    this.clickProtect = false;
    dispatch(MessageDef.FISH_DEAK_TIP_UPDATE);
    if (this.isAutoFish) TimerManager.ins().doTimer(RETRY_MS, 1, this.dealAgain, this);
  }

  private dealAgain(): void {
    if (this.isAutoFish) this.autoDealAllFish(false);
  }

  private dealAnswered(dealMap: DealMap, answer: DealReply, done?: () => void): void {
    this.clickProtect = false;
    const reply = CommonUtils.copyDataHandler(answer);
    if (reply.result === 1) {
      this.dealFailed();
      return;
    }
    const { fails = [], fishInfos: returned = [], orders = [], rewards = [], extraPrice } = reply;
    for (const [type, uids = []] of Object.entries(dealMap))
      for (const uid of uids) if (!fails.includes(uid)) this.settle(Number(type), uid, reply);

    if (extraPrice && (extraPrice[SALE_COIN] ?? 0) > 0) {
      this.fishInfo.extraPrice = extraPrice;
      dispatch(MessageDef.FISH_PRICE_REWARN_UPDATE);
    }
    for (const index of orders) if (this.fishInfo.orders[index]) this.fishInfo.orders[index].progress++;
    if (orders.length) dispatch(MessageDef.FISH_DAILY_ORDERS_UPDATE);

    if (this.isAutoFish) {
      if (!this.isHaveNotDeadFish() && !returned.length) this.startAutoFish();
      else if (fails.length) this.autoDealAllFish(false);
    }
    done?.();
    TimerManager.ins().doNext(() => this.showRewards(rewards), this);
    dispatch(MessageDef.FISH_DEAL_UPDATE);
  }

  /** Updates the data after a fish was kept, delivered or sold. */
  private settle(
    type: FishDealType,
    uid: number,
    { fishInfos: [returned] = [], rewards = [], orders = [] }: DealReply,
  ) {
    const waiting = this.fishInfo.fishResult.fishInfos;
    const at = waiting.findIndex((fish) => fish.uid === uid);
    if (at < 0) return;
    const fish = CommonUtils.copyDataHandler(waiting[at]);
    if (type === FishDealType.putIn) {
      this.fishInfo.slots[fish.type] = fish;
      if (returned) {
        waiting[at] = this.know(returned);
        dispatch(MessageDef.FISH_REPLACE_UPDATE);
      } else waiting.splice(at, 1);
      attributesChanged(FISHING);
    } else waiting.splice(at, 1);
    this.unlockPic(fish);
    this.flyAway(type, fish, rewards, orders);
  }

  /** Animates the fish from the catch window to its destination. */
  private flyAway(type: FishDealType, fish: KnownFish, rewards: Stack[], orders: number[]): void {
    const views = GameModules.ViewManager;
    const panel = views.getView(windowOf('FishRewardPanel')!) as { newNameLab?: Label } | undefined;
    const from = panel?.newNameLab;
    const scene = GameModules.RaidMgr.mFishRaid?.fishMainView;
    if (!from || !scene) return;
    if (type === FishDealType.putIn) scene.playPutInIconFlyAnim(from, fish);
    else if (type === FishDealType.shell) scene.playSellIconFlyAnim(from, rewards);
    else scene.playerSubmitIconFlyAnim(from, fish.id, orders);
  }

  /** Shows rewards other than sale coins: immediately, or when the player returns to the fishing screen. */
  private showRewards(rewards: Stack[]): void {
    if (rewards.every(({ id }) => id === SALE_COIN)) return;
    if (this.isNeedSlientMode()) this.slientModeFishReward.push(...rewards);
    else if (!isOpen(GAME)) GetRewardView.OpenWithItems(rewards);
  }

  protected isJunk = (fish: KnownFish): boolean => isRelic(fish.type);
}
