/*
 * Lists the chapters with their one-time rewards and lets the player claim them. The window hands
 * the config rows to the list, and each item compares its chapter id with the progress in the
 * shared rebornInfo to choose between locked, claimable and claimed. A claim goes to the model,
 * and the chapter update message makes the window fill the list again.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { afterReply } from '../../../core/records/PendingRequests';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { RequestId } from '../../../net/protocol/messages';
import type { Stack } from '../../../ui/rows';
import { GOAL } from '../texts';
import { marked } from './RebornEntranceView';

const REWARDS = 30030501; // 章节奖励
const PASS = 30030502; // 通过
const NOT_PASSED = 30030504; // 未通过
const CLAIM = 30020141; // 领取

export interface RebornSimReward extends RebornSimRewardSkin {}
/** List of the chapters' one-time rewards. */
export class RebornSimReward extends BaseEuiView {
  protected override OnOpen(): void {
    this.commonWin.Title = text(REWARDS);
    this.observe(MessageDef.REBORN_CHAPTER_INFO_UPDATE, this.draw);
    this.draw();
  }

  private draw(): void {
    this.list.updateData(records(GameModules.Config.RebornSimChapterConfig));
    const cleared = GameModules.RebornSimModel.rebornInfo?.clearChapter ?? 0;
    // Scrolls to the last cleared chapter. Ids count from 1 and list positions from 0, so chapter
    // 3 is at index 2; this relies on chapter ids without gaps.
    if (cleared > 0)
      this.scrollOnce(this.list, cleared, () => UIUtils.ScrollToIndex(this.list, cleared - 1, this.scroller.height));
  }
}

interface Chapter {
  id: number;
  name: number;
  victoryScore: number;
  rewards: Stack[];
}

export interface RebornSimRewardItem extends RebornSimRewardItemSkin {}
export class RebornSimRewardItem extends ItemRenderer<Chapter> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.getBtn.addClickEvent(() => {
      // Read at the click, because the item can hold another chapter by the time the callback
      // runs.
      const { id } = this.data;
      // Each claim pays the next chapter.
      afterReply(RequestId.rebornChapterReward, () => {
        const { RebornSimModel: model } = GameModules;
        // Checked inside the callback to see the latest progress. After a double click on chapter
        // 2, rewardChapter may already be 2, and a second request would pay chapter 3.
        if ((model.rebornInfo?.rewardChapter ?? 0) < id) model.sendClaimChapterReward(id);
      });
    });
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { id, name, victoryScore, rewards } = this.data;
    const { clearChapter = 0, rewardChapter = 0 } = GameModules.RebornSimModel.rebornInfo ?? {};
    // Both numbers are the highest chapter reached, not flags. With clearChapter 2 and
    // rewardChapter 1, chapter 1 is claimed, chapter 2 can be claimed and chapter 3 is locked.
    const [isCleared, isClaimed] = [clearChapter >= id, rewardChapter >= id];
    this.rewardList.updateData(marked(rewards, isClaimed));
    this.titleLabel.text = text(PASS) + text(name);
    this.descLabel.text = text(GOAL, victoryScore);
    this.doneImage.visible = isClaimed;
    this.getBtn.visible = this.descLabel.visible = !isClaimed;
    this.getBtn.label = text(isCleared ? CLAIM : NOT_PASSED);
    UIUtils.setGray(this.getBtn, !isCleared);
    // The click handler does not test whether the chapter is cleared, so this is what blocks a
    // claim for a locked one.
    this.getBtn.touchEnabled = isCleared;
  }
}
