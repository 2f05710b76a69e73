import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { rewardList } from '../../../ui/popups/rewards/rewardList';
import type { GameEnd } from '../../temple/messages';
import { type Outcome, showOutcome } from './outcome';

const TITLE = 30080136; // 挑战结束
const RANK = 30080113; // 当前排名：第{0}名

export interface BlockMasterSettlementPanel extends BlockMasterSettlementPanelSkin {}
/** More about a result. Without it, the game has no goal. */
export interface ResultNote {
  outcome: Outcome;
  /** What a lost run lacked, or the best result so far. */
  text: string;
  /** Hides the score of a game that is only won or lost. */
  hidesScore?: boolean;
}

/** Result of a mini game: the score or level, the rank and the rewards. */
export class BlockMasterSettlementPanel extends BaseEuiView {
  private resultData: GameEnd | undefined;
  private survivalDay = 0;
  private closeCallback: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.wxArenaBtn, this.onWxArenaBtn);
  }

  protected override OnOpen(
    reply?: GameEnd,
    value = 0,
    closed?: () => void,
    title = text(TITLE),
    note: ResultNote = { outcome: 'over', text: '' },
  ): void {
    Object.assign(this, { resultData: reply, survivalDay: value, closeCallback: closed });
    this.commonWin.Title = title;
    showOutcome(note.outcome, this.spViewEff, this.spViewEffBG);
    this.labDay.text = String(value);
    UIUtils.setIncludeInLayoutVisible(this.labDay, !note.hidesScore);
    // Other titles say what the number means.
    UIUtils.setIncludeInLayoutVisible(this.labCaption, !note.hidesScore && title === text(TITLE));
    this.labNote.text = note.text;
    UIUtils.setIncludeInLayoutVisible(this.labNote, !!note.text);
    const rank = reply?.rank ?? 0;
    UIUtils.setIncludeInLayoutVisible(this.groupRank, rank > 0);
    this.labRank.text = text(RANK, rank);
    const rewards = reply?.rewards ? rewardList(reply.rewards) : [];
    UIUtils.setIncludeInLayoutVisible(this.groupReward, rewards.length > 0);
    this.listReward.updateData(rewards);
    UIUtils.setIncludeInLayoutVisible(this.labNoReward, !rewards.length && !!note.hidesScore);
    this.updateArenaShareVisible();
  }

  private updateArenaShareVisible(): void {
    const { gameId } = this.resultData ?? {};
    UIUtils.setIncludeInLayoutVisible(this.wxArenaBtn, false);
    if (gameId) GameModules.TempleModel.offerShare(this.wxArenaBtn, gameId, this.survivalDay);
  }

  private onWxArenaBtn(): void {
    if (this.resultData) GameModules.TempleModel.shareIfEnough(this.resultData.gameId, this.survivalDay);
  }

  protected override OnClose(): void {
    this.closeCallback?.();
  }
}
