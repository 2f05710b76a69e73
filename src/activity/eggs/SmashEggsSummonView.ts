/*
 * Runs the window in which the player opens eggs and changes nests. A tap passes through a cost
 * question to `ask`, which sends the step; the result returns as a message that starts either the
 * light or the curtain. While one of them runs, its flag makes `draw` skip and blocks new steps,
 * so each animation has to clear its flag and then refresh. `won` keeps the reward from the push
 * until it is shown, and `tell` empties it so that it is shown once, whether the animation ends or
 * the window closes first.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { MathUtils } from '../../core/random/MathUtils';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { askInTurn, PopupTipsPanel, ShowChanceView, UserWarn } from '../../ui/popups';
import { ShowChanceType } from '../../ui/popups/chances/ShowChanceView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import { lightRounds, runLight } from '../base/runLight';
import { showCost } from '../base/showCost';
import type { ActivitySmashEggsDate } from './ActivitySmashEggsDate';
import { LOOKED } from './dots';
import { COIN, EGGS, HAMMER, Step } from './rows';
import { isPet, RARE } from './rules';
import { eggOf, type SmashEggsSummonItem } from './SmashEggsSummonItem';
import { tellPet } from './tellPet';

const HINT = 30032726; // 提示
const BUSY = 30020146; // 正在进行中，请稍候
const ALL_OPEN = 30032781; // 这一窝都敲开了，换一窝吧
const CHANCES = 30033999; // 至尊以外的品质几率
/** Help text about the rarest eggs. */
const ABOUT_BEST = 30034000; // 每换一窝没遇见至尊灵蛋，下一窝出现它的几率就更高；遇见以后从头算起。
const SMASH = 30033992; // 敲开一枚灵蛋
const REFRESH = 30033994; // 换一窝新的灵蛋
const NEXT = 30033996; // 下一窝出现至尊灵蛋的几率 {0}%
const HIGH_EGG = 30033997; // 窝里还有神话灵蛋没有敲开，确定要换一窝吗？
const RARE_EGG = 30034047; // 窝里还有至尊灵蛋没有敲开，确定要换一窝吗？
const HELP = 88;
const SOUNDS = 10_010;
/** Steps of the curtain animation: frames and height. */
const DOWN = [
  [3, 1],
  [2, 1.08],
  [1, 1.1],
  [4, 0.98],
  [3, 1],
] as const;
/**
 * Must end at height 0, because the curtain is made invisible right after the last step.
 */
const UP = [
  [2, 0.98],
  [1, 0.97],
  [3, 1.08],
  [3, 1.1],
  [3, 0],
] as const;
/** Minimum and maximum number of rounds of the light, and pause in ms if only one egg is left. */
const [FEWEST, MOST, ONLY] = [4, 6, 100];

