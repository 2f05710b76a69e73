import { beforeAll, expect, test } from 'vitest';
import { TaskKind } from '../../../../content/tasks/kinds';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { WindowClass } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import * as features from '../../../features';
import { TaskType } from '../../../shop/tasks/rules';
import { LONG, SHORT, setStageHeight, tap } from '../../../ui/testStage';

const FLOOR = 20_001;
let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying({ level: 60 });
});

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
    for (const height of [LONG, SHORT, LONG]) {
      setStageHeight(playing.stage, height);
      await playing.pass(1);
      const { groupPanel: shown } = views.getView(panel) as features.MainPopupEmojiPanel;
      const [from, to] = [shown.localToGlobal(0, 0), shown.localToGlobal(shown.width, shown.height)];
      expect([from.x >= 0, from.y >= 0, to.x <= 720, to.y <= height], `${height}`).toEqual([true, true, true, true]);
    }
    views.closeAll();
    await playing.pass(1);
  },
);

test('the emojis leave as soon as the task about them is done, so that the next tap fetches its reward', async () => {
  const { ViewManager: views } = GameModules;
  const { gm, pass } = playing;
  views.open(features.MainPanel);
  const story = records(GameModules.Config.TaskConfig).filter(({ type }) => type === TaskType.Main);
  await gm(`story ${1 + story.findIndex(({ activeId }) => activeId === TaskKind.ShowFeelings)}`);
  await pass(1);
  views.open(features.MainPopupEmojiPanel);
  await pass(1);
  tap((views.getView(features.MainPopupEmojiPanel) as features.MainPopupEmojiPanel).listEmoji.children[0]);
  await pass(1);
  expect(views.isShow(features.MainPopupEmojiPanel)).toBe(false);
});
