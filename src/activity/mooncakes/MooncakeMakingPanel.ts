/*
 * Lets the player put fillings into up to four bowls, sends them as a guess or makes a known
 * style, and stages the reply. The event data sends the request and publishes the result, which
 * `showResult` receives; it starts the press, a timer leads to `comeOut`, and the rewards open
 * after the last bounce. `won`, `isWell` and `isPressing` carry one attempt through these steps.
 * Another choice, a new result or closing cuts them short, and each of these ways still hands over
 * pending rewards.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { chain, type Movement } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { Ease, Image, type ItemTapEvent, type Point, Tween } from '../../engine';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { askInTurn } from '../../ui/popups/warn/questions';
import { playOnce } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { type MooncakeMakingItem, plateOf, resultOf, type StyleLook } from './cells';
import type { MakeReply } from './messages';
import { amountOf, type Formula, Made, MOONCAKES, type StyleRow } from './rules';

const ABOUT = 30033121; // 没猜中也有线索：显示“只差一点”，说明仅有一种馅料的份数不对；显示“配方不对”…
const SURE = 30034218; // 确定用掉一次揭秘，直接学会这款的配方吗？
/** Animations of the mould, and delay in ms until the result is visible. */
const [RESTS, PRESSES, REVEALS] = ['a_1', 'a_2', 770];
/**
 * Text colours. The refund counter uses them too, with the second one for none left.
 */
const [FITS, TOO_MANY] = [0x2f7d5c, 0xb9402e];

const size = (scaleX: number, scaleY: number) => ({ scaleX, scaleY });
/**
 * Ends at scale 1, 1. `comeOut` also sets that size before it starts, since a bounce removed
 * halfway leaves the picture distorted.
 */
const bounces: Movement[] = [
  [5, size(0.9, 0.8), Ease.cubicOut],
  [2, size(0.8, 1.1)],
  [3, size(1.1, 1.2)],
  [5, size(1.25, 1.25)],
  [3, size(1.1, 0.9)],
  [3, size(1, 1)],
];

