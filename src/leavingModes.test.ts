import { beforeAll, describe, expect, test } from 'vitest';
import { readBuiltFiles } from '../sandbox/builtFiles';
import { openMainScreen } from '../sandbox/mainScreen';
import { type Playing, startPlaying } from '../sandbox/playing';
import { FightType } from './battle/fight/fightKinds';
import { GameMap } from './battle/map/GameMap';
import { GameModules } from './core/modules/GameModules';
import { LayerManager } from './core/view/LayerManager';
import { MainPanel } from './features';
import { SocketClient } from './net/socket/SocketClient';
import { isOpen } from './ui/windows';

// A player enters a mode and leaves it without its back button. Afterwards the home map is as before, with its music and sounds.

/** Jump id and window of some modes of different kinds. */
const modes = [
  [508, 'FishMainPanel'],
  [204, 'MineMainPanel'],
  [407, 'DungeonMainPanel'],
  [409, 'TempleMainPanel'],
  [412, 'IslandMapPanel'],
] as const;

let playing: Playing;
let before: ReturnType<typeof home>;
const views = () => GameModules.ViewManager;
const jump = (id: number) => GameModules.JumpSystem.jumpToView(id);

const ways: Record<string, () => Promise<void>> = {
  async 'all pop-ups are cleared'() {},
  async 'another mode opens above it'() {
    jump(508);
    await playing.pass(2);
  },
  async 'a fight begins'() {
    GameModules.RaidInfoModel.sendStartFight(FightType.Tower, '');
    await playing.pass(2);
    GameMap.onExitBattle();
  },
  async 'the connection is lost'() {
    // biome-ignore lint/complexity/useLiteralKeys: private
    SocketClient.ins()['giveUpLine']();
    await playing.pass(6);
  },
};

/** What the player sees and hears at home, and whether his finger reaches the main screen. */
function home() {
  const { RaidMgr: scenes, SoundManager: sounds, ViewManagerImpl } = GameModules;
  const { width, height } = playing.stage;
  const main = views().getView(MainPanel)!;
  return {
    windows: views().currOpenNum(),
    map: GameMap.fubenID,
    isMapShown: main.contains(GameMap.GetMap()!),
    hasScene: !!(scenes.mBattleRaid ?? scenes.mFishRaid ?? scenes.mCrossRivalRaid),
    music: sounds.getCurrBg(),
    isMuted: sounds.checkSceneIsMute(1),
    covers: LayerManager.UI_Loading.children.length,
    isWaiting: !!ViewManagerImpl.GetLoading().stage,
    isTouched: main.contains(playing.stage.hitTest(width / 2, height - 210)!),
  };
}

beforeAll(async () => {
  await readBuiltFiles();
  playing = await startPlaying();
  await openMainScreen(playing, 60);
  await playing.pass(3);
  views().closeAllPopUp();
  await playing.pass(1);
  GameModules.SoundManager.playMapBgm();
  before = home();
  expect(before).toMatchObject({ windows: 1, isMapShown: true, hasScene: false, isMuted: false, isTouched: true });
});

describe.each(modes)('mode %s, %s', (id, window) => {
  test.each(Object.keys(ways))('can be left when %s', async (way) => {
    jump(id);
    await playing.pass(2.5);
    expect(isOpen(window)).toBe(true);
    await ways[way]();
    // Clear the screen again, because some news wait for the end of a mode.
    for (let times = 0; times < 3; times++) {
      views().closeAllPopUp();
      await playing.pass(1);
    }
    expect(home()).toEqual(before);
  });
});
