/*
 * Shows one pool of the suit event at a time, with its two outfits, its prices and its reward
 * boxes. The selected tab decides which pool row is used, and buttons read that row when they are
 * tapped, so they follow a change of tab. Draws and box claims go to the event data as requests,
 * and `draw` fills the window from the pool row and the counters of that data. The pool's sound
 * starts on opening and on a change of tab, and stops on closing or once the window is covered.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent, SoundChannel } from '../../engine';
import { rewardState } from '../../ui/progress/MilestoneBar';
import { SpineHelper } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { showCost } from '../base/showCost';
import type { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { LOOKED } from './dots';
import { CARDS } from './FashionDrawSummonItem';
import { JADE, type PoolRow, SUIT_DRAW, THREAD, Times } from './rows';
import { wishesOf } from './rules';

const NOT_RUNNING = 30033573; // 活动不在开放时间
const PROMISE = 30034132; // 牵满80次、160次，必得成对套装
const HELP = 92;
const TITLE_COLOR = 0x18538a;
const [GROUND, BAR] = ['suit_draw_bridge', 'panel_inner_png'];

export interface FashionDrawTab extends FashionDrawTabSkin {}
export class FashionDrawTab extends ItemRenderer<Pick<PoolRow, 'type' | 'banner' | 'tag'>> {
  protected override dataChanged(): void {
    this.bannerImg.source = this.data.banner;
    this.tagImg.visible = this.data.tag === 1;
  }
}

export interface FashionDrawMainView extends FashionDrawMainViewSkin {}
/** Main window: a pair of outfits, and draws for them. */
export class FashionDrawMainView extends eventWindow<ActivityFashionDrawData>({
  type: SUIT_DRAW,
  tip: NOT_RUNNING,
  events: [MessageDef.FASHION_DRAW_UPDATE, MessageDef.FASHION_UPDATE],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  /**
   * Position in `pools`, not the type of the pool; requests and counters need `pool.type`.
   */
  private index = 0;
  private sound: SoundChannel | null | undefined;

  protected override initUI(): void {
    // `Times` also serves as the index of the button and of the cost, so its two values must
    // remain 0 and 1.
    for (const times of [Times.Once, Times.Many])
      this._AddClick([this.summonBtn0, this.summonBtn1][times], () => {
        if (this.pool) this.activity?.sendDraw(this.pool.type, times);
      });
    for (const stand of [this.suit0, this.suit1])
      this._AddClick(stand.skillGroup, () => openWindow('FashionDrawSkillDetail', ...this.suits));
    this._AddClick(this.starUpBtn, () => openWindow('FashionDrawSkillUpDetail', ...this.suits));
    this._AddClick(this.shopBtn, () => openWindow('FashionDrawShop', this.pool?.giftBanner));
    this._AddClick(this.showBtn, () => this.pool && openWindow('FashionDrawRewardShow', this.pool));
    this._AddClick(this.wishBtn, () => this.pool && openWindow('FashionDrawWishPanel', this.pool.type));
    this._AddItemClick(this.tabBar, ({ itemIndex }: ItemTapEvent) => this.choose(itemIndex));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'FashionDrawShop', this.shopBtn);
  }

  protected override OnOpen(): void {
    // Must come before the dispatch, so that red points computed in response already see the
    // record.
    GameModules.TemporaryRecordsModel.setLoginRecord(LOOKED, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
    this.currencyList.updateData([THREAD, JADE].map((itemId) => ({ itemId })));
    this.promiseLab.textFlow = TextFlowUtils.generateTextFlow(text(PROMISE));
    const pools = this.activity?.pools ?? [];
    this.tabBar.visible = pools.length > 1;
    this.tabBar.updateData(pools.map(({ type, banner, tag }) => ({ type, banner, tag })));
    this.tabBar.selectedIndex = 0;
    // Opening another view stops the sound only if this window is no longer visible; a popup above
    // it leaves the sound on.
    this.observe(MessageDef.ANY_VIEW_OPEN, () => !this.visibleInHierarchy && this.stopSound());
    super.OnOpen();
    this.playSound();
    // Preloads the cards for the first draw.
    for (const file of CARDS) SpineHelper.createAsyncSpine(file);
  }

  protected override OnClose(): void {
    for (const stand of [this.suit0, this.suit1]) stand.close();
    this.stopSound();
  }

  /**
   * Undefined without event data or without a pool at this position, so users of it have to check.
   */
  private get pool(): PoolRow | undefined {
    return this.activity?.pools[this.index];
  }

  /**
   * Always a pair, with 0 in place of a missing outfit, so it can be spread into the arguments of
   * the skill windows.
   */
  private get suits(): [number, number] {
    const [first = 0, second = 0] = this.pool?.fashionId ?? [];
    return [first, second];
  }

  private choose(index: number): void {
    // Tapping the current tab again must neither scroll the list back nor restart the sound.
    if (index === this.index) return;
    this.index = index;
    this.showList.scrollH = 0;
    this.refresh();
    // Another pool has its own draws.
    const { bar } = this.boxes;
    // Has to follow `refresh`, because the bar needs the score of the new pool first.
    bar.setValueNow(bar.value);
    this.playSound();
  }

  private playSound(): void {
    // Without this, the sound of the previous pool would play on under the new one, and its
    // channel could no longer be stopped.
    this.stopSound();
    const { bgm } = this.pool ?? {};
    if (bgm) this.sound = GameModules.SoundManager?.PlayEffect(bgm);
  }

  private stopSound(): void {
    this.sound?.stop();
    this.sound = null;
  }

  protected draw(data: ActivityFashionDrawData): void {
    const { pool } = this;
    if (!pool) return;
    this.bgImg.source = pool.bg || GROUND;
    this.titleImg.source = pool.artFont ?? '';
    this.tagImg.visible = pool.tag === 1;
    // `tag` 1 takes precedence, so the two marks never appear together.
    this.linkageImg.visible = pool.isLinkage === 1 && pool.tag !== 1;
    this.tipLab.textColor = pool.titleColor ?? TITLE_COLOR;
    // The list receives a copy, which keeps the array of the configuration out of its reach.
    this.showList.updateData([...(pool.rewardShow[1] ?? [])]);
    showCost(this.costItem0, pool.cost[Times.Once]);
    showCost(this.costItem1, pool.cost[Times.Many]);
    for (const [i, stand] of [this.suit0, this.suit1].entries()) stand.show(this.suits[i]);
    const levelsOf = (suit: number) => Object.keys(GameModules.Config.FashionDressLevelConfig?.[suit] ?? {}).length;
    // Both outfits need at least two levels. An outfit without level rows counts 0 and hides the
    // button as well.
    this.starUpBtn.visible = this.suits.every((suit) => levelsOf(suit) > 1);
    // A wish makes sense only if there is something to choose from, so a single candidate hides
    // the button.
    this.wishBtn.visible = !!pool.canWish && wishesOf(pool).length > 1;
    this.showBoxes(data, pool);
  }

  /**
   * A box is reached when the score is at least its own: with 80 draws, a box at 80 is reached and
   * one at 160 is not. The claim names only the pool and no box, so a tap on any box sends the
   * same request.
   */
  private showBoxes(data: ActivityFashionDrawData, { type, proBg }: PoolRow): void {
    const score = data.getMaxScore(type);
    this.scoreLab.text = String(score);
    this.barBg.source = proBg || BAR;
    this.boxes.show(
      score,
      data.boxesOf(type).map((box) => ({
        score: box.score,
        rewards: box.rewards,
        isGreat: box.isGreat > 0,
        state: rewardState(score >= box.score, data.checkIsRecord(type, box.score)),
      })),
      { isEven: true, claim: () => void data.sendBoxes(type) },
    );
  }
}
