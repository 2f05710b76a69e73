/*
 * Runs the main window of the knife event: it draws the current board, sends throws and plays
 * their results. A tap on a target or `throwNext` leads to `throwAt`, which asks the event data to
 * send the throw; its reply comes back as a message that starts `showThrow`. When the last struck
 * target has finished, `end` redraws the window and `throwNext` continues if automatic throwing is
 * on. `globalMask.visible` is the lock of this cycle: while it is set, no throw starts and `draw`
 * leaves the window as it is.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { chain, scale } from '../../core/effects/chain';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, escapeMarkup, parseMarkup, Tween } from '../../engine';
import { CurrencyItem, type CurrencyItemData } from '../../ui/currency/CurrencyItem';
import { GetRewardView } from '../../ui/popups';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivityKnifeRewardData } from './ActivityKnifeRewardData';
import { KnifeRewardPreviewPanel } from './KnifeRewardPreviewPanel';
import { KnifeRewardShopPanel } from './KnifeRewardShopPanel';
import { type KnifeRewardWoodItem, LANDS_AFTER, Strike } from './KnifeRewardWoodItem';
import { KnifeShowSpRewardPanel } from './pool';
import { Find, KNIFE, KNIVES, LevelType } from './rows';
import { falling, type Spot } from './rules';

const HELP = 63;
/** Key of the "don't ask again" choice. The board and gourd events share it. */
const MUTED = 'UseSpecialDice';
const WINNER = 30033902; // {0}，奖池最多可攒{1}
const AUTO = 30033914; // 一直投掷，直到取消或飞刀用完。开始吗？
const LEVEL = 30033923; // 第{0}关
const FOUND: Record<number, number> = { [Find.Boxes]: 30033911, [Find.Fights]: 30033912, [Find.Bosses]: 30033913 }; // 开宝箱时捡到 / 闯关、比武捡到 / 召唤妖王时捡到
/** Times in ms: a winner is displayed, his line collapses, the other targets fall after the boss, jade flies into the pool. */
const [READ, FOLD, OTHERS_FALL, JADE_FLIES] = [4000, 300, 1400, 500];
/**
 * Flight time of the knife in frames at 30 per second: 200 ms gives 6. It is derived from
 * `LANDS_AFTER` so that the knife arrives when the target plays its hit sound.
 */
const FLIGHT = (LANDS_AFTER * 30) / 1000;

interface Tip {
  maxNum: number;
  curNum: number;
  descLangId: number;
}

export interface KnifeRewardTipItem extends KnifeRewardTipItemSkin {}
/** Row of a source of knives, with today's number. */
export class KnifeRewardTipItem extends ItemRenderer<Tip> {
  /**
   * A source that has reached its daily number stays in the list but fades: 5/5 has alpha 0.4, 4/5
   * is opaque.
   */
  protected override dataChanged(): void {
    const { maxNum, curNum, descLangId } = this.data;
    this.iconImg.source = ResDataPath.GetImgByID(KNIFE);
    this.descLab.text = text(descLangId);
    this.countLab.text = `${curNum}/${maxNum}`;
    this.alpha = curNum >= maxNum ? 0.4 : 1;
  }
}

/** Currency display whose plus button opens the shop. */
export class KnifeRewardCurrencyItem extends CurrencyItem {
  protected override dataChanged(): void {
    super.dataChanged();
    if (this.data) this.showAddButton(true);
  }

  /**
   * `OnOpen` gives a `shopId` to the knife entry only, so the jade entry keeps the usual behaviour
   * of its button.
   */
  override onClickedAddBtn(): void {
    const { shopId } = this.data as CurrencyItemData & { shopId?: number };
    if (shopId) ActivityKnifeRewardData.getData()?.offer(shopId);
    else super.onClickedAddBtn();
  }
}

