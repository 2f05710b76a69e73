/*
 * Plays a real session with a level-60 player and checks the emoji popup from two sides: whether
 * it stays within the stage, and when it closes by itself. A table gives each place its window,
 * its popup and the way in, and one parameterised test runs through it. The second test moves the
 * main task with console commands, sends an emoji and asks whether the popup is still open. Both
 * use the one session started before them, so whatever a test leaves open or changes is still
 * there for the next.
 */
import { beforeAll, expect, test } from 'vitest';
import { TaskKind } from '../../../../content/tasks/kinds';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { WindowClass } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import * as features from '../../../features';
import { RequestId } from '../../../net/protocol/messages';
import { SocketClient } from '../../../net/socket/SocketClient';
import { TaskType } from '../../../shop/tasks/rules';
import { TaskStatus } from '../../../ui/tasks/rules';
import { LONG, SHORT, setStageHeight, tap } from '../../../ui/testStage';

const FLOOR = 20_001;
let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying({ level: 60 });
});

/**
 * The classes are typed as unknown here and cast back to WindowClass in the test. The first window
 * must own an emojiBtn, since the test taps it to open the panel in second position.
 */
const places: Record<string, [window: unknown, panel: unknown, enter: () => void]> = {
  'home map': [
    features.MainPanel,
    features.MainPopupEmojiPanel,
    () => GameModules.ViewManager.open(features.MainPanel),
  ],
  temple: [
    features.TempleMainPanel,
    features.MainPopupEmojiPanel,
    () => GameModules.ViewManager.open(features.TempleMainPanel),
  ],
  dungeon: [
    features.DungeonMainPanel,
    features.MainPopupEmojiPanel,
    () => GameModules.CommonRaidModel.sendEnterDungeonMap(FLOOR),
  ],
  lake: [features.FishMainPanel, features.FishMainPopupEmojiPanel, () => GameModules.FishingModel.sendEnterFishMap(1)],
};

test.each(Object.entries(places))(
  'emojis of the %s are on the screen, also after it has changed',
  async (_name, place) => {
    const [window, panel, enter] = place as [WindowClass, WindowClass, () => void];
    const { ViewManager: views } = GameModules;
    setStageHeight(playing.stage, LONG);
    enter();
    await playing.pass(5);
    // The first visit opens a help page.
    views.close(features.SysHelpContent);
    await playing.pass(1);
    tap((views.getView(window) as unknown as { emojiBtn: DisplayObject }).emojiBtn);
    // The popup opens on the long stage, so the rounds check the first layout, then shrinking,
    // then growing again with the popup still open.
    for (const height of [LONG, SHORT, LONG]) {
      setStageHeight(playing.stage, height);
      await playing.pass(1);
      const { groupPanel: shown } = views.getView(panel) as features.MainPopupEmojiPanel;
      // Both corners are converted to stage coordinates, so scaling and the offsets of the parents
      // count too. The right edge may reach 720 and the bottom edge the current height.
      const [from, to] = [shown.localToGlobal(0, 0), shown.localToGlobal(shown.width, shown.height)];
      expect([from.x >= 0, from.y >= 0, to.x <= 720, to.y <= height], `${height}`).toEqual([true, true, true, true]);
    }
    views.closeAll();
    await playing.pass(1);
  },
);

test('the emojis leave when one has completed the task on the screen, so that the next tap fetches its reward', async () => {
  const { ViewManager: views, TaskModel: tasks } = GameModules;
  const { gm, pass } = playing;
  // Asks the server directly instead of tapping the chest, so no touch can disturb the open popup.
  // The answer is ignored.
  const openBox = () =>
    SocketClient.ins().Rpc(RequestId.openBox, { index: 0, speedUp: false, count: 1, pos: { x: 0, y: 0 } }, () => {});
  const sendOne = async (kind: TaskKind, status: TaskStatus): Promise<() => boolean> => {
    views.open(features.MainPanel);
    const story = records(GameModules.Config.TaskConfig).filter(({ type }) => type === TaskType.Main);
    // The command counts story tasks from 1 while findIndex counts from 0, so a task at index 4
    // needs "story 5". The status check below then confirms that the intended situation was
    // reached.
    await gm(`story ${1 + story.findIndex(({ activeId }) => activeId === kind)}`);
    await pass(1);
    expect(tasks.getCurShowTask()?.status, TaskKind[kind]).toBe(status);
    views.open(features.MainPopupEmojiPanel);
    await pass(1);
    tap((views.getView(features.MainPopupEmojiPanel) as features.MainPopupEmojiPanel).listEmoji.children[0]);
    await pass(3);
    // Returns a question instead of an answer, because the box case must ask again after something
    // else has happened.
    return () => views.isShow(features.MainPopupEmojiPanel);
  };
  // Today's first emoji also completes a daily task.
  expect((await sendOne(TaskKind.Power, TaskStatus.Done))(), 'completed long before').toBe(true);
  // The emoji is sent while the box task is still running, and only the box completes it. The
  // popup must therefore stay, although the task is done by then.
  const isShown = await sendOne(TaskKind.OpenBoxes, TaskStatus.Running);
  openBox();
  await pass(1);
  expect([isShown(), tasks.getCurShowTask()?.status], 'completed by a box').toEqual([true, TaskStatus.Done]);
  expect((await sendOne(TaskKind.ShowFeelings, TaskStatus.Running))()).toBe(false);
});
