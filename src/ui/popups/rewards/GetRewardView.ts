import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView, type WindowClass } from '../../../core/view/BaseEuiView';
import { type TileLayout, TouchEvent, Tween } from '../../../engine';
import { ShowAllRootView } from '../../../launcher/screen/ShowAllRootView';
import { whenFree } from '../../interruptions';
import type { Stack } from '../../rows';
import { isOpen, windowOf } from '../../windows';
import { ExchangeTipsView } from '../tips/ExchangeTipsView';
import { byQuality, isKnown, qualityOf, type RewardEntry, type RewardInfo, rewardList, shownItems } from './rewardList';

type Handler = (() => void) | null;
type RewardWindow = new () => BaseEuiView & { setCloseHandler(handler: Handler): void };
/** Callback after closing, followed by the window's arguments. */
type Param = [handler: Handler, ...shown: unknown[]];

const COLUMNS = 5;
const ICON_DELAY = 150;
/** Seconds that the player has for reading the rewards. */
const READING_TIME = 5;
/** Maximum time in ms between a reward and an addition to it. */
const TOGETHER = 500;
/** Height from which small rewards fly to the bag, as a part of the screen. */
const FLY_FROM = 0.62;

const isSpecial = ([part, rewards]: [string, object | undefined]): boolean =>
  part !== 'items' && Object.keys(rewards ?? {}).length > 0;

export interface GetRewardView extends GetRewardViewSkin {}

