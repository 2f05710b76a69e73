/*
 * Compares a snapshot of the home screen, taken once at the start, with the state after each mode
 * has been left. The modes with a jump id are tried with every entry of `ways`, the others only
 * with a lost connection. All tests share one running game, so something left behind by one mode
 * can also make later tests fail. `leave` carries out the chosen way, ends fights and race rooms,
 * and then clears the windows.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { peopleOf } from '../sandbox/bots/people';
import { readBuiltFiles } from '../sandbox/testing/builtFiles';
import { openMainScreen } from '../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { TestPlayer } from '../sandbox/testing/TestPlayer';
import { FightType } from './battle/fight/fightKinds';
import { GameMap } from './battle/map/GameMap';
import { Share } from './core/ids';
import { GameModules } from './core/modules/GameModules';
import { LayerManager } from './core/view/LayerManager';
import { MainPanel } from './features';
import { homeland } from './modes/homeland/feature';
import { HorseRaceCreateRoomType } from './modes/horseRace/consts';
import { invitation } from './modes/horseRace/lobby/invitation';
import { HubGame } from './modes/investGame/games';
import { SynthTowerEntrance } from './modes/synthTower';
import { SocketClient } from './net/socket/SocketClient';
import { isOpen, openWindow } from './ui/windows';

// A player enters a mode and leaves it without its back button. Afterwards the home map is as before, with its music and sounds.

/** Jump id and window of some modes of different kinds. */
const modes = [
  [508, 'FishMainPanel'],
  [204, 'MineMainPanel'],
  [407, 'DungeonMainPanel'],
  [409, 'TempleMainPanel'],
  [412, 'IslandMapPanel'],
] as const;

/** Other modes, with their window. Some are entered from a chat card. */
const others: Record<string, [enter: () => unknown, window: string]> = {
  'a horse race': [
    async () => {
      GameModules.HorseRaceModel.sendHorseRaceCreateRoom(HorseRaceCreateRoomType.MATCH, 1, 0);
      await playing.pass(6, 2);
    },
    'HorseRaceSelectHorseView',
  ],
  "a friend's horse race": [
    async () => {
      // A second player on the same server creates the room, so the invitation refers to a room
      // that really exists and belongs to somebody else.
      const ann = await TestPlayer.enter(playing.server, 'ann');
      const { room } = ann.ask('horseRaceCreate', { type: 0, multi: 0, mode: 0 }).roomInfo;
      invitation.open({ room }, {} as never);
    },
    'HorseRaceFriendMatchView',
  ],
  'the homeland': [() => openWindow('HomelandMapPanel'), 'HomelandMapPanel'],
  "a friend's homeland": [
    () =>
      homeland.shares![Share.Homeland]!.open({}, {
        dbid: peopleOf(playing.server, playing.server.newestWorld)[0].id,
      } as never),
    'HomelandMapPanel',
  ],
  'a rebirth': [() => GameModules.RebornSimModel.startNewGame(1), 'RebornSimTalentPanel'],
  'the relation network': [
    () => GameModules.InvestGameModel.sendGameStart(HubGame.RelativeNetwork, 1),
    'RelativeNetworkMainView',
  ],
  'a mini game of the temple square': [() => views().open(SynthTowerEntrance)!.onOkBtn(), 'SynthTowerMainPanel'],
  'guild hunting': [() => GameModules.RaidInfoModel.sendStartFight(FightType.GuildBoss), 'BattleWin'],
  'the demon tower': [() => GameModules.RaidInfoModel.sendStartFight(FightType.DemonBoss), 'BattleWin'],
};

/**
 * Set in `beforeAll`. The tables may mention it earlier, because they use it only inside functions
 * that run during the tests.
 */
let playing: Playing;
let before: ReturnType<typeof home>;
/**
 * Looked up at each call, since the game has not started when this module is loaded.
 */
const views = () => GameModules.ViewManager;
const jump = (id: number) => GameModules.JumpSystem.jumpToView(id);

