/*
 * Plays the hub's games from start to settlement against a local server, and checks the windows on
 * screen as well as the player's data on both sides. One session, started in beforeAll, serves all
 * tests, so items, progress, spies and changed config rows carry over and the order matters: the
 * second SoldierDefense test relies on the goal of 300 that the first one sets. Tests open windows
 * or call the model, let time pass with playing.pass, and then look up views by name through the
 * registry. Server faults are switched on through playing.server.trouble and have to be cleared
 * again.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { Replies } from '../../../sandbox/core/Replies';
import { ownTest, type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { PopPanelMgr } from '../../core/view/PopPanelMgr';
import { type ArrayCollection, Group } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { SocketClient } from '../../net/socket/SocketClient';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow } from '../../ui/windows';
import { FirstMove } from '../base/miniGames/FirstMove';
import type { HubGameView } from '../base/miniGames/HubGameView';
import type { HubRun } from '../base/miniGames/HubRun';
import type { ExorciseMainView } from '../exorcise/ExorciseMainView';
import type { ExorciseMonster } from '../exorcise/pieces';
import { cellAt, cells, hasLine, swap } from '../soldierDefense/board';
import type { SoldierDefenseGameView } from '../soldierDefense/SoldierDefenseGameView';
import { HubGame, hubGames } from './games';
import type { InvestGameEntranceView } from './InvestGameEntranceView';
import type { NormalGameSettlementView } from './NormalGameSettlementView';
import type { MainInvestGamePanel } from './panels';

const ZEST = 137;
/**
 * Resource names of the front animation in the settlement, which tell a win from a defeat.
 */
const [WON, LOST] = ['sp_ui_tiaozhanwancheng', 'sp_ui_weitongguan'];
let playing: Playing;
const model = () => GameModules.InvestGameModel;
const view = <T>(name: string): T => GameModules.ViewManager.getView(registry.find(name) as never) as T;
const isShown = (name: string): boolean => GameModules.ViewManager.isShow(registry.find(name) as never);

beforeAll(async () => {
  playing = await startPlaying();
  // The tests change rows for client and server.
  Object.assign(playing.server.tables, GameModules.Config);
});

test("the offered games depend on the operator's settings, watched adverts and available windows", () => {
  class Built {}
  // getGameList drops a game whose window is not registered, so an empty class stands in where
  // none exists.
  for (const { screen } of Object.values(hubGames)) if (!registry.has(screen)) registry.add({ [screen]: Built });
  const list = (subGameOrder: number[], exGameAds = 0, subGame = 1): number[] => {
    Object.assign(AppInfo.params, { subGameOrder, subGame });
    UserInfo.exGameAds = exGameAds;
    return model()
      .getGameList()
      .map(({ type }) => type);
  };
  // Games outside the order share place 999 and keep their id order, because the sort is stable.
  // So game 3 takes the last of the three places.
  expect(list([1, 2])).toEqual([1, 2, 3]);
  // Game 5 gets 999 - 99999 = -99000, which puts it before place 0.
  expect(list([1, 2], 5)).toEqual([5, 1, 2]);
  // There is no game 9, so nothing is promoted, and game 1 is the first of those outside the
  // order.
  expect(list([4, 6], 9)).toEqual([4, 6, 1]);
  expect(list([1, 2], 0, 0)).toEqual([]);
  // As the last call, it also leaves subGame at 1 and no game promoted for the tests that follow.
  expect(list([2, 3])).toEqual([2, 3, 1]);
});

