/*
 * Lists the chapters and lets the player claim their rewards. Each row works out its own state
 * from the shared chapter progress when it receives data. A claim changes nothing here directly:
 * the update message makes the window fill the list again, and the rows then show the new state.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { afterReply } from '../../core/records/PendingRequests';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { RequestId } from '../../net/protocol/messages';
import { type ChapterRow, isClaimed, isPassed, LEVEL } from './chapters';

const REWARDS = 30030501; // 章节奖励
const PASS_UNTIL = 30030502; // 通过
const GET = 30020141; // 领取
const NOT_PASSED = 30030504; // 未通过

export interface LevelChapterRewardItem extends LevelChapterRewardItemSkin {}
export class LevelChapterRewardItem extends ItemRenderer<ChapterRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.getBtn.addClickEvent(() => {
      // The row is read at the tap, so the claim keeps to this chapter even if the renderer is
      // given another one before it runs. isClaimed is checked when the claim runs: once chapter 3
      // is claimed, one for chapter 2 sends nothing.
      const { data } = this;
      // A claim includes all earlier chapters.
      const claim = () => isClaimed(data) || GameModules.RaidInfoModel.sendClaimChapterReward(data.id);
      afterReply(RequestId.chapterReward, claim);
    });
  }

  protected override dataChanged(): void {
    const { levelList, reward } = this.data;
    const last = GameModules.Config.LevelConfig?.[levelList[levelList.length - 1]];
    // A row has three states: claimed shows the picture instead of the button, passed enables the
    // button, and otherwise the button is disabled and labelled as not passed.
    const [passed, claimed] = [isPassed(this.data), isClaimed(this.data)];
    this.titleLabel.text = text(PASS_UNTIL) + text(LEVEL) + (last?.name ?? '');
    this.list.updateData(reward);
    this.doneImage.visible = claimed;
    this.getBtn.visible = !claimed;
    this.getBtn.enabled = passed;
    this.getBtn.label = text(passed ? GET : NOT_PASSED);
  }
}

export interface LevelChapterReward extends LevelChapterRewardSkin {}
/** Reward for completing a chapter. */
export class LevelChapterReward extends BaseEuiView {
  protected override OnOpen(): void {
    this.commonWin.Title = text(REWARDS);
    this.observe(MessageDef.CHAPTER_INFO_UPDATE, this.refresh);
    this.refresh();
  }

  /** Scrolls to the current chapter. When all are passed, scrolls to the first reward that waits. */
  private refresh(): void {
    const chapters = records(GameModules.Config.ChapterConfig);
    this.list.updateData(chapters);
    const open = chapters.filter((chapter) => !isClaimed(chapter));
    // With stage 11 next and chapter 1 claimed, chapter 3 is the first one not passed, so the
    // index is 2. When every reward is claimed, open[0] is undefined, indexOf gives -1 and nothing
    // scrolls.
    const current = chapters.indexOf(open.find((chapter) => !isPassed(chapter)) ?? open[0]);
    // Lays out the new rows first, because the scroll below depends on their positions.
    this.validateNow();
    if (current >= 0)
      this.scrollOnce(this.list, current, () => UIUtils.ScrollToIndex(this.list, current, this.scroller.height));
  }
}
