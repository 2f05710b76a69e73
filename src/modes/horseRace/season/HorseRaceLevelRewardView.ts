/*
 * Shows the rewards of the levels and lets the player claim those already reached. `levelRewards`
 * derives the state of each row from two numbers of the match info, and both the list and the red
 * point use it. A tap only sends the request; the list is rebuilt and scrolled again when the
 * event for the received reward arrives.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stack } from '../../../ui/rows';
import { HorseRaceMessageDef } from '../events';
import { isRankedNow } from './open';

const SAYS = 20075017; // 一个赛季中，每个段位的奖励可以领取一次
/**
 * Height of a row, used to compute the scroll position.
 */
const ROW = 128;
const UNSEEN = 20;

interface LevelReward {
  levelId: number;
  name: number;
  rewards: Stack[];
  canGet: boolean;
  hadGet: boolean;
}

/** Rewards of all levels, highest level first. */
function levelRewards(): LevelReward[] {
  // Both numbers are limits, not lists: with `maxGrade` 5 and `rewardGrade` 1, levels 2 to 5 are
  // waiting. Without match info nothing is reached or claimed.
  const { maxGrade = 0, rewardGrade = 0 } = GameModules.HorseRaceModel.matchInfo ?? {};
  const rows = records(GameModules.Config.HorseRaceRankConfig).map(({ id, name, rewards }) => ({
    levelId: id,
    name,
    rewards,
    canGet: maxGrade >= id,
    hadGet: rewardGrade >= id,
  }));
  return rows.reverse();
}

const waits = ({ canGet, hadGet }: LevelReward): boolean => canGet && !hadGet;

export interface HorseRaceLevelRewardItem extends HorseRaceLevelRewardItemSkin {}
export class HorseRaceLevelRewardItem extends ItemRenderer<LevelReward> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // One tap claims the rewards of all reached levels.
    this.getBtn.addClickEvent(() => GameModules.HorseRaceModel.sendGetGradeReward());
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { levelId, name, rewards, canGet, hadGet } = this.data;
    // A rank below 1 hides the rank label of the badge.
    this.levelItem.data = { levelId, rankInfo: -1 };
    this.nameLab.text = text(name);
    this.rewardList.updateData([...rewards]);
    // Exactly one of the three is visible: claimed, claimable or not yet reached.
    this.hadGetImg.visible = hadGet;
    this.getBtn.visible = canGet && !hadGet;
    this.noGetBtn.visible = !canGet && !hadGet;
  }
}

export interface HorseRaceLevelRewardView extends HorseRaceLevelRewardViewSkin {}
/** Rewards of the levels, once per season. */
export class HorseRaceLevelRewardView extends BaseEuiView {
  static checkShowRedPoint = (): boolean => isRankedNow() && levelRewards().some(waits);

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    this.descLab.text = text(SAYS);
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_RECEIVE_GRADE_REWARD, () => this.UpdateList());
    this.UpdateLevelUI();
    this.UpdateList();
  }

  UpdateLevelUI(): void {
    // The number of rows serves as the id of the highest level, so ids must run from 1 without
    // gaps. The badge shines only if no row follows it.
    const top = records(GameModules.Config.HorseRaceRankConfig).length;
    this.maxLevel.data = { levelId: top, rankInfo: -1, needMaxSpine: true };
    this.selfLevel.data = { levelId: GameModules.HorseRaceModel.matchInfo?.grade || 1, rankInfo: -1 };
  }

  UpdateList(): void {
    const rows = levelRewards();
    this.list.updateData(rows);
    // The layout must be up to date before `contentHeight` is read for scrolling.
    this.list.validateNow();
    this.findFirstCanClaim(rows);
  }

  /** Scrolls to the first unclaimed reward, or to the top. */
  private findFirstCanClaim(rows: readonly LevelReward[]): void {
    // The list runs from the highest level down, so this is the highest waiting level, or -1 if
    // none waits.
    const first = rows.findIndex(waits);
    const { gap = 0 } = this.list.layout as { gap?: number };
    const most = Math.max(0, this.list.contentHeight - this.scroller.height + UNSEEN);
    this.list.selectedIndex = first;
    // With a gap of 10, index 2 gives 2 * 138 = 276, limited to the end of the list.
    this.list.scrollV = Math.min(most, Math.max(0, first) * (ROW + gap));
  }
}