test('the list of games opens next to the tapped icon and follows it', async () => {
  const icon = Object.assign(playing.stage.addChild(new Group()), { x: 640, y: 300 });
  openWindow('MainInvestGamePanel', icon);
  await playing.pass(0.5);
  const { btnGr } = view<MainInvestGamePanel>('MainInvestGamePanel');
  // The lower right corner of the button group in its parent's coordinates. It is expected at the
  // icon's x and 100 below the icon's y, so 300 gives 400 and 500 gives 600.
  const corner = () => [btnGr.x + btnGr.width, btnGr.y + btnGr.height];
  expect(corner()).toEqual([640, 400]);
  icon.y = 500;
  await playing.pass(0.5);
  expect(corner()).toEqual([640, 600]);
  tap(view<MainInvestGamePanel>('MainInvestGamePanel').list.children[0]);
  await playing.pass(0.5);
  const shown = (['MainInvestGamePanel', 'InvestGameEntranceView'] as const).map((name) => isOpen(name));
  expect(shown, 'the list leaves for the chosen game').toEqual([false, true]);
  GameModules.ViewManager.closeAllPopUp();
});

/** Makes the first swap that completes a line. */
function play(game: SoldierDefenseGameView): void {
  // biome-ignore lint/complexity/useLiteralKeys: private
  const [grid, canTouch] = [game['grid'], game['canTouch']];
  // While the board does not accept touches, the loop gets no cells and the call does nothing.
  // Only the neighbours below and to the right are tried, because swapping a pair works the same
  // from either side.
  for (const from of canTouch ? cells : [])
    for (const to of [
      { row: from.row + 1, col: from.col },
      { row: from.row, col: from.col + 1 },
    ]) {
      // Rows and columns run from 0 to 4.
      if (to.row > 4 || to.col > 4) continue;
      // swap changes the grid it is given, so each attempt needs its own copy of the rows.
      const copy = grid.map((row) => [...row]);
      swap(copy, from, to);
      if (hasLine(copy)) {
        // biome-ignore lint/complexity/useLiteralKeys: private
        game['swap'](from, to);
        return;
      }
    }
}

test('a game can be selected, paid for, won and settled, and a lost result is sent again', async () => {
  // Client and server share this row object since beforeAll, so both judge the run by the same
  // goal.
  GameModules.Config.SoldierDefenseChapterConfig![1]!.victoryScore = 300;
  openWindow('InvestGameEntranceView', HubGame.SoldierDefense);
  const entrance = view<InvestGameEntranceView>('InvestGameEntranceView');
  const before = playing.me.items[ZEST];
  // Records the hint's arguments, which the test later turns back into board cells.
  const teach = vi.spyOn(FirstMove, 'show');
  entrance.rightBtn.dispatchEventWith('touchTap');
  expect(entrance.startBtn.touchEnabled, 'the second chapter is locked').toBe(false);
  entrance.leftBtn.dispatchEventWith('touchTap');
  entrance.startBtn.dispatchEventWith('touchTap');
  // A second tap before the server has answered must not pay twice: the item count below may drop
  // by one only.
  entrance.startBtn.dispatchEventWith('touchTap');
  await playing.pass(1);
  expect([isShown('SoldierDefenseGameView'), playing.me.items[ZEST]]).toEqual([true, before - 1]);

  playing.server.trouble = { hubGameEnd: 'refused' };
  const ask = vi.spyOn(registry.find('UserWarn')!.ins(), 'showWarnLabel');
  const game = view<SoldierDefenseGameView>('SoldierDefenseGameView');
  const [, , ...ends] = teach.mock.lastCall!;
  // The hint gets its points in stage coordinates, so they are converted to the field before the
  // cells are looked up.
  const [from, to] = [ends[0], ends[1]].map(({ x, y }) => cellAt(game.field.globalToLocal(x, y))!);
  // biome-ignore lint/complexity/useLiteralKeys: private
  const grid = game['grid'];
  swap(grid, from, to);
  expect(hasLine(grid), 'the first hint shows a move that completes a line').toBe(true);
  // Makes at most one move a second until the refused result brings up the question, and gives up
  // after 60 seconds.
  for (let second = 0; second < 60 && !ask.mock.calls.length; second++) {
    play(game);
    await playing.pass(1);
  }
  playing.server.trouble = {};
  // Calls the question's callback directly, as if the player had confirmed. With the fault
  // cleared, the same result is sent again and now counts.
  (ask.mock.lastCall![1] as { func(): void }).func();
  await playing.pass(1);
  const settlement = view<NormalGameSettlementView>('NormalGameSettlementView');
  expect(Number(settlement.scoreLab.text)).toBeGreaterThanOrEqual(300);
  expect(model().getGameData(HubGame.SoldierDefense)).toMatchObject({ clearChapter: 1, dailyReward: [1] });
  // Another run is only offered after a defeat, so its group is hidden here.
  expect([settlement.spFront.res, settlement.spBack.visible, settlement.againGr.visible]).toEqual([WON, true, false]);
  // Closing the settlement runs its closed callback, which closes the game's window as well.
  settlement.CloseSelf();
  await playing.pass(1);
  expect(isShown('SoldierDefenseGameView')).toBe(false);
  // The new progress reached the entrance through recompute: with chapter 1 cleared, chapters 1
  // and 2 are playable and the newer one is selected.
  expect(entrance.chapterLab.text).toBe('第2关');

  const daily = () => (entrance.dailyList.dataProvider as ArrayCollection).source[0];
  entrance.leftBtn.dispatchEventWith('touchTap');
  expect(daily()).toMatchObject({ state: 'get' });
  dispatch(MessageDef.PLAYER_DAY_UPDATE);
  await playing.pass(0.1);
  // Plays the server's data for a new day: chapter 1 is still cleared, but no longer in
  // dailyReward. HUB_DATA only redraws, so the entrance stays at chapter 1.
  model().onInvestGameInfo({ info: [{ id: HubGame.SoldierDefense, clearChapter: 1, dailyReward: [] }] });
  await playing.pass(0.1);
  expect(daily(), 'after midnight').toMatchObject({ state: 'normal' });
});