const ways: Record<string, () => Promise<void>> = {
  // Nothing to do here, because `leave` closes the pop-ups after every way.
  async 'all pop-ups are cleared'() {},
  async 'the connection is lost'() {
    // biome-ignore lint/complexity/useLiteralKeys: private
    SocketClient.ins()['giveUpLine']();
    await playing.pass(6);
  },
  // For mode 508 itself, this jumps to the mode that is already open.
  async 'another mode opens above it'() {
    jump(508);
    await playing.pass(2);
  },
  // The fight is still running when this returns; `end` leaves it through `GameMap.onExitBattle`.
  async 'a fight begins'() {
    GameModules.RaidInfoModel.sendStartFight(FightType.Tower, '');
    await playing.pass(2);
  },
};

/** Ends what goes on without its windows. */
function end(): void {
  // Each call is made only if there is a fight or a room to leave, as several ways and modes
  // produce neither.
  if (GameModules.RaidMgr.mBattleRaid) GameMap.onExitBattle();
  if (GameModules.HorseRaceModel.roomInfo) GameModules.HorseRaceModel.sendHorseRaceLeaveRoom();
}

/** What the player sees and hears at home, and whether his finger reaches the main screen. */
function home() {
  // The snapshot consists of values read at this moment instead of the views themselves, so
  // `before` can be compared long after the screen has changed.
  const { RaidMgr: scenes, SoundManager: sounds, ViewManagerImpl } = GameModules;
  // The touch is tested in the middle of the width, 210 above the lower edge. If a leftover view
  // catches it there, the hit lies outside the main screen and `isTouched` becomes false.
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
  // Runs before the snapshot, and the pop-ups are closed afterwards, so that windows opened by
  // this command do not count as part of the home screen.
  await playing.gm('guild Ash');
  await playing.pass(3);
  views().closeAllPopUp();
  await playing.pass(1);
  // Starts the map music explicitly, so that `before.music` holds the track that has to return
  // after each mode.
  GameModules.SoundManager.playMapBgm();
  before = home();
  // Checks the reference itself. If it were taken with a scene open or the sound muted, the later
  // comparisons would demand that wrong state.
  expect(before).toMatchObject({ windows: 1, isMapShown: true, hasScene: false, isMuted: false, isTouched: true });
});

/** Leaves a mode and clears the screen three times, because some news wait for the end of a mode. */
async function leave(way: () => Promise<void>): Promise<void> {
  // The way comes first because it has to act on the open mode. Fights and rooms end before the
  // windows are closed, so that what their end brings up is cleared too.
  await way();
  end();
  // A window that appears while time passes in one round is closed by the next. One that appears
  // after the last closing stays and makes the comparison fail.
  for (let times = 0; times < 3; times++) {
    views().closeAllPopUp();
    await playing.pass(1);
  }
}

// Five modes and four ways give 20 tests.
describe.each(modes)('mode %s, %s', (id, window) => {
  test.each(Object.keys(ways))('can be left when %s', async (way) => {
    jump(id);
    await playing.pass(2.5);
    // Without this check, a mode that never opened would count as left successfully.
    expect(isOpen(window)).toBe(true);
    await leave(ways[way]);
    expect(home()).toEqual(before);
  });
});

test.each(Object.keys(others))('%s can be left when the connection is lost', async (name) => {
  const [enter, window] = others[name];
  // Some entries are asynchronous and others return at once; `await` handles both.
  await enter();
  await playing.pass(2.5);
  expect(isOpen(window)).toBe(true);
  await leave(ways['the connection is lost']);
  expect(home()).toEqual(before);
});

test('a mini game of the temple square ends there, also after a lost connection', async () => {
  jump(409);
  await playing.pass(2.5);
  // Here the mini game starts above the open temple panel, whereas the entry in `others` starts it
  // from home.
  views().open(SynthTowerEntrance)!.onOkBtn();
  await playing.pass(1);
  await ways['the connection is lost']();
  // The lost connection alone closes neither panel, and the player's map id still agrees with the
  // map shown by the client.
  expect([isOpen('SynthTowerMainPanel'), isOpen('TempleMainPanel'), playing.me.map.mapId]).toEqual([
    true,
    true,
    GameMap.fubenID,
  ]);
  // The way is empty because the connection was already lost above; only the ending and clearing
  // remain.
  await leave(async () => {});
  expect(home()).toEqual(before);
});