export interface MooncakeMakingPanel extends MooncakeMakingPanelSkin {}
/** Window for guessing formulas and making known styles. */
export class MooncakeMakingPanel extends eventWindow<ActivityMooncakeMakeData>({
  type: MOONCAKES,
  events: ['Recharge_Info_Update', 'Game_Task_Update'],
}) {
  override mWindowHelpId = 0;
  /**
   * 0 until a style is chosen; `draw` then falls back to the first one of the day.
   */
  private style = 0;
  /** Rewards not shown yet. */
  private won: MakeReply['rewardInfo'];
  /** Whether the last attempt succeeded. */
  private isWell = false;
  /** Whether the result of the last attempt is still hidden. Until it is visible, a second tap would pay for the same guess. */
  private isPressing = false;

  private get bowls(): MooncakeMakingItem[] {
    return [this.item_1, this.item_2, this.item_3, this.item_4];
  }

  private get row(): StyleRow | null {
    return this.activity?.getRewardConfigById(this.style) ?? null;
  }

  /**
   * Bowls with an amount of 0 are left out: fillings 11 and 12 with amounts 2 and 0 give { 11: 2
   * }.
   */
  private get guess(): Formula {
    return Object.fromEntries(this.bowls.flatMap(({ data, guess }) => (data && guess ? [[data.id, guess]] : [])));
  }

  protected override initUI(): void {
    this._AddClick(this.logBtn, () => openWindow('MooncakeMakeLogPanel'));
    this._AddClick(this.passBtn, () => openWindow('MooncakeMakePassPanel'));
    this._AddClick(this.makeBtn, () => {
      // Two locks follow each other: the event data refuses a second request until the reply is
      // there, and `isPressing` takes over from the reply until the result is visible. For a known
      // style the guess is ignored and its own formula is used.
      if (!this.isPressing) this.activity?.sendMakeMooncake(this.style, 1, this.guess);
    });
    this._AddClick(this.quickBtn, () => openWindow('MooncakeMakingQuickPanel', this.style));
    this._AddClick(this.revealBtn, this.reveal);
    this._AddClick(this.tipBtn, () =>
      CommonDescPop.show({ descText: text(ABOUT), bindNode: this.tipBtn, maxWidth: 460 }),
    );
    this._AddItemClick(this.styleList, ({ item }: ItemTapEvent) => this.choose((item as StyleLook).cfg.styleId));
    // A changed amount only needs the total redrawn, not the whole window.
    for (const bowl of this.bowls) bowl.changed = () => this.showTotal();
  }

  protected override OnOpen(style?: number): void {
    const { activity } = this;
    // Releases a lock left by an earlier visit, which would answer the next attempt with the busy
    // message.
    activity?.resetBlockFlag();
    this.won = undefined;
    this.style = style ?? 0;
    if (activity) {
      this.commonWin.Title = text(activity.look.titleName);
      this.mWindowHelpId = activity.look.helpId;
      const { skin } = activity.getConfig();
      this.tableImg.source = `festival_table_${skin}_png`;
      this.mouldSp.res = `sp_festival_mould_${skin}`;
      this.mouldSp.setAnimation(0, RESTS, true);
    }
    super.OnOpen(style);
    this.observe(MessageDef.MOONCAKE_MAKE_RESULT_UPDATE, this.showResult);
    this.observe(MessageDef.MOONCAKE_MAKE_RECORD_UPDATE, this.showRevealed);
    // Stock is watched for the fillings on the table and for the extra costs of the styles. The
    // set prevents observing an id twice when styles share it.
    const extras = records(activity?.getRewardConfig() ?? {}).flatMap(({ exConsume }) => exConsume.map(({ id }) => id));
    for (const id of new Set([...(activity?.getConfig().material ?? []), ...extras]))
      this.observe(`${MessageDef.ITEM_UPDATE}${id}`, this.refresh);
    // Comes after the base class has opened the window, since the selected index is set by `draw`.
    this.styleList.moveToIndex(this.styleList.selectedIndex);
  }

  /** Show the rewards if the player leaves during the animation. */
  protected override OnClose(): void {
    this.showWon();
    for (const part of [this.resultImg, this.lightImg]) Tween.removeTweens(part);
    // The main window holds back its discovery animations while this one is open, so listeners of
    // the event are told to update now.
    dispatch(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${MOONCAKES}`);
  }

  /**
   * Choosing the current style again keeps its bowls and result. Otherwise the old attempt is
   * finished and the bowls are emptied before the redraw, so that no amounts pass to the other
   * style.
   */
  private choose(style: number): void {
    if (style === this.style) return;
    this.style = style;
    this.hideResult();
    this.empty();
    this.refresh();
  }

  /** Empties the bowls that have a filling. */
  private empty(): void {
    for (const bowl of this.bowls) if (bowl.data) bowl.guess = 0;
  }

  protected draw(data: ActivityMooncakeMakeData): void {
    const { skin, material } = data.getConfig();
    // Sorts a copy, because `sort` works in place and would reorder the list in the config.
    const styles = [...data.getStyleIdList()].sort((a, b) => a - b).flatMap((id) => data.getRewardConfigById(id) ?? []);
    // The first style steps in when none was chosen or when the chosen one belongs to another day.
    const cfg = styles.find(({ styleId }) => styleId === this.style) ?? styles[0];
    if (!cfg) return;
    // A new day has other products.
    if (this.style !== cfg.styleId) this.empty();
    this.style = cfg.styleId;
    this.styleList.updateData(
      styles.map((row) => ({ skin, cfg: row, isUnlock: data.checkStyleIsUnlock(row.styleId) })),
    );
    this.styleList.selectedIndex = styles.indexOf(cfg);
    const isKnown = data.checkStyleIsUnlock(cfg.styleId);
    if (isKnown) this.formulaItem.showAmounts(skin, cfg, cfg.consume);
    else this.formulaItem.showHint(skin, cfg);
    this.formulaItem.showStock();
    for (const [i, bowl] of this.bowls.entries()) {
      const id = material[i];
      Util.setIncludeInLayoutVisible(bowl, !!id);
      // `need` is present only for a known style. If its formula is { 11: 2 }, bowl 11 needs 2 and
      // bowl 12 needs 0, whereas an unknown style leaves the field out and so gives nothing away.
      if (id) bowl.data = { skin, id, ...(isKnown && { need: cfg.consume[id] ?? 0 }) };
    }
    this.plateImg.source = plateOf(cfg);
    this.nameLab.text = text(cfg.name);
    this.rewardIcon.data = { ...cfg.reward[0] };
    UIUtils.ShowRedPoint(this.passBtn, data.isCanRecieveCredit() || data.isCanRecieveReward());
    this.showButtons(data, isKnown);
    // Has to follow the loop over the bowls, whose data decides what counts towards the total.
    this.showTotal();
  }

  private showButtons(data: ActivityMooncakeMakeData, isKnown: boolean): void {
    const show = Util.setIncludeInLayoutVisible;
    show(this.quickBtn, isKnown);
    // A reveal is offered only while it can still teach something and uses are left; a known style
    // gets the quick button instead.
    show(this.revealBtn, !isKnown && data.revealsLeft > 0);
    show(this.infoGr, !isKnown);
    show(this.refundLab, data.IsUnlockSuperWarOrder());
    this.refundLab.text = say('失败返还剩{0}次', data.refundsLeft);
    this.refundLab.textColor = data.refundsLeft > 0 ? FITS : TOO_MANY;
    this.revealBtn.label = say('揭秘（{0}）', data.revealsLeft);
  }

  private showTotal(): void {
    // Only the upper limit is shown here. With a range of [3, 6] and 7 portions the label reads
    // 7/6 in the warning colour. Without a style both limits are 0.
    const [, most] = this.row?.range ?? [0, 0];
    const total = amountOf(this.guess);
    this.totalLab.text = say('已放{0}份', `${total}/${most}`);
    this.totalLab.textColor = total > most ? TOO_MANY : FITS;
  }

  private reveal(): void {
    // Keeps the style the question was asked about, even if the selection changes before the
    // answer.
    const { style } = this;
    askInTurn([{ text: text(SURE) }], () => this.activity?.sendUnlock(style));
  }

  /**
   * The message names no style, so the selected one is checked for the celebration. The refresh
   * happens in either case, as the number of reveals left may have changed.
   */
  private showRevealed(): void {
    if (this.activity?.checkStyleIsUnlock(this.style)) {
      GameModules.SoundManager?.PlayEffect('effect_homeland_pray');
      void playOnce(this.successSp);
    }
    this.refresh();
  }

  // ---- result

  private hideResult(): void {
    // First of all, because removing the timer and the tween also removes the path on which the
    // rewards would have been shown.
    this.showWon();
    // The player can choose another style before the result is visible.
    this.RemoveTimer(this.comeOut);
    // With the timer gone, `comeOut` no longer clears this, and the make button would stay
    // blocked.
    this.isPressing = false;
    Tween.removeTweens(this.resultImg);
    Tween.removeTweens(this.lightImg);
    this.resultImg.visible = this.resultGr.visible = this.lightImg.visible = false;
  }

  private showWon(): void {
    const { won } = this;
    // Cleared before opening, so that the bounce, a new choice and closing can all call this and
    // the rewards still appear once.
    this.won = undefined;
    if (won) GetRewardView.Open(won);
  }

  private showResult(style: number, consumes: Formula | null, reply: MakeReply): void {
    const { activity } = this;
    const cfg = activity?.getRewardConfigById(style);
    if (!activity || !cfg) return;
    // Must precede the assignment of `won`, or the new rewards would open at once and spoil the
    // animation.
    this.hideResult();
    const isWell = reply.result === Made.Well;
    // Items that come with a failure are returned ingredients. They are mentioned in the result
    // text and open no reward window.
    if (isWell) this.won = reply.rewardInfo;
    this.refresh();
    // `consumes` is null when a known style was made; its own formula then tells which bowls
    // throw.
    this.throwIn(consumes ?? cfg.consume);
    GameModules.SoundManager?.PlayEffect(isWell ? 'effect_mooncakeSuccessful' : 'effect_mooncakeFail');
    this.mouldSp.play(PRESSES, 1).add(RESTS, 0);
    const { skin } = activity.getConfig();
    const { shape } = cfg;
    this.resultImg.source = isWell
      ? `${ActivityMooncakeMakeData.getIconRes(skin, shape, false, true)}_png`
      : `festival_failed_${skin}_png`;
    const isRefunded = !isWell && !!reply.rewardInfo?.items?.length;
    this.resultLab.text = isRefunded ? say('{0}，材料已返还', resultOf(reply.result)) : resultOf(reply.result);
    this.isWell = isWell;
    this.isPressing = true;
    // The result stays hidden for 770 ms while the mould presses, and the button is blocked for as
    // long.
    this.AddTimer(REVEALS, 1, this.comeOut);
  }

  private comeOut(): void {
    const { isWell } = this;
    this.isPressing = false;
    this.resultImg.visible = this.resultGr.visible = true;
    Object.assign(this.resultImg, size(1, 1));
    this.lightImg.visible = isWell;
    // The previous fade ended at 0.5, so the light has to be reset before it fades again.
    this.lightImg.alpha = 1;
    chain(this.lightImg, [[30, { alpha: 0.5 }, Ease.sineOut]]);
    void playOnce(isWell ? this.successSp : this.failSp);
    // The rewards wait for the last bounce, so that their window does not cover the product.
    chain(this.resultImg, bounces).call(this.showWon, this);
  }

  /** Animates the ingredients from their bowls into the mould. */
  private throwIn(formula: Formula): void {
    const target = this.mouldSp.localToGlobal(0, 0);
    for (const bowl of this.bowls) {
      if (!bowl.data || !formula[bowl.data.id]) continue;
      // Bowls and mould have different parents. Both positions go through global coordinates into
      // those of this window, to which the flying pictures are added.
      const from = this.globalToLocal(...pointOf(bowl.iconImg.localToGlobal(0, 0)));
      const to = this.globalToLocal(...pointOf(target));
      const filling = new Image();
      Object.assign(filling, {
        source: bowl.iconImg.source,
        width: 56,
        height: 56,
        ...pointAt(from),
        touchEnabled: false,
      });
      this.addChild(filling);
      // Flies in an arc: halfway across and 90 above the higher end, then into the mould. 28 is
      // half the picture's size and centres it. From (100, 400) to (300, 200) it passes (172, 110)
      // and ends at (272, 172), where it removes itself.
      chain(filling, [
        [5, { x: (from.x + to.x) / 2 - 28, y: Math.min(from.y, to.y) - 90 }, Ease.sineOut],
        [5, { x: to.x - 28, y: to.y - 28, alpha: 0.4 }, Ease.sineIn],
      ]).call(filling.removeFromParent, filling);
    }
  }
}

/**
 * A tuple, so that a point can be spread into the two arguments of `globalToLocal`.
 */
const pointOf = ({ x, y }: Point): [number, number] => [x, y];
/**
 * Builds a plain object, because spreading copies only own properties and would miss coordinates
 * defined as accessors on a class.
 */
const pointAt = ({ x, y }: Point) => ({ x, y });
