/*
 * Lets the player choose a gourd colour, pick a multiplier and draw. A draw goes out through
 * `operate`; the result comes back as a message, is played by the field, and its callback then
 * flies the coins, refreshes the window and opens the rewards. While the field is playing, `draw`
 * holds back everything that could reveal the result. The multiplier is cut to the available bells
 * whenever it is shown.
 */
import { chain, scale } from '../../core/effects/chain';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, type ItemTapEvent } from '../../engine';
import { itemName } from '../../ui/details';
import { GetRewardView } from '../../ui/popups';
import { askInTurn } from '../../ui/popups/warn/questions';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityFuluData } from './ActivityFuluData';
import type { DrawResult } from './messages';
import { BELL, BEST, COIN, COLORS, GOURDS, MULTIPLES, Step } from './rows';
import { coinsFrom, findBestMatchingConfig, generateHuluArray } from './rules';

/**
 * Rows of the rule table: the first for the help button, the second for the window's own help.
 */
const [PLAY, RULES] = [145, 146];
const NOT_CHOSEN = 20074012; // 先选一个本命葫芦吧
const NOT_ENOUGH = 20074013; // 福铃不够了，去礼包里看看吧
const CERTAIN = 20074014; // 下一次必定凑成“五福同堂”，只能单倍摇藤。现在就用一枚福铃摇藤吗？
const TOO_FEW = 20074024; // 摇藤次数还不够
const ALL_TAKEN = 20074025; // 摇藤奖励已经全部领取
/** Storage keys of the player's settings: no more questions (used by several events), and no animation. */
const ASKED = 'UseSpecialDice';
const SKIPS = 'FuluSkip';
/**
 * The sounds that the field and its gourds play, loaded early so that they are ready for the first
 * draw.
 */
const SOUNDS = ['effect_gourdColourChange_mp3', 'effect_gourdShake_mp3', 'effect_gourdDrop_mp3'];
const ICON = { width: 60, height: 60 };

export interface FuluChoiceItem extends FuluChoiceItemSkin {}
/** A gourd that can be selected as the player's own. */
export class FuluChoiceItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.gourdImg.source = `gourd_${this.data}`;
  }
}

export interface FuluMainPanel extends FuluMainPanelSkin {}
/** The player rings a bell, five gourds fall, and their combination gives rewards. */
export class FuluMainPanel extends eventWindow<ActivityFuluData>({ type: GOURDS, guard: Guard.Running }) {
  static override IS_FULL = true;
  override mWindowHelpId = RULES;
  /**
   * Multiplier of the next draw; `showMultiple` lowers it when the bells no longer suffice.
   */
  private multiple = 1;

  protected override initUI(): void {
    for (const sound of SOUNDS) void GameModules.SoundManager?.LoadEffectAsync?.(sound);
    this._AddClick(this.helpBtn, () => openWindow('SysHelpContentFulu', GameModules.Config.RuleConfig?.[PLAY]));
    this._AddClick(this.shopBtn, () => openWindow('FuluShopPanel'));
    this._AddClick(this.giftBtn, () => openWindow('FuluGiftPanel'));
    this._AddClick(this.patternBtn, () => openWindow('FuluPropPanel'));
    this._AddClick(this.taskBtn, () => openWindow('FuluTaskPanel'));
    this._AddClick(this.chooseBtn, () => this.showChooseGr(true));
    this._AddClick(this.sureBtn, () => this.choose());
    this._AddClick(this.multiBtn, () => this.onMultiPowerClick());
    this._AddClick(this.drawBtn, () => this.startDraw());
    this._AddClick(this.rewardGr, () => this.onRecordRewardClick());
    this._AddClick(this.skipGr, () => {
      // The setting cannot change in the middle of a draw.
      if (this.field.isPlaying) return;
      const { TemporaryRecordsModel: records } = GameModules;
      records.setLoginRecord(SKIPS, !records.checkLoginRecord(SKIPS));
      // Reads the stored record back, so the box shows what the next draw will use.
      this.skipBox.selected = records.checkLoginRecord(SKIPS);
    });
    this._AddItemClick(this.colorList, ({ item }: ItemTapEvent) => this.pick(item as number));
    UIUtils.SetClickEffect(this.chooseBtn, this.ownFace, 0.95);
    UIUtils.SetClickEffect(this.rewardGr, this.rewardFace, 0.95);
  }

