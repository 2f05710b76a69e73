/*
 * Plays against a simulated server and cuts the connection at awkward moments, then checks what
 * the player sees and what the server has recorded. Two helpers do the cutting: one breaks an idle
 * line, the other lets a request through but not its answer. The first tests rely on a server that
 * repeats lost answers. The last group switches this repetition off and expects the client to
 * leave the game or carry on by itself. One session is shared by all the tests, so each has to end
 * what it starts.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { Replies } from '../sandbox/core/Replies';
import { bear } from '../sandbox/rebornSim/life';
import { openMainScreen } from '../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { Step } from './activity/eggs/rows';
import type { BattleSettlementView } from './battle/fight/windows/BattleSettlementView';
import { Item } from './core/ids';
import { GameModules } from './core/modules/GameModules';
import { DoubleTowerBattleLayer } from './modes/doubleTower/battle/layer/DoubleTowerBattleLayer';
import { FlappyManGameController } from './modes/flappyMan/FlappyManGameController';
import { levelRow } from './modes/goldenMiner/rules';
import { GoldenMinerMineItemType } from './modes/goldenMiner/tables';
import { HubGame, hubGames } from './modes/investGame/games';
import { MiniGame } from './modes/temple/messages';
import { PushId, RequestId } from './net/protocol/messages';
import type { Message } from './net/protocol/packet';
import { SocketClient } from './net/socket/SocketClient';
import { GetRewardView } from './ui/popups/rewards/GetRewardView';
import { isOpen, windowOf } from './ui/windows';

// The connection is lost during a game, or while the server ends it. A server that repeats its lost answers lets the player see the result.
// Without the repetition, for example after a restart of the server, he must at least get out.

let playing: Playing;
const views = () => GameModules.ViewManager;

beforeAll(async () => {
  // Started once for all the tests, so progress adds up from one to the next. That is why they
  // compare with values read beforehand and not with fixed numbers.
  playing = await startPlaying();
  await openMainScreen(playing, 60);
  await playing.gm(`give ${Item.Jade} 100000`);
  await playing.gm('give 137 1000');
});
beforeEach(async () => {
  // Windows left open by the previous test would otherwise distort the checks with isOpen.
  views().closeAllPopUp();
  await playing.pass(1);
});
afterEach(() => {
  vi.restoreAllMocks();
});

/** Loses the connection. The client connects again by itself. */
async function breakLine(): Promise<void> {
  // biome-ignore lint/complexity/useLiteralKeys: private
  SocketClient.ins()['giveUpLine']();
  // Leaves enough time for the new connection before the caller checks anything.
  await playing.pass(8);
}

/** Sends a request that reaches the server, while its answer does not reach the client. */
async function loseAnswer(act: () => void): Promise<void> {
  const { server, pass } = playing;
  const { delay } = server;
  // With this delay the answer is still on its way when the line is cut after 0.3, although the
  // request has arrived.
  server.delay = 1000;
  act();
  await pass(0.3);
  // biome-ignore lint/complexity/useLiteralKeys: private
  SocketClient.ins()['giveUpLine']();
  await pass(1);
  // The usual delay must be back before the client reconnects, or the answers on the new line
  // would be held up too. With the 1 before it, the 7 give the same 8 as in breakLine.
  server.delay = delay;
  await pass(7);
}

/**
 * Functions and not the models themselves, because this table is built when the module loads,
 * before beforeAll has started the game.
 */
const models = {
  [MiniGame.SynthTower]: () => GameModules.SynthTowerModel,
  [MiniGame.GoldenMiner]: () => GameModules.GoldenMinerModel,
  [MiniGame.FlappyMan]: () => FlappyManGameController.ins(),
  [MiniGame.SearchTreasure]: () => GameModules.SearchTreasureModel,
  [MiniGame.BlockMaster]: () => GameModules.BlockMasterModel,
};
/**
 * How each game is ended by the client. The keys must match those of models and screens, as the
 * tests look up all three with the same game.
 */