/** Shows received rewards, one window after another. */
export class GetRewardView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** Minimum quality for a separate showcase: for swords, pets and bloodlines, and for elves. */
  static readonly OPEN_SP_REWARD_QUALITY = 7;
  static readonly OPEN_SP_REWARD_QUALITY_ELF = 6;
  /** Queue of reward windows. The first one is on the screen. */
  static viewStack: { cls: RewardWindow; param: Param }[] = [];
  private static queuedAt = 0;

  private isPlayFlyAnim = true;
  private _countDownSec = READING_TIME;
  /** Maximum number of icons with an entrance animation. */
  protected readonly _maxAniCount: number = 20;
  private closeHandler: Handler = null;
  private entries: readonly RewardEntry[] = [];

  // ---- showing rewards

  static Open(
    info: RewardInfo | null | undefined,
    handler: Handler = null,
    merge = true,
    flyToBag = true,
    autoClose = true,
  ): void {
    if (!info || isOpen('PowerSavingModePanel') || isOpen('HorseRaceGameLayer')) return;
    const exchanged = takeExchanged(info);
    const entries = rewardList(info, merge);
    // Call the handler only once: after the rewards, or after the exchange notice if there are none.
    exchanged?.(entries.length ? null : handler);
    if (!entries.length) return;
    GetRewardView.enqueue([handler, entries, flyToBag, autoClose]);
    GetRewardView.OpenFashionGetView(info.fashion);
  }

  /** Adds rewards to those that have just been queued, because both are for the same action. Without any, opens a window of their own. */
  static OpenTogether(info: RewardInfo): void {
    const last = GetRewardView.viewStack.at(-1);
    const isRecent = last?.cls === GetRewardView && Date.now() - GetRewardView.queuedAt < TOGETHER;
    if (!isRecent || Object.entries(info).some(isSpecial)) {
      GetRewardView.Open(info);
      return;
    }
    const [, entries, ...others] = last.param as [Handler, RewardEntry[], boolean?, boolean?];
    for (const { id, count } of rewardList(info)) {
      const at = entries.findIndex((one) => one.id === id && Object.keys(one).length === 2);
      if (at >= 0) entries[at] = { id, count: entries[at].count + count };
      else entries.push({ id, count });
    }
    byQuality(entries);
    const view = GameModules.ViewManager.getView(GetRewardView);
    if (view?.m_IsOpen && view.entries === entries) view.OnOpen(entries, ...others);
  }

  /**
   * Shows rewards without covering the scene in which they were earned: usual items fly to the bag, and a short message names them.
   * Rare rewards and those that are no items open the window.
   */
  static Fly(info: RewardInfo | null | undefined): void {
    const entries = rewardList(info);
    const isSmall =
      entries.every(({ id }) => qualityOf(id) < GetRewardView.OPEN_SP_REWARD_QUALITY) &&
      !Object.entries(info ?? {}).some(isSpecial);
    if (!isSmall) {
      GetRewardView.Open(info);
      return;
    }
    if (!entries.length) return;
    const { width, height } = ShowAllRootView.getInstance();
    FlyIconAnimHelper.flyToBagAnim(entries, { x: width / 2, y: height * FLY_FROM });
    tip(entries.map(({ id, count }) => `${ResDataPath.GetItemNameById(id)} +${count}`).join('  '));
  }

  static OpenWithItems(
    items: readonly Stack[],
    handler: Handler = null,
    merge = true,
    flyToBag = true,
    autoClose = true,
  ): void {
    const entries = byQuality(shownItems(items, merge));
    if (entries.length) GetRewardView.enqueue([handler, entries, flyToBag, autoClose]);
  }

  static OpenWithItemIconDatas(
    entries: readonly RewardEntry[],
    handler: Handler = null,
    _merge = true,
    flyToBag = true,
    autoClose = true,
  ): void {
    const known = entries.filter(isKnown);
    if (known.length) GetRewardView.enqueue([handler, known, flyToBag, autoClose]);
  }

  /** Queues a reward window, which never interrupts a running game or fight. Features can pass their own class. */
  static enqueue(param: Param, cls: RewardWindow = GetRewardView): void {
    GetRewardView.viewStack.push({ cls, param });
    GetRewardView.queuedAt = Date.now();
    if (GetRewardView.viewStack.length === 1) GetRewardView.openFirst();
  }

  private static openFirst(): void {
    const [{ cls, param }] = GetRewardView.viewStack;
    whenFree(() => GetRewardView.OpenView(cls, ...param));
  }

  static OpenView(cls: RewardWindow, ...[handler, ...shown]: Param): void {
    GameModules.SoundManager?.PlayEffect('effect_getRewards_mp3');
    GameModules.ViewManager.open(cls, ...shown)?.setCloseHandler(handler);
  }

  /** Removes the current window from the queue and opens the next one, which also waits for the end of a game or fight. */
  static OpenStackView(): void {
    const { viewStack } = GetRewardView;
    viewStack.shift();
    if (viewStack.length) GetRewardView.openFirst();
  }

  static RewardInfoToItemList = rewardList;

  static exchangeFashion(info: RewardInfo, callback: Handler): void {
    takeExchanged(info)?.(callback);
  }

  // ---- showcases

  /** `bursts`: whether the best pets appear with the long explosion. Purchases have a shorter one. */
  static CheckOpenSpGetView(info: RewardInfo | null | undefined, bursts = true): void {
    if (!info) return;
    const rare = <T extends { id: number }>(
      pieces: readonly T[] = [],
      quality = GetRewardView.OPEN_SP_REWARD_QUALITY,
    ) => pieces.filter(({ id }) => qualityOf(id) >= quality);
    const queue = (name: string, ...args: unknown[]) => {
      const type = windowOf(name);
      if (type) showNext(type, ...args);
    };
    for (const sword of rare(info.swords)) queue('MountSwallowRewardView', sword, null);
    for (const pet of rare(info.pets)) queue('PetComposeGetView', pet, false, 0, 0, qualityOf(pet.id), bursts);
    for (const bloodline of rare(info.bloodline)) queue('BloodlineObtainPanel', bloodline);
    for (const { id } of rare(info.elves, GetRewardView.OPEN_SP_REWARD_QUALITY_ELF))
      queue('ElfFirstObtainingPanel', id);
  }

  /** Shows a showcase for each fashion suit whose pieces are all new. */
  static OpenFashionGetView(fashion: RewardInfo['fashion']): void {
    const fresh = new Set(fashion?.filter(({ status }) => status === 0).map(({ id }) => id));
    const { FashionModel } = GameModules;
    if (!fresh.size || !FashionModel) return;
    for (const { suitId, dyeing } of FashionModel.getAllSuit(false)) {
      const pieces = FashionModel.GetSuitFashions(suitId, dyeing);
      const type = pieces.length && pieces.every((id) => fresh.has(id)) && windowOf('FashionGetView');
      if (type) showNext(type, suitId, dyeing);
    }
  }

  // ---- the window

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(entries: readonly RewardEntry[], flyToBag = true, autoClose = true): void {
    const { itemList, scroller } = this;
    this.entries = entries;
    this.isPlayFlyAnim = flyToBag;
    (itemList.layout as TileLayout).requestedColumnCount = Math.min(entries.length, COLUMNS);
    itemList.updateData([...entries]);
    this.validateNow();
    itemList.initStartAni(ICON_DELAY, entries.length > this._maxAniCount ? this._maxAniCount : 0);
    scroller.scrollPolicyV = 'off';
    Tween.get(itemList)
      .wait(400)
      .call(() => {
        itemList.setAniEndCb(() => {
          scroller.scrollPolicyV = 'auto';
          if (scroller.maxScrollV > 0) this.readAgain();
        });
        itemList.playStartAni();
      });
    this.titleSp.setAnimation(0, 'a_1', false);
    if (!autoClose) return;
    this.AddEvent(TouchEvent.BEGIN, this.readAgain, this, scroller);
    this.updateCloseTip();
    this.AddTimer(1000, 0, this.updateCloseTip);
  }

  /** Restarts the countdown while the player scrolls through the rewards. */
  private readAgain(): void {
    this._countDownSec = READING_TIME;
  }

  setCloseHandler(handler: Handler): void {
    this.closeHandler = handler;
  }

  /** The countdown stands still while a showcase lies above the rewards. */
  updateCloseTip(): void {
    const { ViewManager: views } = GameModules;
    if (views.isShowingQueue && views.isCovered(this)) return;
    if (!this._countDownSec) {
      this.CloseSelf();
      return;
    }
    this.closeTip.text = `${text(30030028)}(${this._countDownSec})`; // 点击空白处关闭
    this._countDownSec--;
  }

  protected override OnClose(): void {
    const flying = this.entries.filter(({ id }) => (GameModules.Config.AssetsConfig?.[id]?.ifShow ?? 0) > 0);
    if (this.isPlayFlyAnim) FlyIconAnimHelper.flyToBagAnim(flying, this.itemList);
    this.closeHandler?.();
  }

  override destoryView(): void {
    super.destoryView();
    GetRewardView.OpenStackView();
  }
}

