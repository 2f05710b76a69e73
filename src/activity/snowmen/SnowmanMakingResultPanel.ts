/*
 * Shows how an attempt at a snowman went by comparing its stars now with those before. OnOpen
 * turns that difference into the title, the star row and the reward list, where newly earned
 * entries are animated and the others appear at once. A gain also brings a shake, a sound and, if
 * the total passed a stage, a temporary badge. Totals come from the shared activity data, which
 * must already include this attempt.
 */
import { chain, scale } from '../../core/effects/chain';
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { GameModules } from '../../core/modules/GameModules';
import { StringUtils } from '../../core/text/StringUtils';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Tween } from '../../engine';
import type { Stack } from '../../ui/rows';
import { ActivitySnowmanMakeData } from './ActivitySnowmanMakeData';

const STAR_TITLE = 30034227; // {0}星奖励
const STAGE_TITLE = 30034237; // 累计{0}星达成
const PARTS_RIGHT = 30034241; // 猜中{0}个部件
const NEXT = 30034242; // 累计{0}星可领奖
const [FULL, EMPTY] = ['star_full_png', 'star_empty_png'];
const [COMES, STAYS] = [500, 2000];

enum Earned {
  Now,
  Before,
  NotYet,
}

export interface SnowmanMakingStarItem extends SnowmanMakingStarItemSkin {}
export class SnowmanMakingStarItem extends ItemRenderer<{ icon: string; isPlayAni: boolean }> {
  protected override dataChanged(): void {
    const { icon, isPlayAni } = this.data;
    this.image.source = icon;
    // A new star starts at scale 0 to stay hidden during its delay; the others need the explicit 1
    // in case this renderer animated before.
    this.image.setScale(isPlayAni ? 0 : 1);
    if (!isPlayAni) return;
    chain(this.image, [
      [10 + 6 * this.itemIndex],
      [5, { ...scale(1.6), rotation: 180 }],
      [5, { ...scale(1), rotation: 360 }, Ease.cubicOut],
      [0, { rotation: 0 }],
    ]);
  }
}

export interface SnowmanMakingResultRewardItem extends SnowmanMakingResultRewardItemSkin {}
export class SnowmanMakingResultRewardItem extends ItemRenderer<{
  star: number;
  reward: Stack;
  partCnt: number;
  state: Earned;
}> {
  protected override dataChanged(): void {
    const { star, reward, partCnt, state } = this.data;
    this.itemIcon.data = { ...reward };
    this.titleLab.text = text(STAR_TITLE, StringUtils.numberToChinese(star));
    // Chinese uses a special word for "two of something".
    this.tipLab.text = text(PARTS_RIGHT, partCnt === 2 ? say('两') : StringUtils.numberToChinese(partCnt));
    this.doneImg.visible = state !== Earned.NotYet;
    this.openLab.visible = state === Earned.NotYet;
    // Stamp animation.
    if (state === Earned.Now)
      chain(this.doneImg, [
        [0, { ...scale(3), alpha: 0 }],
        [16 + 6 * star],
        [4, { ...scale(0.9), alpha: 1 }, Ease.cubicIn],
        [3, scale(1)],
      ]);
  }
}

export interface SnowmanMakingResultPanel extends SnowmanMakingResultPanelSkin {}
/** Result of an attempt. The rewards are already in the bag. */
export class SnowmanMakingResultPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.bodyItem, () => this.bodyItem.hop());
  }

  protected override OnOpen(snowman: number, parts: readonly number[], stars: number, before: number): void {
    // Hidden before the early return, because showStage turns it on only when a stage was passed.
    this.stageGr.visible = false;
    const data = ActivitySnowmanMakeData.getActivityData();
    const row = data?.getAppearanceConfigById(snowman);
    if (!data || !row) return;
    const isBetter = stars > before;
    // Full marks are tested first, so a repeated perfect attempt still gets the top title, though
    // without the effects of a gain.
    this.commonWin.Title =
      stars === row.condition.length ? say('大功告成') : isBetter ? say('越来越像了') : say('再试试看');
    this.bodyItem.init(data.getPartResMapByParts(parts));
    const right = row.requiredBody.filter((_, i) => data.checkSnowmanPartIdxFin(snowman, i)).length;
    this.foundLab.text = say('猜中部件 {0}/{1}', right, row.requiredBody.length);
    // With 1 star before and 3 now, index 0 is full and still, 1 and 2 are full and animated, and
    // later ones are empty.
    this.starList.updateData(
      row.condition.map((_, i) => ({ icon: i < stars ? FULL : EMPTY, isPlayAni: i >= before && i < stars })),
    );
    this.rewardList.updateData(
      row.condition.map((partCnt, i) => {
        const reached = i < before ? Earned.Before : Earned.Now;
        return { star: i + 1, reward: row.rewards[i], partCnt, state: i < stars ? reached : Earned.NotYet };
      }),
    );
    const next = data.getNexStarStageConfig();
    this.countGr.visible = !!next;
    if (next) {
      this.nextLab.text = text(NEXT, next.totalStars);
      this.countLab.text = `（${data.getTotalStar()}/${next.totalStars}）`;
    }
    if (!isBetter) return;
    this.showStage(data, stars - before);
    DisplayUtils.shakeIt(this, 6, 200, 2);
    GameModules.SoundManager?.PlayEffect('effect_mooncakeSuccessful_mp3');
  }

  protected override OnClose(): void {
    // Closing early would otherwise leave the badge's tween running on a closed panel.
    Tween.removeTweens(this.stageGr);
  }

  /** Shows a newly reached star reward. */
  private showStage(data: ActivitySnowmanMakeData, gained: number): void {
    const total = data.getTotalStar();
    // Picks the highest stage reached, which relies on ascending order. If a gain passes several
    // stages, only the last is shown.
    const stage = data.getStageRewardsConfig().findLast(({ totalStars }) => totalStars <= total);
    // Skips a stage that was reached before this gain. With a total of 12 and 3 gained, the old
    // total was 9: stage 10 is new, stage 9 is not.
    if (!stage || stage.totalStars <= total - gained) return;
    this.stageIcon.data = { ...stage.reward };
    this.stageTitleLab.text = text(STAGE_TITLE, stage.totalStars);
    this.stageLab.text = `(${total}/${stage.totalStars})`;
    this.stageGr.visible = true;
    this.stageGr.setScale(0);
    Tween.get(this.stageGr, { override: true })
      .to(scale(1), COMES, Ease.cubicInOut)
      .wait(STAYS)
      .to(scale(0), COMES, Ease.cubicInOut)
      .call(() => {
        this.stageGr.visible = false;
      });
  }
}