export interface SmashEggsSummonView extends SmashEggsSummonViewSkin {}
/** Nests in an old tree. A light moves over the eggs and opens the one at which it stops. */
export class SmashEggsSummonView extends eventWindow<ActivitySmashEggsDate>({
  type: EGGS,
  guard: Guard.Selling,
  events: [`${MessageDef.ITEM_UPDATE}${HAMMER}`, `${MessageDef.ITEM_UPDATE}${COIN}`],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;

  /**
   * True from the refresh message until the curtain is up again.
   */
  private inCurtainAim = false;
  /**
   * True from the push with the result until `finish` runs in the open window.
   */
  private inSummonAim = false;
  /** Content of the opened egg until it was shown. */
  private won: RewardInfo | undefined;

  protected override initUI(): void {
    this._AddClick(this.summonBtn, this.smash);
    this._AddClick(this.refreshBtn, this.change);
    this._AddClick(this.giftBtn, () => openWindow('SmashEggsShopView'));
    this._AddClick(this.rateBtn, this.showChances);
    this._AddClick(this.tipsBtn, () => openWindow(PopupTipsPanel, say('至尊灵蛋'), '', text(ABOUT_BEST), this.tipsBtn));
    this._AddClick(this.skipBox, () => this.activity?.setSmashEggsSkipSummon(this.skipBox.selected));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'SmashEggsShop', this.giftBtn);
  }

  protected override OnOpen(): void {
    // Closing during an animation can leave a flag set, since `finish` does nothing in a closed
    // window. Without this reset the reopened window would neither draw nor accept a tap.
    this.inCurtainAim = this.inSummonAim = false;
    // The visit hides the dot for a free nest until the next login; the message after it makes the
    // dots update.
    GameModules.TemporaryRecordsModel.setLoginRecord(LOOKED, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
    this.currencyList.updateData([HAMMER, COIN].map((itemId) => ({ itemId })));
    this.skipBox.selected = !!this.activity?.getSmashEggsSkipSummon();
    this.lightImg.visible = this.curtainImg.visible = false;
    this.observe(MessageDef.ACTIVITY_SMASH_EGGS_SUMMON, (slot: number, rewards: RewardInfo) => this.run(slot, rewards));
    this.observe(MessageDef.ACTIVITY_SMASH_EGGS_REFRESH, () => this.openCurtain());
    super.OnOpen();
  }

  /** Show the reward if the player leaves during the animation. */
  protected override OnClose(): void {
    this.tell();
  }

  private get _poolList(): SmashEggsSummonItem[] {
    return this.poolGroup.children as SmashEggsSummonItem[];
  }

  protected draw(data: ActivitySmashEggsDate): void {
    // A draw during the light could reveal the pet too early, and during the curtain it could swap
    // the nest in plain view. The refresh at the end of the animation makes up for the skipped
    // one.
    if (this.inSummonAim || this.inCurtainAim) return;
    this.lay(data);
    const { smashCost: cost } = data;
    showCost(this.summonCost, cost);
    showCost(this.refreshCost, data.refreshCost);
    // There is no cost while `record` is 0, which means that the next nest is free.
    this.freeGroup.visible = !data.refreshCost;
    // The rate is in 1/10000, so 1800 is shown as 18.
    this.nextLab.textFlow = TextFlowUtils.generateTextFlow(text(NEXT, data.getNextRateShow() / 100));
  }

  /** Shows the best egg in the centre, regardless of its position. */
  private lay({ recordList, drawWeightMap }: ActivitySmashEggsDate): void {
    // `index` is fixed before the order changes. If the best egg of five is at position 3, the
    // display order is 3, 0, 1, 2, 4, and a slot from the server still finds its egg.
    const eggs = recordList.map((value, i) => eggOf(value, i, drawWeightMap.get(i)));
    // A hatched pet of this quality counts too, because `eggOf` gives it the quality of its pet
    // row. Among several the last one is chosen.
    const best = eggs.findLast(({ quality }) => quality === RARE);
    const order = best ? [best, ...eggs.filter((egg) => egg !== best)] : eggs;
    for (const [i, item] of this._poolList.entries()) {
      // Surplus items are only hidden and keep their old data, so other methods must check
      // `visible` before they use it.
      item.visible = !!order[i];
      if (order[i]) item.setData(order[i]);
    }
  }

  // ---- queries

  /** True during an animation. Blocks other actions. */
  private get isMoving(): boolean {
    return this.inCurtainAim || this.inSummonAim;
  }

  private smash(): void {
    const { activity } = this;
    if (!activity || this.isMoving) return;
    const { smashCost: cost } = activity;
    if (!cost) {
      tip(ALL_OPEN);
      return;
    }
    this.confirm('SmashEggsSummonCost', SMASH, cost, () => {
      // The price changes if the player has no more coins for the first egg.
      if (this.activity?.smashCost?.id === cost.id) this.ask(Step.Smash);
    });
  }

  private change(): void {
    const { activity } = this;
    if (!activity || this.isMoving) return;
    const { refreshCost: cost } = activity;
    // Runs after the cost question, so the warnings describe the nest as it is at that moment.
    const send = (): void => {
      const isRare = activity.checkRedHighEgg() && { text: text(RARE_EGG) };
      const isHigh = activity.checkHighEgg() && { text: text(HIGH_EGG), key: 'SmashEggsRefreshHighEgg' };
      // At most one warning is passed on, and the rare egg takes precedence: a nest with both
      // kinds asks only about the rare one.
      askInTurn([isRare || isHigh], () => this.ask(Step.Refresh));
    };
    // Wait until the window of the first question is closed.
    if (cost) this.confirm('SmashEggsRefreshCost', REFRESH, cost, () => TimerManager.ins().doNext(send, this));
    else send();
  }

  private confirm(key: string, what: number, { id, count }: Stack, then: () => void): void {
    // With too few items no question opens and nothing is sent.
    if (!GameModules.ItemModel.checkItemEnough(id, count)) return;
    const options = { title: text(HINT), itemId: id, itemCount: count, warnWinType: key, labDesc4: '' };
    UserWarn.ins().showItemCost(text(what), { func: then }, null, 'itemCost', options);
  }

  private ask(step: Step): void {
    // Checked again, because the window may have closed or an animation may have started while a
    // question was open.
    if (this.isMoving || !this.m_IsOpen) return;
    // The busy hint appears only if the step was not accepted although the event is still
    // available.
    if (!this.operate(step) && this.activity?.checkActivityAvailable()) tip(BUSY);
  }

  private showChances(): void {
    const rates = Object.entries(this.activity?.base?.showRate ?? {});
    // Object keys are strings, so the quality is turned back into a number for the list.
    const rows = rates.map(([quality, value]) => ({ id: Number(quality), value }));
    openWindow(ShowChanceView, ShowChanceType.Quality, rows, text(CHANCES));
  }

  // ---- opening an egg

  private run(slot: number, rewards: RewardInfo): void {
    // Set first, so that updates arriving from now on cannot redraw the nest under the light.
    this.inSummonAim = true;
    // Stored before the animation, so that closing the window halfway still shows the reward.
    this.won = rewards;
    // The update of the nest may arrive first. Until the light stops, the player sees the egg again.
    for (const item of this._poolList)
      if (item.visible && item.data.index === slot && isPet(item.data.id))
        item.setData({ ...item.data, id: item.data.quality });
    // The light moves only over closed eggs, which include the one just turned back. Visibility
    // comes first, since a hidden item may have no current data.
    const eggs = this._poolList.filter(({ visible, data }) => visible && !isPet(data.id));
    const target = eggs.find(({ data }) => data.index === slot);
    // Without a matching egg the animation is left out and the reward is shown at once.
    if (!target) {
      this.finish();
      return;
    }
    // For a single egg, or if the player chose to skip, the light goes straight to the target with
    // a pause of 100 ms.
    const isQuick = eggs.length === 1 || this.activity?.getSmashEggsSkipSummon();
    const rounds = MathUtils.limitInteger(FEWEST, MOST);
    runLight(
      {
        lights: isQuick ? [[target, ONLY] as const] : lightRounds(eggs, target, rounds),
        light: (egg, isLit) => this.light(egg, isLit),
        // The pet id is read only when the light stops, which leaves time for a nest update that
        // arrives after the push.
        done: () => void target.petGet(this.activity?.recordList[slot] ?? 0, () => this.finish()),
      },
      this,
    );
  }

  private light(egg: SmashEggsSummonItem, isLit: boolean): void {
    egg.setLit(isLit);
    // Switching off only restores the size; sound and light image belong to the next egg that is
    // lit.
    if (!isLit) return;
    GameModules.SoundManager?.PlayEffect('activity38_light_mp3');
    this.lightImg.x = egg.x;
    this.lightImg.y = egg.y;
    this.lightImg.visible = true;
  }

  private finish(): void {
    // In a closed window `OnClose` has already shown the reward.
    if (!this.m_IsOpen) return;
    this.lightImg.visible = false;
    // Must be cleared before the refresh, because `draw` returns while it is set.
    this.inSummonAim = false;
    this.tell();
    this.refresh();
  }

  private tell(): void {
    if (this.won) tellPet(this.won);
    // Emptied so that closing the window later does not show the same reward again.
    this.won = undefined;
  }

  // ---- new nest

  /** A curtain hides the nests while the eggs are replaced. */
  private openCurtain(): void {
    const { curtainImg } = this;
    this.inCurtainAim = true;
    curtainImg.visible = true;
    // The curtain starts with no height and grows through the steps of `DOWN`.
    curtainImg.scaleY = 0;
    GameModules.SoundManager?.PlayEffect('activity38_curtain_mp3');
    const moves = (steps: readonly (readonly [frames: number, scaleY: number])[]) =>
      chain(
        curtainImg,
        steps.map(([frames, scaleY]) => [frames, { scaleY }] as const),
      );
    // The nest is replaced after 3 + 2 + 1 + 4 + 3 = 13 frames, when the curtain is fully down.
    // `lay` is called directly, because `draw` is still blocked by the flag.
    moves(DOWN).call(() => {
      if (this.activity) this.lay(this.activity);
      moves(UP).call(() => {
        curtainImg.visible = false;
        // Cleared before the refresh, which then updates the costs and the chance for the new
        // nest.
        this.inCurtainAim = false;
        this.refresh();
      });
    });
  }
}