/** Showcases and notices come one after another and, like the rewards, never interrupt a running game or fight. */
const showNext = (type: WindowClass, ...args: unknown[]): void =>
  whenFree(() => GameModules.ViewManager.AddQueueOpen(type, ...args));

/**
 * The server exchanges fashion that the player already owns. Removes the exchanged items from the reward and returns a function that shows
 * the notice.
 */
function takeExchanged(info: RewardInfo): ((callback: Handler) => void) | undefined {
  const left: Stack[] = [];
  const right: Stack[] = [];
  const names: string[] = [];
  for (const { id, status } of info.fashion ?? []) {
    const row = status === 1 && GameModules.Config.FashionConfig?.[id];
    if (!row) continue;
    names.push(ResDataPath.GetItemNameById(id));
    left.push({ id, count: 1 });
    right.push(...(row.swaps ?? []));
  }
  if (!left.length || !right.length) return undefined;
  const items = info.items ?? [];
  for (const swap of right) {
    const at = items.findLastIndex(({ id, count }) => id === swap.id && count === swap.count);
    if (at >= 0) items.splice(at, 1);
  }
  const question = text(30033313, names.join('、')); // 已拥有 |C:0x7a56a3&T:{0}|，自动转换为以下道具
  return (callback) => showNext(ExchangeTipsView as never, question, left, right, callback);
}