export interface KnifeRewardMainPanel extends KnifeRewardMainPanelSkin {}
/** Main window of the event, with manual and automatic throws. */
export class KnifeRewardMainPanel extends eventWindow<ActivityKnifeRewardData>({
  type: KNIVES,
  events: [MessageDef.ACTIVITY_KNIFEREWARD_DRAW_INFO_UPDATE],
}) {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  override mWindowHelpId = HELP;
  private rewardsOnAuto: Stack[] = [];
  /** Target point of the next knife, relative to the centre of its target. */
  private aim: Spot = { x: 0, y: 0 };
  /** The board as it is shown. */
  private shown = '';

  /**
   * The position in this array is the slot number that is sent with a throw and listed in the
   * hits, so the order must not change.
   */
  private get woods(): KnifeRewardWoodItem[] {
    const { woodItem_1, woodItem_2, woodItem_3, woodItem_4, woodItem_5, woodItem_6, woodItem_7 } = this;
    return [woodItem_1, woodItem_2, woodItem_3, woodItem_4, woodItem_5, woodItem_6, woodItem_7];
  }

  protected override initUI(): void {
    UIUtils.SetClickEffect(this.spGroup, this.spGroup, 0.9);
    this._AddClick(this.spGroup, () => openWindow(KnifeShowSpRewardPanel));
    this._AddClick(this.shopBtn, () => openWindow(KnifeRewardShopPanel));
    this._AddClick(this.previewBtn, () => openWindow(KnifeRewardPreviewPanel));
    this._AddChange(this.autoCheck, this.onAuto);
    // The large target shares the handler. `layOut` initialises it with slot 0, which matches its
    // place in the one-element list in `showThrow`.
    for (const wood of [...this.woods, this.woodItem_sp1])
      wood.thrownAt = (slot, spot) => {
        this.throwAt(slot, spot);
      };
  }

  protected override OnOpen(): void {
    this.globalMask.visible = this.autoCheck.selected = false;
    // An empty key matches no board, so the next `layOut` initialises the targets even if nothing
    // has changed since the window was last open.
    this.shown = '';
    this.rewardsOnAuto = [];
    this.showStrip(false);
    this.recordGr.visible = false;
    const { activity } = this;
    activity?.resetBlockFlag();
    super.OnOpen();
    this.currencyList.updateData([{ itemId: Item.Jade }, { itemId: KNIFE, shopId: KNIFE }]);
    this.observe(MessageDef.ACTIVITY_KNIFEREWARD_DRAW_UPDATE, this.showThrow);
    activity?.sendGetDrawInfo();
    // Closing the window can interrupt the line halfway through its fold, so it starts again at
    // full height. One cycle takes 4000 + 300 + 300 ms, and the text is swapped while the height
    // is 0.
    this.recordGr.scaleY = 1;
    Tween.get(this.recordGr, { loop: true, override: true })
      .wait(READ)
      .to({ scaleY: 0 }, FOLD)
      .call(this.showWinner, this)
      .to({ scaleY: 1 }, FOLD);
  }

  /**
   * `stopAuto` shows what automatic throws have gathered, `tellRewards` what has not been taken
   * yet. A reply that arrives after closing is handled by the event data, which shows the rewards
   * itself when this window is not open.
   */
  protected override OnClose(): void {
    this.stopAuto();
    this.activity?.tellRewards();
  }

  // ---- display

  /** Postpones all updates until the flying knife has hit. */
  protected draw(data: ActivityKnifeRewardData): void {
    // The first winners arrive after the window has opened.
    if (!this.recordGr.visible) this.showWinner();
    if (!this.globalMask.visible) this.updateUi(data);
  }

  private updateUi(data: ActivityKnifeRewardData): void {
    this.levelLab.textFlow = parseMarkup(text(LEVEL, data.getLevel(true)));
    const { extraRewards = {}, count = 0 } = data.getConfig() ?? {};
    const [a, b] = data.getDrawPoolRate();
    this.spIcon.source = `blty_icon_ybdj0${data.getDrawPoolResType()}`;
    this.rateLab.text = `${((100 * a) / b).toFixed(2)}%`;
    this.poolLab.text = `${data.getDrawPool()}/${count}`;
    const found = data.getDropItemRecords();
    // Sources without a weight are left out. The keys of `extraRewards` are strings here and are
    // converted to look up today's count and the description.
    const tips = Object.entries(extraRewards).flatMap(([key, row]): Tip[] =>
      row?.weight ? [{ maxNum: row.maxNum, curNum: found[Number(key)] ?? 0, descLangId: FOUND[Number(key)] ?? 0 }] : [],
    );
    this.tipList.updateData(tips);
    this.layOut(data);
  }

  /** Does not restart targets that are already visible. */
  private layOut(data: ActivityKnifeRewardData): void {
    const hits = data.getHitIndexes(true);
    const isGreat = data.getLevelType(true) === LevelType.Great;
    // Start time, level count and sorted hits identify a board, so hits [3, 1] and [1, 3] give the
    // same key. The copy is needed because `sort` would reorder the list owned by the event data.
    const board = `${data.startTime} ${data.score} ${[...hits].sort().join()}`;
    if (board === this.shown) return;
    this.shown = board;
    this.normalGr.visible = !isGreat;
    this.greatGr.visible = isGreat;
    if (isGreat) this.woodItem_sp1.init(0, true, true);
    else for (const [slot, wood] of this.woods.entries()) wood.init(slot, !hits.includes(slot), false);
  }

  private showWinner(): void {
    const data = this.activity;
    const winners = data?.getDrawWinnerList() ?? [];
    this.recordGr.visible = winners.length > 0;
    if (!data || !winners.length) return;
    // The index is kept in the event data, so the ticker goes on where it stopped when the window
    // is reopened. It is checked before use because a new list may be shorter.
    if (data.playIdx >= winners.length) data.playIdx = 0;
    // The winner's line contains a player name and is parsed as markup below, so it is escaped
    // first.
    const words = text(WINNER, escapeMarkup(winners[data.playIdx]), data.getConfig()?.count);
    data.playIdx++;
    this.recordLab.textFlow = parseMarkup(words);
  }

  // ---- a throw

  private throwAt(slot: number, spot: Spot): void {
    const data = this.activity;
    if (!data || this.globalMask.visible) return;
    if (data.sendHitWood(slot)) {
      this.aim = spot;
      this.globalMask.visible = true;
      // Draw the knife back until the reply arrives.
      chain(this.knifeImg, [[4, { y: this.restY + 26 }, Ease.sineOut]]);
    } else if (!data.isThrowing) this.stopAuto();
  }

  /** Initial position of the knife. */
  private get restY(): number {
    return this.boardGr.height + 40;
  }

  private fly(wood: KnifeRewardWoodItem): void {
    const { knifeImg, aim, restY } = this;
    const start = { x: this.boardGr.width / 2, y: restY };
    const end = { x: wood.x + aim.x, y: wood.y + aim.y };
    // The picture points upwards at rotation 0, while `atan2` measures from the x axis. A target
    // straight above gives −90 + 90 = 0, one up and to the right at 45° gives −45 + 90 = 45.
    const rotation = (Math.atan2(end.y - start.y, end.x - start.x) * 180) / Math.PI + 90;
    knifeImg.rotation = rotation;
    chain(knifeImg, [[FLIGHT, end, Ease.sineIn]])
      .call(() => {
        // From here the target carries its own picture of the knife. The flying one jumps below
        // its rest position, invisible, and rises again as the next knife.
        wood.stick(aim, rotation);
        Object.assign(knifeImg, { x: start.x, y: restY + 150, rotation: 0, alpha: 0 });
      })
      .to({ y: restY, alpha: 1 }, 200, Ease.backOut);
  }

  /** Called when the reply has arrived or failed. */
  private showThrow(): void {
    const data = this.activity;
    const hit = data?.getHit();
    // By now the data may already be at the next level, so the type is read from the board at the
    // time of the throw. Otherwise a boss hit could be played on the wrong kind of target.
    const isGreat = data?.getLevelType(false) === LevelType.Great;
    const woods = isGreat ? [this.woodItem_sp1] : this.woods;
    const wood = hit && woods[hit.slot];
    // The target can be gone if the reply is very late.
    if (!data || !hit || !wood?.visible) {
      chain(this.knifeImg, [[4, { y: this.restY }]]);
      this.end();
      this.stopAuto();
      return;
    }
    // The update of the event may arrive now. It must not replace the falling targets.
    this.globalMask.visible = true;
    const isAuto = this.autoCheck.selected;
    // Slots that fall together with the hit one. The large target stands alone, so it has none.
    const others = isGreat ? [] : falling(LevelType.Seven, hit).map((slot) => woods[slot]);
    // `strike` removes entries with `pop`, so it works on a copy and leaves the list in the event
    // data intact.
    const rewards = [...data.getShowRewards()];
    // Taking the rewards marks them as shown. `end` then does not open them after each automatic
    // throw, and `stopAuto` shows them together.
    if (isAuto) this.rewardsOnAuto.push(...data.takeRewards());
    // Targets whose fall has not ended. The others are counted now although they are struck 1400
    // ms later; with two others this starts at 3, so the end of the first fall cannot finish the
    // throw early.
    let standing = 1 + others.length;
    const strike = (wood: KnifeRewardWoodItem, kind: Strike): void => {
      wood.hitUpdate(kind, () => {
        standing--;
        if (standing) return;
        this.end();
        this.throwNext();
      });
      // Each struck target sends at most one reward to the strip. The checkbox is read again
      // because the player may have stopped while the other targets were waiting to fall.
      const reward = isAuto && this.autoCheck.selected && rewards.pop();
      if (reward) this.strip.take(reward, wood);
    };
    strike(wood, data.getIsHitBoss() ? Strike.Boss : Strike.Plain);
    this.fly(wood);
    if (others.length)
      this.AddTimer(OTHERS_FALL, 1, () => {
        GameModules.SoundManager?.PlayEffect('effect_attack_crit_1');
        this.shake();
        for (const other of others) strike(other, Strike.Plain);
      });
    this.AddTimer(JADE_FLIES, 1, () => this.feedPool(wood));
  }

  /** Called when all targets have finished falling. */
  private end(): void {
    // The lock must be released before `throwNext` runs, since that method returns while it is
    // set.
    this.globalMask.visible = false;
    const data = this.activity;
    if (!data) return;
    // Fallen targets are already hidden, so redraw only for a new level.
    if (data.getHit() && !data.checkEnterNextLevel())
      this.shown = `${data.startTime} ${data.score} ${[...data.getHitIndexes(true)].sort().join()}`;
    // `layOut` compares the board with `shown`, so after an ordinary hit only the texts, pool and
    // sources change here.
    this.updateUi(data);
    data.tellRewards();
  }

  private shake(): void {
    for (const part of [this.wallImg, this.woodGr])
      chain(part, [
        [1, { verticalCenter: 10 }],
        [2, { verticalCenter: -10 }],
        [1, { verticalCenter: 5 }],
        [1, { verticalCenter: 0 }],
      ]);
  }

  /**
   * Display only: jade flies from the target to the pool icon, which pulses on arrival. The amount
   * in the pool is not touched.
   */
  private feedPool(wood: KnifeRewardWoodItem): void {
    const jade = { iconName: ResDataPath.GetImgByID(Item.Jade), num: 10, stack: 10, width: 60, height: 60 };
    FlyIconAnimHelper.onePosToOtherPos(wood, this.spIcon, jade, null, () => {
      chain(this.spGroup, [
        [2, scale(0.9)],
        [2, scale(1.21)],
        [4, scale(1.3)],
        [3, scale(0.9)],
        [3, scale(1)],
      ]);
    });
  }

  // ---- automatic throws

  private onAuto(): void {
    if (!this.autoCheck.selected) {
      this.stopAuto();
      return;
    }
    // Switching on is refused while a throw is running. Switching off has already been handled
    // above and works at any time.
    if (this.globalMask.visible) {
      this.autoCheck.selected = false;
      return;
    }
    // The strip appears before the player has confirmed; declining calls `stopAuto`, which hides
    // it again.
    this.showStrip(true);
    const [sure, no] = [this.throwNext, this.stopAuto].map((func) => ({ func: func.bind(this), thisObj: this }));
    UserWarn.ins().showCheckBox(MUTED, text(AUTO), sure, no);
  }

  private throwNext(): void {
    const data = this.activity;
    // This is also called after manual throws, where the unselected checkbox ends it.
    if (!data || !this.m_IsOpen || this.globalMask.visible || !this.autoCheck.selected) return;
    const hits = data.getHitIndexes(true);
    // Aims at the lowest slot not hit yet: hits [0, 1, 3] give 2. Without hits it is 0, which also
    // fits the large target.
    const slot = this.woods.findIndex((_, i) => !hits.includes(i));
    // Between −30 and 30 on each axis, so the knife lands at most about 42 from the centre.
    const off = (): number => 60 * Math.random() - 30;
    if (slot >= 0) this.throwAt(slot, { x: off(), y: off() });
  }

  private showStrip(isShown: boolean): void {
    this.strip.reset();
    this.strip.visible = isShown;
    this.tipGr.visible = !isShown;
  }

  /** Shows all collected rewards together. */
  private stopAuto(): void {
    // The list is emptied before it is shown, so a second call, such as the one on closing, does
    // not show the same rewards again.
    const gathered = this.rewardsOnAuto;
    this.rewardsOnAuto = [];
    this.autoCheck.selected = false;
    this.showStrip(false);
    GetRewardView.OpenWithItems(gathered);
  }
}