test('a player who loses his last life after reaching the goal has won', async () => {
  model().start(HubGame.SoldierDefense, 1);
  await playing.pass(1);
  const game = view<SoldierDefenseGameView>('SoldierDefenseGameView') as unknown as {
    score: number;
    lane: { hp: number };
  };
  // The goal and the loss of the last life fall into the same step. The win has to take
  // precedence, so SynthTowerDyingView must not appear.
  game.score = 300;
  game.lane.hp = 0;
  await playing.pass(1);
  expect([isShown('SynthTowerDyingView'), isShown('NormalGameSettlementView')]).toEqual([false, true]);
  view<NormalGameSettlementView>('NormalGameSettlementView').CloseSelf();
  await playing.pass(1);
});

// Each row holds the game, a score below its goal, and the expected text. Games with a goal get
// the missing points from the model, while the others supply their own sentence when the run ends.
test.each([
  [HubGame.SoldierDefense, 0, /^还差\d+分通关$/],
  [HubGame.RelativeNetwork, 0, /^还有\d+人没有找到位置$/],
  [HubGame.RotateKnife, 0, /^还剩\d+个对手$/],
  [HubGame.Survive, 5, /^还差\d+分通关$/],
  [HubGame.HeroRoad, 0, /^守关的首领还没有被打败$/],
  [HubGame.Exorcise, 0, /^还剩\d+个首领没有打败$/],
])(
  'a lost run of game %i is not praised: it says what was missing, and offers another one',
  async (game, score, missing) => {
    const screen = hubGames[game].screen as never;
    // One for the first run and one for the run started from the settlement.
    await playing.gm(`give ${ZEST} 2`);
    model().start(game, 1);
    await playing.pass(1);
    const { run } = view<HubGameView>(screen) as unknown as { run: HubRun };
    run.end(score);
    await playing.pass(1);
    const result = view<NormalGameSettlementView>('NormalGameSettlementView');
    // The label for no rewards needs both an empty reward list and an outcome other than 'over',
    // so it also shows that the run was judged as lost.
    expect([result.spFront.res, result.spBack.visible, result.noRewardLab.visible]).toEqual([LOST, false, true]);
    expect([result.commonWin.Title, result.missingLab.text]).toEqual([
      text(hubGames[game].name),
      expect.stringMatching(missing),
    ]);
    const zest = playing.me.items[ZEST];
    result.againBtn.dispatchEventWith('touchTap');
    await playing.pass(1);
    // The settlement closes when the server confirms the new run, not on the tap. The lost run was
    // already reported, so the new one costs one item again.
    expect([isShown(screen), isShown('NormalGameSettlementView'), playing.me.items[ZEST]]).toEqual([
      true,
      false,
      zest - 1,
    ]);
    GameModules.ViewManager.closeAllPopUp();
    await playing.pass(1);
  },
);