  protected override initRedTarget(): void {
    const nodes = { FuluGift: this.giftBtn, FuluShop: this.shopBtn, FuluTask: this.taskBtn, FuluItem: this.drawBtn };
    for (const [node, button] of Object.entries(nodes)) this.bindRedNode(RedTrees.BtnGroupShowRedTree, node, button);
  }

  protected override OnOpen(): void {
    this.field.hideAllHulus();
    this.colorList.updateData([...COLORS]);
    this.currencyList.updateData([BELL, COIN].map((itemId) => ({ itemId })));
    this.skipBox.selected = GameModules.TemporaryRecordsModel.checkLoginRecord(SKIPS);
    const { activity } = this;
    this.field.preload(activity?.arrangements ?? []);
    // Taken over before the base class opens the window, since a draw of the window already works
    // with it.
    this.multiple = activity?.extra?.currentMultiple ?? 1;
    super.OnOpen();
    // Asks for a colour on opening only while none is recorded.
    this.showChooseGr(!!activity && !activity.record);
    this.observe('ACTIVITY_FULU_DRAW_RESULT', (result) => this.onDrawResult(result));
    // Gaining or spending bells can change which multiplier is affordable.
    this.observe(`ITEM_UPDATE${BELL}`, () => this.showMultiple());
  }

  /** Finish a running draw when the window closes. */
  protected override OnClose(): void {
    // The callback of the draw still runs, so the rewards are shown even if the player leaves
    // early.
    this.field.finish();
  }

  protected draw(data: ActivityFuluData): void {
    // The own colour does not depend on the draw, so it may change while gourds are falling.
    this.ownImg.source = `gourd_${data.color}`;
    // Do not reveal the result while gourds are falling.
    if (this.field.isPlaying) return;
    this.showMultiple();
    const left = data.drawsToBest;
    // `left` counts the draws before the guaranteed one. With a guarantee of 10 and a score of 7
    // it is 3, and the label names the 4th draw.
    this.certainLab.text = left > 0 ? say('再摇{0}次必得{1}', left + 1, text(BEST)) : say('这一次必得{0}', text(BEST));
    this.updateRecordReward(data);
  }

  private updateRecordReward(data: ActivityFuluData): void {
    const { done, of, isWaiting, isOver } = data.drawReward;
    const [reward] = data.getPanelConfig()?.rewards ?? [];
    if (reward) this.rewardIcon.data = { ...reward, blockClick: true, state: isOver ? 'get' : 'normal' };
    // The first number can exceed the second: with 10 draws for each reward, 25 made and one
    // claimed, it reads 15/10.
    this.rewardLab.text = isOver ? say('已领完') : `${done}/${of}`;
    UIUtils.ShowRedPoint(this.rewardGr, isWaiting);
  }

  // ---- selection of the player's gourd

  private showChooseGr(isShown: boolean): void {
    // Stays hidden while gourds fall, even if it is asked for.
    this.chooseGr.visible = isShown && !this.field.isPlaying;
    if (!this.chooseGr.visible) return;
    this.pick(this.activity?.color ?? COLORS[0]);
    chain(this.chooseGr, [
      [0, { alpha: 0 }],
      [6, { alpha: 1 }],
    ]);
  }

  private pick(color: number): void {
    // An unknown colour gives -1, which selects nothing; `choose` then shows its tip.
    this.colorList.selectedIndex = COLORS.indexOf(color as never);
  }

  private choose(): void {
    const color = COLORS[this.colorList.selectedIndex];
    if (!color) {
      tip(NOT_CHOSEN);
      return;
    }
    // The selection closes in the callback, not at the tap, so it remains open until the operation
    // reports back.
    this.operate(Step.Select, color, null, () => {
      this.showChooseGr(false);
      // The bounce ends at scale 1, so repeated choices do not change the size.
      chain(this.ownImg, [
        [2, scale(1.6), Ease.circOut],
        [2, scale(0.4), Ease.circOut],
        [3, scale(1.2), Ease.circIn],
        [3, scale(0.85), Ease.circOut],
        [2, scale(1), Ease.circOut],
      ]);
    });
  }

