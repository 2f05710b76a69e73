/*
 * Lists the one-time rank rewards and lets the player claim them. The window and its cells keep no
 * state of their own: they ask the model and the reward table through isReached and isTaken, which
 * achievementWaits also uses. A claim goes from the button of a cell to the model, whose update
 * message makes the open window redraw the list.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { badgeOf } from '../../ui/popups/cells/RankItem';
import type { PlaceReward } from './tables';

const TITLE = 30036506; // 登高成就
const BEST = 30036508; // 历史最高名次：
const NOT_YET = 30036505; // 还没有达到这个名次
const BADGES = 3;
const model = () => GameModules.TopCombatModel;
/**
 * A smaller number is a better rank, so a best rank of 40 reaches a row with rankMax 50 but not
 * one with rankMax 30.
 */
const isReached = ({ rankMax }: PlaceReward): boolean => model().getSlefMaxRank() <= rankMax;
const isTaken = ({ id }: PlaceReward): boolean => model().isAchieveRewradRecevie(id);

/** Whether the player has an unclaimed reward for his best rank. */
export const achievementWaits = (): boolean =>
  records(GameModules.Config.TopCombatFirstRewardConfig).some((row) => !isTaken(row) && isReached(row));

export interface TopCombatAchieveView extends TopCombatAchieveViewSkin {}
/** One-time rewards for reaching a rank. */
export class TopCombatAchieveView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.TOP_COMBAT_ACHIEVE_VIEW_UPDATE, this.draw);
    this.draw();
    const rows = records(GameModules.Config.TopCombatFirstRewardConfig);
    const waiting = rows.findLastIndex((row) => !isTaken(row) && isReached(row));
    // Brings the layout up to date after the list was filled, before the height of the scroller is
    // read.
    this.validateNow();
    // The condition skips −1, when nothing waits, and 0, the first row. For row 5 the target is
    // index 4, one row earlier.
    if (waiting > 0) UIUtils.ScrollToIndex(this.list, waiting - 1, this.scroller.height);
  }

  private draw(): void {
    this.bestLab.text = `${text(BEST)}${model().getSlefMaxRank()}`;
    this.list.updateData(records(GameModules.Config.TopCombatFirstRewardConfig));
  }
}

export interface TopCombatAchieveItem extends TopCombatAchieveItemSkin {}
export class TopCombatAchieveItem extends ItemRenderer<PlaceReward> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Added once per cell. The handler reads this.data at the click, so it stays right when the
    // cell gets another row.
    this.claimBtn.addClickEvent(() => {
      if (isReached(this.data)) model().sendUpdateFirstReward(this.data.id);
      else tip(NOT_YET);
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { rankMin, rankMax, rewards } = this.data;
    const hasBadge = rankMin <= BADGES;
    this.rankImg.source = hasBadge ? badgeOf(rankMin) : '';
    // Ranks up to 3 show a badge instead of text. A row from 4 to 4 reads "4", and one from 5 to
    // 10 reads "5~10".
    this.rankLab.text = hasBadge ? '' : rankMin === rankMax ? String(rankMin) : `${rankMin}~${rankMax}`;
    this.rewardList.updateData(rewards);
    // Taken is tested first, because a claimed reward still counts as reached and would otherwise
    // appear as "done".
    this.currentState = isTaken(this.data) ? 'rewarded' : isReached(this.data) ? 'done' : 'far';
    UIUtils.setGray(this.claimBtn, !isReached(this.data));
  }
}