test('a game closes if the server refuses its result twice', async () => {
  // The spy may already exist from an earlier test, so its recorded calls are dropped before they
  // are counted below.
  const ask = vi.spyOn(registry.find('UserWarn')!.ins(), 'showWarnLabel').mockClear();
  const screen = hubGames[HubGame.HeroRoad].screen as never;
  await playing.gm(`give ${ZEST} 2`);
  model().start(HubGame.HeroRoad, 1);
  await playing.pass(1);
  playing.server.trouble = { hubGameEnd: 'refused' };
  view<{ run: HubRun }>(screen).run.end(0);
  await playing.pass(1);
  // After the first refusal the game stays open behind the question.
  expect(isShown(screen)).toBe(true);
  (ask.mock.lastCall![1] as { func(): void }).func();
  await playing.pass(1);
  playing.server.trouble = {};
  // The second refusal closes the game without asking again.
  expect([ask.mock.calls.length, isShown(screen)]).toEqual([1, false]);
});

// Only a server that names the open run tells the client that it has ended.
ownTest(
  'a result that has arrived needs no question after a lost connection, even if the server repeats no replies',
  async () => {
    // Without repeated replies, the client can learn the fate of its result only from the server's
    // hub data.
    vi.spyOn(Replies.prototype, 'resume').mockReturnValue([]);
    const ask = vi.spyOn(registry.find('UserWarn')!.ins(), 'showWarnLabel').mockClear();
    const screen = hubGames[HubGame.HeroRoad].screen as never;
    await playing.gm(`give ${ZEST} 2`);
    model().start(HubGame.HeroRoad, 1);
    await playing.pass(1);
    const connection = playing.server.game.connectionOf(playing.me)!;
    // The server still receives and counts the result, but its answer no longer reaches the
    // client.
    Object.assign(connection, { send: () => {} });
    view<{ run: HubRun }>(screen).run.end(0);
    await playing.pass(0.5);
    // The run is over for the server while the client is still waiting.
    expect(playing.me.hubGames.open).toBeUndefined();
    connection.close();
    await playing.pass(1);
    SocketClient.ins().connect('127.0.0.1:1');
    // Stays below the five seconds after which the model would hand the decision to the player, so
    // the window closes because the server no longer names an open run.
    await playing.pass(3);
    expect([ask.mock.calls.map(([question]) => question), isShown(screen)]).toEqual([[], false]);
  },
);