  // ---- draws

  private get bells(): number {
    return GameModules.ItemModel.GetItemCount(BELL);
  }

  /** Offers only multipliers that the player can pay. A single draw is always offered. */
  private showMultiple(): void {
    // Takes the largest step that neither exceeds the current multiplier nor the bells, which
    // requires `MULTIPLES` in ascending order. With 7 bells, a multiplier of 10 falls to the
    // highest step up to 7. With no bells nothing fits and 1 remains.
    this.multiple = MULTIPLES.findLast((one) => one <= Math.min(this.multiple, this.bells)) ?? 1;
    this.multiBtn.label = say('{0}倍', this.multiple);
    this.costItem.setPropData({ id: BELL, count: this.multiple });
  }

  private onMultiPowerClick(): void {
    const next = MULTIPLES.find((one) => one > this.multiple);
    if (next && next > this.bells) tip(say('{0}再多一些，就能加倍摇藤', itemName(BELL)));
    // Goes back to 1 after the highest step, and also when the next step costs more than the
    // player has.
    this.multiple = next && next <= this.bells ? next : 1;
    this.showMultiple();
  }

  private startDraw(): void {
    const { activity, multiple, field } = this;
    // During a draw the same button skips the animation instead of starting another draw.
    if (field.isPlaying) field.skip();
    else if (!activity) return;
    else if (multiple > this.bells) {
      tip(NOT_ENOUGH);
      openWindow('FuluGiftPanel');
    } else {
      // The guaranteed draw is made with a single bell, so the question is needed only if a higher
      // multiplier is set.
      const isCertain = activity.drawsToBest === 0 && multiple > 1;
      askInTurn([isCertain && { text: text(CERTAIN), key: ASKED }], () =>
        this.operate(Step.Draw, isCertain ? 1 : multiple, null),
      );
    }
  }

  private onDrawResult({ rewards, colorCount, score, special, records }: DrawResult): void {
    console.log('福禄抽奖结果:', rewards, colorCount, score, special, records);
    const { activity, field } = this;
    // Read before playing, so that the field and the coins in the callback use the same
    // combinations.
    const rows = activity?.arrangements ?? [];
    this.showChooseGr(false);
    const isSkipped = GameModules.TemporaryRecordsModel.checkLoginRecord(SKIPS);
    // The callback may run at once when animations are skipped, later at the end of the sequence,
    // or from `OnClose`.
    field.play(generateHuluArray(colorCount, special), rows, isSkipped, () => {
      // Coins and refresh need the open window; the rewards below are shown in either case.
      if (this.m_IsOpen && activity) {
        this.flyCoins(activity.color, coinsFrom(findBestMatchingConfig(rows, colorCount)));
        // Makes up for the updates that `draw` held back. The field has already stopped playing
        // here, so the window is drawn in full.
        this.refresh();
      }
      GetRewardView.OpenWithItems(rewards);
    });
  }

  /** Animates the coins for gourds of the player's colour. */
  private flyCoins(color: number, stack: number): void {
    const iconName = ResDataPath.GetImgByID(COIN);
    // Relies on `finish` having given each item its true colour. Three gourds of the own colour
    // start three flights.
    for (const { colorNum, flyStartPos } of this.field.items)
      if (colorNum === color)
        FlyIconAnimHelper.onePosToOtherPos(flyStartPos, this.flyTarget, { iconName, num: 0, stack, ...ICON });
  }

  // ---- the reward for many draws

  private onRecordRewardClick(): void {
    const { activity } = this;
    if (!activity) return;
    const { isWaiting, isOver } = activity.drawReward;
    // A waiting reward is claimed without a preview; otherwise a tip gives the reason and the
    // reward is previewed.
    if (isWaiting) {
      this.operate(Step.Reward, 0, null);
      return;
    }
    tip(isOver ? ALL_TAKEN : TOO_FEW);
    const [reward] = activity.getPanelConfig()?.rewards ?? [];
    if (reward) openWindow('ItemPreviewView', { id: reward.id, count: 1 });
  }
}
