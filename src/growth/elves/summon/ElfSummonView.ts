/*
 * Runs the summons page: it shows the prices, the free call and the progress of the pool, sends a
 * summon and animates the reply before the result window opens. A tap goes through `call`, which
 * checks the cost and sends; the reply arrives as a message in `called`, which starts tweens and
 * one timer. The callback given to the result window ends in `release`, which puts the page back
 * to rest. `isBusy` is shared by these steps and blocks a second summon between them. When the
 * page closes too early, a listener owned by `LATER` takes over the reply, and `release` removes
 * it on the next opening.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain } from '../../../core/effects/chain';
import { DisplayUtils } from '../../../core/effects/DisplayUtils';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseView } from '../../../core/view/BaseView';
import { type DisplayObject, Ease, Tween } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { whenFree } from '../../../ui/interruptions';
import { type SkeletonAnimation, showStanding } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { figureOf, STANDS } from '../describe';
import { ElfExchangeMainView } from '../exchange/ElfExchange';
import type { SummonResult } from '../results';
import { CALL, DUST, isTopStar, kindsOf } from '../rules';
import { callsUntilSure } from './draw';
import { ElfSummonRateShow } from './ElfSummonRateShow';
import { ElfSummonResultView } from './ElfSummonResultView';

const NAME = 30095024; // 召唤
const FREE = 30095044; // 免费召唤
const POOL = 30095046; // 奖池{0}级
const FULL = 30095054; // 已满级
const [ONE, MANY] = [0, 1];
/** The theme of packs that are offered when a summon cannot be paid. */
const PACKS = 15;
const BEST = 7;
/** Durations of the animation in frames, and of the result in ms. */
const [GATHER, DANCE] = [8, 20];
/**
 * Counted by a timer and not by the end of the tweens, which take 8 + 20 = 28 frames. If those
 * grow, this has to grow too, or the result opens over a running animation.
 */
const SHOWS = 950;
const SOUNDS = 5144;
/** Centre of the animation. */
const MIDDLE = { x: 300, y: 300 };
/** Owner of timers that must survive closing the page. */
const LATER = {};

const hasDust = (): boolean => GameModules.ItemModel.GetItemCount(DUST) > 0;

export interface ElfSummonView extends ElfSummonViewSkin {}
/** Summons page. The best elves of each race dance around the centre. */
export class ElfSummonView extends BaseView {
  static override NAME = NAME;
  /** A summon is pending or its animation is running. */
  private isBusy = false;
  /**
   * Resting place and scale of the dancers, in the order of `dancers`. `release` writes them back,
   * since a single summon moves and shrinks one of them.
   */
  private homes: { x: number; y: number; scaleX: number; scaleY: number }[] = [];

  static checkRedPoint(): boolean {
    return GameModules.UnlockSystem.isSystemUnlock(System.Elves) && GameModules.ElfModel.checkTodaySummonFree();
  }