const ends = {
  [MiniGame.SynthTower]: () => GameModules.SynthTowerModel.settle(0, 0),
  [MiniGame.GoldenMiner]: () => GameModules.GoldenMinerModel.SettleGame(),
  [MiniGame.FlappyMan]: () => FlappyManGameController.ins().DealSettleGame(),
  [MiniGame.SearchTreasure]: () => GameModules.SearchTreasureModel.SettleGame(),
  [MiniGame.BlockMaster]: () => GameModules.BlockMasterModel.settle(0, 0),
};
const screens = {
  [MiniGame.SynthTower]: 'SynthTowerMainPanel',
  [MiniGame.GoldenMiner]: 'GoldenMinerGameView',
  [MiniGame.FlappyMan]: 'FlappyManMainView',
  [MiniGame.SearchTreasure]: 'SearchTreasureGameView',
  [MiniGame.BlockMaster]: 'BlockMasterGameView',
} as const;
const templeGames = Object.keys(models).map(Number) as MiniGame[];
/**
 * The rebirth game is left out because it does not begin with sendGameStart. Its tests use live()
 * instead.
 */
const startedHubGames = (Object.keys(hubGames).map(Number) as HubGame[]).filter((id) => id !== HubGame.RebornSim);

async function startTempleGame(game: MiniGame): Promise<void> {
  // The game starts in the callback, so the server's run exists before the client plays.
  GameModules.TempleModel.sendMiniGameStart(game, 1, 1, () => models[game]().StartGame());
  await playing.pass(2);
  expect([models[game]().isPlaying, isOpen(screens[game])]).toEqual([true, true]);
}

/**
 * Returns the game's view, typed only with the part that the tests need: run.end, which ends the
 * game with a score.
 */
async function startHubGame(game: HubGame): Promise<{ run: { end(score: number): void } }> {
  GameModules.InvestGameModel.sendGameStart(game, 1);
  await playing.pass(2);
  return views().getView(windowOf(hubGames[game].screen as string)!) as never;
}

async function live(): Promise<void> {
  // Puts a running life straight into the player's data on the server. The client knows nothing of
  // it yet.
  playing.server.step(playing.me.id, ({ tables, player, random }) => {
    player.rebornSim.life = bear(tables, { chapter: 1, bag: 0, attr: {}, entries: [], memory: [] }, random);
  });
  // The reconnection brings the new life to the client, which the next line confirms.
  await breakLine();
  expect(GameModules.RebornSimModel.RebornSimManager.getRoundData()).not.toBeNull();
}

/**
 * The games end in different windows, so one open window of the three is enough.
 */
const hasSettlement = (): boolean =>
  (['BlockMasterSettlementPanel', 'SynthTowerSettlementPanel', 'NormalGameSettlementView'] as const).some(isOpen);

test.each(templeGames)('temple game %s goes on after a lost connection', async (game) => {
  await startTempleGame(game);
  // The number of the run on the server. If the client still has the same one after the break, it
  // continues the old run and has not begun a new one.
  const { sequenceId } = playing.me.miniGames.runs[game]!;
  await breakLine();
  expect([models[game]().isPlaying, isOpen(screens[game]), models[game]().GetSequenceId()]).toEqual([
    true,
    true,
    sequenceId,
  ]);
  expect(GameModules.SoundManager.checkSceneIsMute(1), 'the home map is silent').toBe(true);
  // The game must also be able to end normally on the new connection. The sound of the home map
  // returns once the result is closed.
  ends[game]();
  await playing.pass(2);
  expect(hasSettlement()).toBe(true);
  views().closeAllPopUp();
  expect(GameModules.SoundManager.checkSceneIsMute(1)).toBe(false);
});

