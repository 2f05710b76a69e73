/*
 * Draws ranks with their rewards: a page with the player's own rank on top and a list of cells
 * below. Both classes are abstract and get their `ScoreRanks` from a subclass, which also supplies
 * the cell class, the rows and the events. The page redraws everything on opening, on resuming and
 * after each of those events, so a cell that claims a reward does not update itself.
 */
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stack } from '../../../ui/rows';
import { type ScoreRanks, scoreToShow } from './scoreRanks';

const TOO_EARLY = 30036345; // 还没有达到这个段位

export interface RankRewards {
  rank: number;
  rewards: readonly Stack[];
  /** Whether the first-time reward was claimed. Season rewards are sent by mail. */
  record?: 0 | 1;
}

export interface RankRewardsCell extends RankRewardsCellSkin {}
/** A rank and its rewards. */
export abstract class RankRewardsCell extends ItemRenderer<RankRewards> {
  protected abstract readonly ranks: ScoreRanks;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The rank is read at the time of the tap, because a list can give a cell other data after the
    // listener was added.
    this.receiveBtn.addClickEvent(() => {
      const { rank } = this.data;
      if (this.ranks.canClaim(rank)) this.ranks.claim(rank);
      else tip(TOO_EARLY);
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { rank, rewards, record } = this.data;
    this.rankIcon.ranks = this.ranks;
    this.rankIcon.data = { rank };
    this.nameLab.text = this.ranks.nameOf(rank);
    this.rewardList.updateData([...rewards]);
    // Three cases: 0 shows the button, 1 shows the done image, and a missing record, as for season
    // rewards, shows neither.
    this.receiveBtn.visible = record === 0;
    this.doneImage.visible = record === 1;
    // Uses the same `canClaim` as the tap, so the red dot appears just when a tap would claim.
    const canTake = record === 0 && this.ranks.canClaim(rank);
    UIUtils.setGray(this.receiveBtn, !canTake);
    UIUtils.ShowRedPoint(this.receiveBtn, canTake);
  }
}

export interface RankRewardsPage extends RankRewardsPageSkin {}
/** Ranks with their rewards, below the player's own rank. */
export abstract class RankRewardsPage extends BaseView {
  protected abstract readonly ranks: ScoreRanks;
  protected abstract readonly cell: new () => RankRewardsCell;
  /** Events after which the page is drawn again. */
  protected abstract readonly events: readonly string[];
  protected abstract rows(): RankRewards[];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.list.itemRenderer = this.cell;
  }

  protected override OnOpen(): void {
    for (const event of this.events) this.observe(event, this.refresh);
    this.refresh();
  }

  protected override OnResume(): void {
    this.refresh();
  }

  private refresh(): void {
    const { ranks } = this;
    const score = ranks.ownScore();
    const rank = ranks.rankOf(score);
    // `nameOf` accepts null too, so a player without a rank loses the icon but still gets a text.
    this.rankIcon.visible = rank !== null;
    this.rankIcon.ranks = ranks;
    this.rankIcon.data = { rank };
    this.nameLab.text = ranks.nameOf(rank);
    // Visibility depends on the raw value, the text on the clamped one: a shown score of -50 hides
    // the label, although its text says 0.
    this.scoreLab.visible = ranks.shownScore(score) >= 0;
    this.scoreLab.text = say('积分{0}', scoreToShow(ranks, score));
    this.list.updateData(this.rows());
  }
}
