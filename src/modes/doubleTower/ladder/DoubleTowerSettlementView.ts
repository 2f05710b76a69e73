/*
 * Shows the result of a battle and hands out its reward, either plain or doubled after an advert.
 * Both buttons end in the same claim, which lets one request through and closes the window when
 * the model calls back. Closing also closes the battle window. The duel variant keeps the layout
 * and the closing, but replaces every path that could claim something.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { closeWindow } from '../../../ui/entries/questions';
import { CommonSettlementView, type Settlement } from '../../../ui/popups/settlement/CommonSettlementView';

const CLAIM = 30036303; // 领取奖励
const CONFIRM = 30020129; // 确定
const [PLAIN, BRIGHT] = ['BtnNavyBlue0Skin', 'BtnYellow0Skin'];
/** Id of the advert that doubles the reward. */
const DOUBLING = 9;
/** Ids of the tutorials of the first battle. */
const GUIDES = [1034, 1035];

/** Result of a normal battle, with its reward. */
export class DoubleTowerSettlementView extends CommonSettlementView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** The claim of the reward is running. */
  private isClaiming = false;

  protected override OnOpen(data: Settlement): void {
    super.OnOpen(data);
    // Reset at each opening, because nothing else clears the flag after a claim.
    this.isClaiming = false;
    this.updateBtn();
    this.stopGuide();
  }

  protected override playerChanged(): void {
    this.updateBtn();
  }

  updateBtn(): void {
    const { DoubleTowerModel: model } = GameModules;
    const hasRewards = !!this._data?.rewards?.length;
    this.certainBtn.label = text(hasRewards ? CLAIM : CONFIRM);
    this.certainBtn.skinName = hasRewards ? PLAIN : BRIGHT;
    const canWatch = !!GameModules.AdModel?.hasAdverts() && model.GetSurplusAdsNum() > 0;
    // Doubling is offered only for a victory with rewards, while adverts are available and the
    // player has views left. The daily score adds a last condition below, where a remainder of
    // exactly 0 still passes.
    const canDouble = hasRewards && !!this._data?.isWin && canWatch;
    Util.setIncludeInLayoutVisible(this.watchAdsBtn, canDouble && model.GetSurplusChangeDailyScore() >= 0);
  }

  private claim(kind: 0 | 1): void {
    // Guards against a second tap and against an advert that ends after the plain claim was sent.
    // The first claim wins and the other is dropped.
    if (this.isClaiming) return;
    this.isClaiming = true;
    GameModules.DoubleTowerModel.sendDoubleTowerBattleAdsReward(kind, !!this._data?.isWin, () => this.CloseSelf());
  }

  protected override onCertainBtnClick(): void {
    this.claim(0);
  }

  protected override onWatchAdsBtnClick(): void {
    if (!this._data || this.isClaiming) return;
    // The claim starts only in the advert's callback. Until then the flag stays unset, so claim
    // checks it again.
    GameModules.AdModel.showRewardAd(DOUBLING, () => this.claim(1), undefined, false, true);
  }

  stopGuide(): void {
    const { GuideUtil } = GameModules;
    // Hides the hand only for the listed tutorials; any other running guide keeps its pointer.
    if (GuideUtil?.isDuringGuide() && GUIDES.includes(GuideUtil.GuideId)) GuideUtil.HideGuideHand();
  }

  protected override OnClose(): void {
    super.OnClose();
    closeWindow('DoubleTowerBattleLayer');
  }
}

/** Result of a duel. It has no consequences. */
export class DoubleTowerDuelSettlementView extends DoubleTowerSettlementView {
  /**
   * The inherited opening and the player update both call this method, so the override keeps the
   * advert button hidden in either case.
   */
  override updateBtn(): void {
    this.certainBtn.label = text(CONFIRM);
    this.certainBtn.skinName = BRIGHT;
    Util.setIncludeInLayoutVisible(this.watchAdsBtn, false);
  }

  protected override onCertainBtnClick(): void {
    // Closes directly instead of claiming, so a duel sends no reward request.
    this.CloseSelf();
  }

  protected override onWatchAdsBtnClick(): void {}

  protected override OnClose(): void {
    // Clears the duel mark before the inherited closing, which also closes the battle window.
    GameModules.DoubleTowerModel.isDuelBattle = false;
    super.OnClose();
  }
}