  private get dancers(): SkeletonAnimation[] {
    return [this.dancer0, this.dancer1, this.dancer2, this.dancer3, this.dancer4];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { callOne, callMany } = GameModules.Config.ElfBaseConfig ?? {};
    if (callOne) this.oneCost.setPropData(callOne);
    if (callMany) this.manyCost.setPropData(callMany);
    this._AddClick(this.oneBtn, () => this.call(ONE));
    this._AddClick(this.manyBtn, () => this.call(MANY));
    this._AddClick(this.rateBtn, () => openWindow(ElfSummonRateShow));
    this._AddClick(this.shopBtn, () => openWindow(ElfExchangeMainView));
    const best = kindsOf(GameModules.Config).filter(({ quality }) => quality === BEST);
    // Kinds and dancers are matched by index. With only three kinds of this quality, `best[3]` and
    // `best[4]` are undefined, and the last two dancers get no figure.
    for (const [i, dancer] of this.dancers.entries()) showStanding(dancer, best[i] && figureOf(best[i].id), STANDS);
    // Has to be read before the first animation; positions taken during a tween would become the
    // resting places.
    this.homes = this.dancers.map(({ x, y, scaleX, scaleY }) => ({ x, y, scaleX, scaleY }));
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.ELF_SUMMON_CALLBACK, this.called);
    this.observe(MessageDef.ELF_PICK_PANEL_UPDATE, this.refresh);
    this.observe(`${MessageDef.ITEM_UPDATE}${CALL}`, this.refresh);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
    // Removes the listener that `OnClose` may have left. Otherwise one reply would be handled
    // twice, there and in `called`.
    this.release();
    this.refresh();
  }

  /** If the player leaves before the reply, show the result anyway. */
  protected override OnClose(): void {
    // A true result is taken to mean that no summon is waiting for its reply, so no listener has
    // to be left behind.
    if (GameModules.RepeatRpcBlockModel.checkRpc(RequestId.elfSummon)) return;
    const show = (results: SummonResult[]): void => {
      MessageCenter.ins().removeAll(LATER);
      whenFree(() => openWindow(ElfSummonResultView, results));
    };
    MessageCenter.ins().addListener(MessageDef.ELF_SUMMON_CALLBACK, show, LATER);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageGroup, registry.get('ElfLimitPackageIconRule')!);
    this.addIconRule(this.chainPackageGroup, registry.get('ChainPackageIconRule')!);
  }

  private refresh(): void {
    const { ElfModel: model, Config: tables } = GameModules;
    // Until the model has its info, the page shows level 1 without progress.
    const { callLevel = 1, callExp = 0 } = model.getInfo() ?? {};
    const isFree = model.checkTodaySummonFree();
    const most = model.getSummonPoolUpExp(callLevel);
    this.oneBtn.label = text(isFree ? FREE : NAME);
    this.oneCost.visible = !isFree;
    UIUtils.ShowRedPoint(this.oneBtn, isFree);
    this.labPoolLv.text = text(POOL, callLevel);
    this.proPoolLv.labelFunction = most ? undefined : () => text(FULL);
    // Without a `most` the level is the last one and the bar is filled: value and maximum are both
    // `callExp`, or 1 if that is 0, so the bar is never 0 of 0. With 30 of 100 it simply shows 30
    // and 100.
    Object.assign(this.proPoolLv, { maximum: most || callExp || 1, value: most ? callExp : callExp || 1 });
    this.shopBtn.visible = hasDust() || !!model.getInfo()?.elfData.some((elf) => isTopStar(tables, elf));
    // The number includes the guaranteed summon itself: with a `callCount` of 50 it shows 2 after
    // 49 summons and 1 after 50.
    this.countTip.text = String(callsUntilSure(tables, model.getCurSummonCount()));
  }

  private call(type: number): void {
    if (this.isBusy) return;
    const { ElfModel: model, ItemModel: items } = GameModules;
    const { callOne, callMany } = GameModules.Config.ElfBaseConfig ?? {};
    const cost = type === MANY ? callMany : callOne;
    // Only a single summon can be free. A free one skips the item check below, but still needs its
    // cost row in the tables.
    const isFree = type === ONE && model.checkTodaySummonFree();
    if (!cost || (!isFree && !items.checkItemEnough(cost.id, cost.count, true, 1, PACKS, type))) return;
    // The result of `sendSummon` becomes the lock, so a summon that reports false leaves the page
    // usable.
    this.isBusy = model.sendSummon(type, () => this.release());
  }

  private release(): void {
    MessageCenter.ins().removeAll(LATER);
    this.isBusy = false;
    // Tweens are removed before the values are written, because a running tween would overwrite
    // them at its next step.
    Tween.removeTweens(this.ring);
    Object.assign(this.ring, { scaleX: 1, scaleY: 1, alpha: 1 });
    for (const [i, dancer] of this.dancers.entries()) {
      Tween.removeTweens(dancer);
      Object.assign(dancer, this.homes[i], { alpha: 1 });
    }
  }

  /** Plays the summons animation, then shows the result. Uses fixed times, independent of the effects. */
  private called(results: SummonResult[]): void {
    // Set again although `call` did so, because reopening the page clears the flag while a reply
    // may still be on its way.
    this.isBusy = true;
    GameModules.SoundManager?.PlayEffect('elf_callRotate_mp3');
    const small = { scaleX: 0.1, scaleY: 0.1, alpha: 0.2 };
    if (results.length > 1)
      chain(this.ring, [
        [GATHER, { scaleX: 1.12, scaleY: 1.12 }, Ease.sineOut],
        [DANCE, small, Ease.cubicIn],
      ]);
    else {
      // Picks any dancer, from 0 to 4 with five homes. The choice is decoration and does not
      // depend on the elf that was drawn.
      const at = Math.floor(Math.random() * this.homes.length);
      const { y, scaleX, scaleY } = this.homes[at];
      chain(this.dancers[at], [
        [GATHER, { y: y - 40, scaleX: scaleX * 1.15, scaleY: scaleY * 1.15 }, Ease.sineOut],
        [DANCE, { ...MIDDLE, ...small }, Ease.cubicIn],
      ]).call(() => DisplayUtils.shakeIt(this, 12, 100, 2));
    }
    const show = () => whenFree(() => openWindow(ElfSummonResultView, results, () => this.release()));
    TimerManager.ins().doTimer(SHOWS, 1, show, LATER);
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.oneBtn };
  }
}
