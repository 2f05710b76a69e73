import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { tip } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { attributesChanged } from '../../../growth/base/attributesChanged';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { type KnownFish, ordersFor } from '../rules';
import { Catching } from './Catching';
import { FishDealType } from './FishConst';

/** Energy cost of a cast. */
export const ENERGY = 65;
const STOPPED = 30035835; // 自动垂钓已停止
const CARD_OVER = 30035852; // 垂钓卡已到期
const SEVERAL = 3;
const RARE = 7;
const FISHING = 12;

/** Lets automatic fishing keep or sell the waiting fish. */
export interface Sorted {
  /** Fish that the player must decide on. */
  manualList: number[];
  shellList: number[];
  submitList: number[];
}

/**
 * Automatic fishing: the next cast starts after the end of the previous one, or after the answer about its catch. It
 * continues without the fishing window, because the scene keeps running.
 */
export abstract class AutoFishing extends Catching {
  protected _isAutoFish = false;

  abstract cs_fish_map_leave(): void;

  get isAutoFish(): boolean {
    return this._isAutoFish;
  }

  set isAutoFish(isOn: boolean) {
    this._isAutoFish = isOn;
    dispatch(MessageDef.AUTO_FISH_STATU_UPDATE);
  }

  /** Stops automatic fishing and shows a tip. If the fishing window is closed, the player also leaves the scene. */
  stopAutoFish(leaves = true): void {
    this.isAutoFish = false;
    tip(STOPPED);
    if (leaves && GameModules.RaidMgr.mFishRaid?.IsBackground()) this.cs_fish_map_leave();
  }

  private get wishes() {
    return this.automation.autoConfig;
  }

  /** Number of lines per cast. */
  getAutoMutlFishCount(): number {
    return this.wishes.fishing_mutl ? SEVERAL : 1;
  }

  isFishSpeedAdd(): boolean {
    return this.wishes.fishing_isFastMode && this.isAutoFish;
  }

  /** Runs one step of automatic fishing. Returns true if it cast a line. */
  startAutoFish(): boolean {
    const items = GameModules.ItemModel;
    const isWatched = GameModules.FishRoomModel.isInFishRoom();
    if (!items.checkItemEnough(ENERGY, 1, isWatched, 1, 0, 0, false)) {
      if (this.isAutoFish) this.stopAutoFish();
      return false;
    }
    if (this.isHaveNotDeadFish()) {
      this.openFishRewardPanel();
      return false;
    }
    this.sendFishing(Math.max(1, Math.min(this.getAutoMutlFishCount(), items.GetItemCount(ENERGY))));
    return true;
  }

  // ---- selection of the catch

  /** Whether a fish is left for the player to decide on. */
  checkFishEnoughAutoFish(fish: KnownFish): boolean {
    const { wishes } = this;
    const row = GameModules.Config.FishConfig?.[fish.id];
    if (fish.quality >= RARE && (this.fishInfo.fishTypeQualityPic[fish.type] ?? 0) < RARE) return true;
    if (wishes.fishing_unusual && row?.isUnusual) return true;
    if (fish.quality >= wishes.fishing_quality && this.isWanted(fish)) return true;
    if (this.isJunk(fish)) return false;
    const { isSelected, quality } = wishes.fishMaxQualitySelect;
    return (isSelected && (row?.quality ?? 0) >= quality) || !this.getFishInfoByType(fish.type);
  }

  private isWanted(fish: KnownFish): boolean {
    const { fishing_enoughPower: byPower, fishing_type: wanted } = this.wishes;
    if (!byPower && !wanted.isSelected) return true;
    if (byPower && this.gainOf(fish) > 0) return true;
    return wanted.isSelected && (wanted.type <= 0 || wanted.type === fish.type);
  }

  /** Power gained by keeping this fish instead of the current one of its type. */
  gainOf(fish: KnownFish): number {
    const Equip = registry.get('EquipModel')!;
    return Equip.fishcCalPower(fish) - Equip.fishcCalPower(this.getFishInfoByType(fish.type));
  }

  /** Sorts fish by their use. Each delivered fish counts for its orders before the next one is checked. */
  getDealMap(fishes: readonly KnownFish[]): Sorted {
    const sorted: Sorted = { manualList: [], shellList: [], submitList: [] };
    const orders = CommonUtils.copyDataHandler(this.fishInfo.orders);
    for (const fish of fishes) {
      const fitting = this.wishes.fishing_autoOrder ? ordersFor(GameModules.Config, fish, orders) : [];
      if (this.checkFishEnoughAutoFish(fish)) sorted.manualList.push(fish.uid);
      else if (fitting.length) {
        sorted.submitList.push(fish.uid);
        for (const index of fitting) orders[index].progress++;
      } else sorted.shellList.push(fish.uid);
    }
    return sorted;
  }

  /** Sells and delivers all fish except those to keep. With `opensCatch`, shows the first of these. */
  autoDealAllFish(opensCatch: boolean): void {
    const { manualList, shellList, submitList } = this.getDealMap(this.fishInfo.fishResult.fishInfos);
    if (shellList.length || submitList.length)
      this.sendDealFishMutl({ [FishDealType.shell]: shellList, [FishDealType.submit]: submitList }, undefined, true);
    if (opensCatch && manualList.length) this.openFishRewardPanel(manualList[0]);
  }

  // ---- without the fishing window

  /** Rewards open no window while the player is in another window. With the silent option, they also wait while he is on the main screen. */
  isNeedSlientMode(): boolean {
    if (!this.isAutoFish || GameModules.FishRoomModel.isInFishRoom()) return false;
    return this.wishes.fishing_silentMode || GameModules.ViewManager.currOpenNumByLayer() > 0;
  }

  checkSlientModeRewardAndShow(): void {
    if (!this.slientModeFishReward.length) return;
    GetRewardView.OpenWithItems(this.slientModeFishReward);
    this.slientModeFishReward = [];
  }

  /** Whether automatic fishing waits until the player has decided on a fish. */
  private get isPausedForFish(): boolean {
    if (!this.isAutoFish || this.isCasting) return false;
    return !!this.fishInfo.fishResult?.fishInfos.some((fish) => this.checkFishEnoughAutoFish(fish));
  }

  /** True if other screens must show that a fish waits for a decision. */
  isNeedOutSideFishTip(): boolean {
    // The player has already decided while a request is running.
    if (!this.isAutoFish) return this.isHaveNotDeadFish() && !this.isCasting && !this.clickProtect;
    return this.isPausedForFish && !GameModules.FishRoomModel.isInFishRoom();
  }

  /** Shows what has happened while the fishing screen was closed. */
  showNews(): void {
    this.checkSlientModeRewardAndShow();
    if (this.isPausedForFish) this.openFishRewardPanel();
    this.news.showAll();
  }

  // ---- the card

  /** Updates the settings after the fishing card was bought or has expired. */
  updateFishCardTime(): void {
    const isLocked = !this.isUnlockAutoFish();
    const lacksCard = this.wishes.fishing_mutl && !this.isUnlockFishCard();
    if (lacksCard) {
      this.wishes.fishing_mutl = false;
      this.automation.updateRecord();
      dispatch(MessageDef.FISH_MUTL_UPDATE);
    }
    if (this.isAutoFish && (isLocked || lacksCard)) {
      tip(CARD_OVER);
      this.stopAutoFish();
    }
    attributesChanged(FISHING);
  }
}