// Only a server that names the open run tells the client that it waits for the result.
ownTest('a result counts although the page restarts before the server has received it', async () => {
  const screen = hubGames[HubGame.HeroRoad].screen as never;
  await playing.gm(`give ${ZEST} 2`);
  model().start(HubGame.HeroRoad, 1);
  await playing.pass(10);
  playing.server.trouble = { hubGameEnd: 'silent' };
  // The model keeps the result of an open run before sending it. HeroRoad has no goal, so a score
  // of 1 counts as cleared.
  view<{ run: HubRun }>(screen).run.end(1);
  await playing.pass(16, 1);
  playing.server.trouble = {};
  GameModules.ViewManager.closeAll();
  // The server has not counted the run and still names it as open, which is the condition for
  // sending the kept result.
  expect([playing.me.hubGames.open?.id, playing.me.hubGames.cleared[HubGame.HeroRoad]]).toEqual([
    HubGame.HeroRoad,
    undefined,
  ]);
  // The new page knows nothing of the run.
  model().info = null;
  PopPanelMgr.ins().Reset();
  // The settlement of a kept run waits for its turn among the popups, so nothing else may hold the
  // queue.
  vi.spyOn(PopPanelMgr.ins(), 'isBusy').mockReturnValue(false);
  // The answer is the first data since info was emptied, and only the first data makes the model
  // look for a kept result.
  model().sendGameInfo(HubGame.HeroRoad);
  await playing.pass(2);
  expect([playing.me.hubGames.cleared[HubGame.HeroRoad], isShown('NormalGameSettlementView')]).toEqual([1, true]);
});

// Only a server that names the open run tells the client which one it is.
ownTest('the entrance opens at the chapter whose paid run was cut off', async () => {
  await playing.gm(`give ${ZEST} 2`);
  await playing.gm(`hubgame ${HubGame.Exorcise} 3`);
  model().start(HubGame.Exorcise, 2);
  await playing.pass(1);
  // Leaves the game without sending a result, so the paid run stays open on the server.
  GameModules.ViewManager.closeAll();
  openWindow('InvestGameEntranceView', HubGame.Exorcise);
  const { chapterLab, startBtn } = view<InvestGameEntranceView>('InvestGameEntranceView');
  expect(chapterLab.text).toBe('第2关');
  // Read after the first start has been paid, so an unchanged count below proves that the open run
  // begins again without cost.
  const zest = playing.me.items[ZEST];
  startBtn.dispatchEventWith('touchTap');
  await playing.pass(1);
  expect([isShown('ExorciseMainView'), playing.me.items[ZEST]]).toEqual([true, zest]);
});

test('the exorcism shows a waiting player a weapon, and dangers at both edges of the screen', async () => {
  GameModules.ViewManager.closeAll();
  openWindow('ExorciseMainView');
  await playing.pass(6);
  const { guideAnim, redEff0, redEff1 } = view<ExorciseMainView>('ExorciseMainView');
  expect(guideAnim.visible).toBe(true);
  // The origin of each glow in stage coordinates: one has to lie on the left edge, the other on
  // the right edge.
  const outerEdges = [redEff0, redEff1].map((glow) => glow.localToGlobal(0, 0).x);
  expect(outerEdges).toEqual([0, playing.stage.stageWidth]);
});

test('the exorcism shows the hit points of a monster above its head, but those of a large one on its body where the next one walks above it', async () => {
  GameModules.ViewManager.closeAll();
  openWindow('ExorciseMainView');
  const [boss] = view<ExorciseMainView>('ExorciseMainView').monsterLayer.children as ExorciseMonster[];
  const { figure, hpText, monster } = boss;
  // The height lives in the skeleton data, which exists only once the figure has loaded.
  const { skeletonData } = await figure.loadEnsure();
  const [down, right] = [
    { x: 0, y: 1 },
    { x: 1, y: 0 },
  ];
  const offsets: number[] = [];
  for (const [height, direction] of [
    [60, down],
    [60, right],
    [140, down],
    [140, right],
  ] as const) {
    // Divides by the monster's scale so that it stands 60 or 140 tall on screen: with a scale of
    // 2, 140 becomes 70 in the skeleton.
    skeletonData!.height = height / monster.row.scale;
    monster.direction = direction;
    // Sets the monster up again with the changed height and direction before the text is placed.
    boss.init(monster);
    await figure.loadEnsure();
    boss.follow();
    offsets.push(Math.round(hpText.y));
  }
  // Normally the text sits 10 below the top of the figure: -50 for 60 and -130 for 140. Only the
  // tall monster walking down has it at -53, because the next one follows right above it.
  expect(offsets).toEqual([-50, -50, -53, -130]);
});