describe('a lost result is shown', () => {
  test.each(templeGames)('in temple game %s', async (game) => {
    await startTempleGame(game);
    await loseAnswer(ends[game]);
    // The server has closed the run, the client has stopped playing, and the result is visible
    // although its first answer was lost.
    expect([playing.me.miniGames.runs[game], models[game]().isPlaying, hasSettlement()]).toEqual([
      undefined,
      false,
      true,
    ]);
  });

  test.each(startedHubGames)('in hub game %s', async (game) => {
    const view = await startHubGame(game);
    await loseAnswer(() => view.run.end(0));
    // An open WarnWin would mean that the player is asked whether to send the result again, which
    // the repeated answer makes needless.
    expect([playing.me.hubGames.open, isOpen('WarnWin'), hasSettlement()]).toEqual([undefined, false, true]);
  });

  test('in the rebirth game', async () => {
    await live();
    await loseAnswer(() => GameModules.RebornSimModel.sendRoundEnd());
    expect(isOpen('RebornSimSettlementView')).toBe(true);
  });

  test('of an event, whose rewards arrive as a push', async () => {
    await playing.gm('event 3801 on 7');
    await playing.pass(1);
    const pets = playing.me.pets.pets.length;
    // Records the reward windows. The expected [1] stands for a single opening with one pet, so a
    // repeated push must not show the reward twice.
    const show = vi.spyOn(GetRewardView, 'Open');
    await loseAnswer(() => GameModules.ActivityModel.sendActivityOperate(3801, Step.Smash, 0, 0));
    expect(playing.me.pets.pets).toHaveLength(pets + 1);
    expect(show.mock.calls.map(([rewards]) => rewards?.pets?.length)).toEqual([1]);
  });

  // Both cases receive the act that ends the fight. In the first, loseAnswer itself is the
  // interruption; in the second, the result is already open when the line breaks.
  test.each([
    ['its answer is lost', loseAnswer],
    [
      'the connection is lost while it is shown',
      async (act: () => void) => {
        act();
        await playing.pass(2);
        expect(isOpen('BattleWin')).toBe(true);
        await breakLine();
      },
    ],
  ])('of a fight in the story, if %s', async (_when, interrupt) => {
    const { id } = playing.me.chapters;
    await interrupt(() => GameModules.RaidInfoModel.sendChapterBattle());
    const result = views().getView(windowOf('BattleSettlementView')!) as BattleSettlementView;
    // The chapter must rise by exactly one, so the victory is neither lost nor counted twice. The
    // double negation turns a missing view and an empty reward list alike into false.
    expect([playing.me.chapters.id, !!result?.rewardList.numElements]).toEqual([id + 1, true]);
  });
});

// Each start returns the report as a function instead of sending it. The test can thus begin to
// intercept messages after the game has started but before the report leaves.
test.each<[string, start: () => Promise<() => void>]>([
  [
    'the end of a hub game',
    async () => {
      const view = await startHubGame(startedHubGames[0]);
      return () => view.run.end(0);
    },
  ],
  [
    'a report of the block puzzle',
    async () => {
      await startTempleGame(MiniGame.BlockMaster);
      return () => GameModules.BlockMasterModel.requestPreventionCheat();
    },
  ],
])('a late answer to %s withdraws the question whether to send it again', async (_what, start) => {
  const report = await start();
  const client = SocketClient.ins();
  // Taken before the spy replaces it, so the replacement can call the real method without calling
  // itself. It needs the client passed as this.
  const { Unpack } = client;
  const late: Message[] = [];
  const isLate = ({ tag }: Message): boolean => tag === RequestId.hubGameEnd || tag === RequestId.templeGameReport;
  // Sorts out the answers to the two reports and keeps them in late, while other messages go
  // through. To the client the server seems to be silent on just this point.
  vi.spyOn(client, 'Unpack').mockImplementation((bytes) => {
    const messages = Unpack.call(client, bytes);
    late.push(...messages.filter(isLate));
    return messages.filter((message) => !isLate(message));
  });
  report();
  // Long enough without an answer for the client to ask the player whether to send the report
  // again.
  await playing.pass(17);
  expect(isOpen('WarnWin')).toBe(true);
  // biome-ignore lint/complexity/useLiteralKeys: private
  for (const message of late) client['listeners'].deliver(message);
  // The withheld answers have now gone straight to the listeners, past the spy. The question must
  // disappear without a tap by the player.
  await playing.pass(1);
  expect(isOpen('WarnWin')).toBe(false);
  // The block puzzle goes on after a report, so its run is ended here. In the case of the hub game
  // nothing is left to end.
  if (GameModules.BlockMasterModel.isPlaying) await loseAnswer(ends[MiniGame.BlockMaster]);
});

