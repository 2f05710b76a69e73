/*
 * Offers the rewards of the pending choice and sends the position of the chosen one. A tap on an
 * entry may raise a question first, then stores the index, from which draw marks the selected
 * entry. The button asks once more if the reward is already owned and then sends the request;
 * while that is running, isSending blocks further taps. The window closes on the update message,
 * or when draw finds nothing on offer.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { askInTurn } from '../../ui/popups';
import type { Stack } from '../../ui/rows';
import { eventWindow } from '../base/eventWindow';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { CLOSED } from './lists';
import { DRAW } from './rows';

const LEAVES_TREASURE = 30032786; // 这次有你还没有的珍藏，确定要选别的奖励吗？
const IS_OWNED = 30032787; // 你已经有这件珍藏了，确定还要选它吗？
const NOTHING_CHOSEN = 30032788; // 先选一件喜欢的吧
const SEASONS = 30034093; // 春 · 百花争艳
/**
 * Matches no entry, so nothing is marked, and reading the list at this index gives undefined,
 * which the button reports as nothing chosen.
 */
const NONE = -1;
const [OWNED, PLAIN] = [0x6a6a6a, 0xffffff];

interface Offered {
  reward: Stack;
  isSelect: boolean;
  isOwn: boolean;
  isHigh: boolean;
}

export interface SeasonalTurntableRewardsItem extends SeasonalTurntableRewardsItemSkin {}
export class SeasonalTurntableRewardsItem extends ItemRenderer<Offered> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.baseGr, 0.94);
  }

  protected override dataChanged(): void {
    const { reward, isSelect, isOwn, isHigh } = this.data;
    this.currentState = isSelect ? 'selected' : 'normal';
    // The first tap selects the reward, the second one shows its details.
    this.itemIcon.data = { ...reward, blockClick: !isSelect };
    // The tint multiplies the colours: white leaves them unchanged, the grey lowers them to about
    // 42 percent (106 of 255). Both cases are set, as a renderer can receive another reward later.
    this.itemIcon.tint = isOwn ? OWNED : PLAIN;
    this.ownedImg.visible = isOwn;
    this.highGr.visible = isHigh;
    this.nameLab.text = text(GameModules.Config.AssetsConfig?.[reward.id]?.name ?? 0);
  }
}

export interface SeasonalTurntableRewardsPanel extends SeasonalTurntableRewardsPanelSkin {}
/** Lets the player choose one of the rewards of the quality at which the wheel has stopped. */
export class SeasonalTurntableRewardsPanel extends eventWindow<ActivitySeasonalLuckDrawData>({
  type: DRAW,
  tip: CLOSED,
}) {
  static override openCheck = (showTip: unknown = true): boolean =>
    super.openCheck(showTip) && ActivitySeasonalLuckDrawData.canChoose();

  private _selectIndex = NONE;
  /**
   * Freezes the selection during a request, so that the marked entry stays the one that was sent.
   */
  private isSending = false;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.list, ({ itemIndex }: ItemTapEvent) => this.onClickList(itemIndex));
    this._AddClick(this.receiveBtn, this.onClickReceiveBtn);
  }

  protected override OnOpen(): void {
    // Reset before the base class opens, because draw marks an entry by this index.
    this._selectIndex = NONE;
    this.isSending = false;
    super.OnOpen();
    this.observe(MessageDef.ACTIVITY_SEASONAL_SELECT_REWARD_UPDATE, this.CloseSelf);
  }

  /** Close the window if there is nothing left to choose. */
  protected draw(data: ActivitySeasonalLuckDrawData): void {
    const offered = data.getToBeSelectedRewards();
    if (!offered.length) {
      this.CloseSelf();
      return;
    }
    // The titles have consecutive ids and qualities count from 1: quality 1 gives 30034093,
    // quality 3 gives 30034095.
    this.commonWin.Title = text(SEASONS + data.getToBeSelectedRewardsQuality() - 1);
    this.tipLab.text = say('{0}件里任选一件', offered.length);
    this.list.updateData(
      offered.map(
        ({ id, reward, isHighReward }, i): Offered => ({
          reward,
          isSelect: i === this._selectIndex,
          isOwn: data.checkHighRewardIsOwn(id),
          isHigh: !!isHighReward,
        }),
      ),
    );
  }

  private onClickList(index: number): void {
    const { activity } = this;
    const offered = activity?.getToBeSelectedRewards() ?? [];
    if (!activity || index === this._selectIndex || this.isSending) return;
    const isTreasure = ({ id, isHighReward }: (typeof offered)[number]): boolean =>
      !!isHighReward && !activity.checkHighRewardIsOwn(id);
    // Asks only if a high reward that is not yet owned is on offer and the tapped one is not high.
    // A tap on an owned high reward passes here; onClickReceiveBtn asks about that.
    const leaves = offered.some(isTreasure) && !offered[index]?.isHighReward;
    askInTurn([leaves && { text: text(LEAVES_TREASURE), key: 'SeasonalLuckDrawSelect' }], () => {
      // Changed only after the question is settled, so the previous selection stays until then.
      this._selectIndex = index;
      this.refresh();
    });
  }

  private onClickReceiveBtn = (): void => {
    const { activity } = this;
    const chosen = activity?.getToBeSelectedRewards()[this._selectIndex];
    if (!activity || this.isSending) return;
    if (!chosen) {
      tip(NOTHING_CHOSEN);
      return;
    }
    const isOwn = activity.checkHighRewardIsOwn(chosen.id);
    askInTurn([isOwn && { text: text(IS_OWNED), key: 'SeasonalMaxRewardIsOwn' }], () => {
      // Checked again, because another request may have started while the question was open.
      if (this.isSending) return;
      this.isSending = true;
      // The reward is identified by its position in the offered list and not by its id, so draw
      // must keep the entries in that order.
      activity.sendSelectRequest(this._selectIndex, () => {
        this.isSending = false;
      });
    });
  };
}
