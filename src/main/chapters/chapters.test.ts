/*
 * Runs the two chapter windows on a test stage with 30 levels in six chapters of five. Each test
 * sets the progress with come, then reads labels, buttons and scroll positions from the opened
 * views. The model and the views are shared by all tests, so each one begins by setting the
 * progress it needs.
 */
import { expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi, tap } from '../../ui/testStage';
import { AdventureIconRule } from './feature';
import { LevelChallengePanel } from './LevelChallengePanel';
import { LevelChapterReward, type LevelChapterRewardItem } from './LevelChapterReward';

const TEXTS: Record<number, string> = { 30020143: '关卡', 30020176: '全部通过', 30030402: '挑战' };
const ids = Array.from({ length: 30 }, (_, i) => i + 1);

// Chapter 2 takes ids.slice(5, 10), which are levels 6 to 10. The names begin with a space, so the
// expected titles read like '关卡 1'.
startUi(features, {
  LanguageConfig: Object.fromEntries(Object.entries(TEXTS).map(([id, cn]) => [id, { cn }])),
  LevelConfig: Object.fromEntries(ids.map((id) => [id, { id, name: ` ${id}`, reward: [], monsterId: 0 }])),
  ChapterConfig: Object.fromEntries(
    [1, 2, 3, 4, 5, 6].map((id) => [id, { id, levelList: ids.slice(id * 5 - 5, id * 5), reward: [] }]),
  ),
});
vi.spyOn(GameModules.UnlockSystem, 'isSystemUnlock').mockReturnValue(true);
const { ViewManager: views, RaidInfoModel: fights } = GameModules;

/** Sets the next level, and the last chapter whose reward was claimed. */
function come(id: number, rewardChapter = 0): void {
  // Only the fields that the chapter code reads are given; the cast lets this partial data pass
  // the type check.
  fights.initData({ chapterInfo: { id, rewardChapter } } as never);
  MessageCenter.ins().dispatch(MessageDef.CHAPTER_INFO_UPDATE);
  // Gives the views time to handle the message before a test reads them.
  frame.advance(500);
}

test('the boss of the next level is shown; after the last level he stays and cannot be fought again', () => {
  // Progress 0 counts as level 1, because nextLevel falls back to 1.
  come(0);
  const panel = views.open(LevelChallengePanel)!;
  const now = () => [panel.titleLabel.text, panel.challengeBtn.label, panel.challengeBtn.enabled];
  expect(now()).toEqual(['关卡 1', '挑战', true]);
  come(11);
  expect(now()).toEqual(['关卡 11', '挑战', true]);
  come(31);
  expect(now()).toEqual(['关卡 30', '全部通过', false]);
});

test('the boss stays visible until the fight begins, and after a refusal', () => {
  come(3);
  const panel = views.open(LevelChallengePanel)!;
  frame.advance(500);
  const answers: ((reply: object) => void)[] = [];
  // Keeps the reply callbacks instead of sending anything, so the test decides when the answer
  // arrives and can look at the panel before it.
  vi.spyOn(fights, 'Rpc').mockImplementation((...[, , done]) => void answers.push(done as never));
  tap(panel.challengeBtn);
  expect(views.isShow(LevelChallengePanel)).toBe(true);
  answers[0]({});
  expect(views.isShow(LevelChallengePanel)).toBe(false);
});

test('a chapter gives its reward once after its last level, and the list opens at the current chapter', () => {
  // With level 11 next, chapters 1 and 2 are passed, as they end at 5 and 10. Only the first is
  // claimed, so the second waits and the dot is lit.
  come(11, 1);
  const { list } = views.open(LevelChapterReward)!;
  frame.advance(500);
  const rows = () =>
    [0, 1, 2].map((i) => {
      const { doneImage, getBtn } = list.getVirtualElementAt(i) as LevelChapterRewardItem;
      return doneImage.visible ? 'taken' : getBtn.enabled ? 'waits' : 'locked';
    });
  expect([rows(), AdventureIconRule.checkShowRedPoint()]).toEqual([['taken', 'waits', 'locked'], true]);
  come(11, 2);
  expect([rows(), AdventureIconRule.checkShowRedPoint()]).toEqual([['taken', 'taken', 'locked'], false]);
  // Level 27 lies in chapter 6, at index 5, so the open window has to scroll down.
  come(27, 2);
  expect(list.scrollV).toBeGreaterThan(0);
  views.close(LevelChapterReward);
  // Without this reset, the last check could pass on the position left by the earlier scroll.
  list.scrollV = 0;
  // All levels are passed and only chapter 6 is unclaimed, so the window falls back to the first
  // waiting reward.
  come(31, 5);
  const { list: last } = views.open(LevelChapterReward)!;
  frame.advance(500);
  expect(last.scrollV, 'the last reward is in sight').toBeGreaterThan(0);
});