// Each row holds the way to start the battle, the report that gets lost and the count that a
// victory raises by one: the wins on the server, or the player's points in the client.
test.each<[string, start: () => void, message: 'doubleTowerEnd' | 'doubleTowerRankEnd', won: () => number]>([
  [
    'normal',
    () => GameModules.DoubleTowerModel.sendDoubleTowerBattle(1),
    'doubleTowerEnd',
    () => playing.me.doubleTower.wins,
  ],
  [
    'ranked',
    () => GameModules.DoubleTowerModel.sendDoubleTowerRankBattle(1, 1),
    'doubleTowerRankEnd',
    () => GameModules.DoubleTowerModel.myPoint,
  ],
])('a %s victory in the double tower counts although its report is lost', async (_kind, start, message, won) => {
  await playing.gm('heroes 14');
  await playing.gm('doubletower 12');
  // Read before the battle, since earlier tests may already have raised it.
  const before = won();
  start();
  await playing.pass(1);
  GameModules.DoubleTowerModel.StartDoubleTower();
  await playing.pass(15);
  // Set only after the battle has begun and lifted before the reconnection, so the start and the
  // later exchange with the server are undisturbed.
  playing.server.trouble = { [message]: 'silent' };
  // Without hit points the opponent has lost, which ends the battle at once.
  DoubleTowerBattleLayer.Instance!.battle.entities.GetChariotEntity(2).SetNowHp(0, 0);
  await playing.pass(2);
  playing.server.trouble = {};
  await breakLine();
  await playing.pass(1);
  const isSettled = isOpen('DoubleTowerSettlementView') || isOpen('DoubleTowerRankSettlementView');
  // Beside the victory, the server must have closed the match, and one of the two result windows
  // must be open.
  expect([won(), playing.me.doubleTower.match, isSettled]).toEqual([before + 1, null, true]);
});

describe('a server that does not repeat answers traps nobody', () => {
  beforeEach(() => {
    // With an empty list there is nothing to repeat after a reconnection. The afterEach above
    // restores the real method.
    vi.spyOn(Replies.prototype, 'resume').mockReturnValue([]);
  });

  test.each(templeGames)('in temple game %s', async (game) => {
    const tips = vi.spyOn(GameModules.UserTips, 'showTips');
    await startTempleGame(game);
    await loseAnswer(ends[game]);
    // The result itself is lost here, so the game closes without it. A sequence id of 0 shows that
    // the client has let go of the run, and a tip explains what happened.
    expect([models[game]().isPlaying, isOpen(screens[game]), models[game]().GetSequenceId()]).toEqual([
      false,
      false,
      0,
    ]);
    expect(tips).toHaveBeenCalledWith('连接曾中断，这一局的成绩已经计入');
  });

  test('in the block puzzle, where a report has arrived', async () => {
    await startTempleGame(MiniGame.BlockMaster);
    const model = GameModules.BlockMasterModel;
    const report = vi.spyOn(model, 'report');
    const { totalRefresh } = model.GetGameData();
    await loseAnswer(() => model.refreshChoose());
    // The refresh counts once, and the report is not made a second time although its answer never
    // came. The game can go on without a question to the player.
    expect([model.GetGameData().totalRefresh, report.mock.calls.length, isOpen('WarnWin')]).toEqual([
      totalRefresh + 1,
      1,
      false,
    ]);
    // Ends the run that is still open, so the next test can start its own.
    await loseAnswer(ends[MiniGame.BlockMaster]);
  });

  test('in the gold miner, where a report has arrived', async () => {
    await startTempleGame(MiniGame.GoldenMiner);
    const model = GameModules.GoldenMinerModel;
    const report = vi.spyOn(model, 'report');
    const data = model.GetGameData();
    const { mines } = levelRow(GameModules.Config, 1);
    // Fills the level's record as if the player had mined: packs are skipped, and nothing more is
    // added once the target is reached. From 0 with a target of 100 and finds worth 60 each, two
    // are taken, which gives 120.
    for (const [index, { id }] of mines.entries()) {
      const { worth, type } = GameModules.Config.GoldenMinerMineConfig![id]!;
      if (type === GoldenMinerMineItemType.pack || data.score >= model.getTargetScore(1)) continue;
      // The recorded worth and the score must rise together, or the record would not explain the
      // score.
      data.oprate.push({ time: 0, index, boom: false, param: -1, count: worth });
      data.score += worth;
    }
    playing.server.advance(20_000);
    await loseAnswer(() => model.levelOver());
    // The finished level leads to the shop even without the answer, after a single report.
    expect([data.state, report.mock.calls.length, isOpen('GoldenMinerShopView')]).toEqual([2, 1, true]);
    await loseAnswer(ends[MiniGame.GoldenMiner]);
  });

  test('in a temple game, if the records of the games arrive before the player', async () => {
    const tips = vi.spyOn(GameModules.UserTips, 'showTips');
    const client = SocketClient.ins();
    const { Unpack } = client;
    // Holds back the player's data by 500 milliseconds while the other messages pass at once,
    // which reverses the usual order. Messages with a msgUid are left alone.
    vi.spyOn(client, 'Unpack').mockImplementation((bytes) => {
      const messages = Unpack.call(client, bytes);
      const player = messages.filter(({ tag, msgUid }) => tag === PushId.playerInfo && !msgUid);
      // biome-ignore lint/complexity/useLiteralKeys: private
      for (const message of player) setTimeout(() => client['listeners'].deliver(message), 500);
      return messages.filter((message) => !player.includes(message));
    });
    await startTempleGame(MiniGame.SynthTower);
    await loseAnswer(ends[MiniGame.SynthTower]);
    // The client must recognise the ended run in this order too.
    expect(tips).toHaveBeenCalledWith('连接曾中断，这一局的成绩已经计入');
  });

  // Only a server that names the open run tells the client that it has ended.
  test.each(process.env.LEAN ? [] : startedHubGames)('in hub game %s', async (game) => {
    const view = await startHubGame(game);
    // Counts what is sent, to show below that the end of the game is not reported again after the
    // reconnection.
    const send = vi.spyOn(GameModules.InvestGameModel, 'Rpc');
    const tips = vi.spyOn(GameModules.UserTips, 'showTips');
    await loseAnswer(() => view.run.end(0));
    expect([isOpen('WarnWin'), isOpen(windowOf(hubGames[game].screen as string)!.name as never)]).toEqual([
      false,
      false,
    ]);
    expect(send.mock.calls.filter(([id]) => id === RequestId.hubGameEnd)).toHaveLength(1);
    // Compares the whole list of calls, so a second tip would fail the test too.
    expect(tips.mock.calls).toEqual([['连接曾中断，这一局的成绩已经计入']]);
  });

  test('in the rebirth game', async () => {
    await live();
    await loseAnswer(() => GameModules.RebornSimModel.sendRoundEnd());
    // No result is expected here, only that the client has dropped the round and the player is out
    // of it.
    expect(GameModules.RebornSimModel.RebornSimManager.getRoundData()).toBeNull();
  });

  test('in the flyer, where the player has ended the game in the middle of a level', async () => {
    const game = FlappyManGameController.ins();
    await startTempleGame(MiniGame.FlappyMan);
    await loseAnswer(() => game.SettleGame());
    // Resumes from the locally saved game, although the server has already ended its run. This
    // must lead to the result and not to a game that nobody can finish.
    game.StartGame(game.ReadLocalGameData()!);
    await playing.pass(3);
    expect([playing.me.miniGames.runs[MiniGame.FlappyMan], game.isPlaying, hasSettlement()]).toEqual([
      undefined,
      false,
      true,
    ]);
  });
});
