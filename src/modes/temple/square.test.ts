/*
 * Plays the events of the square from start to end, with a client and a local server that share
 * one simulated clock. All tests use the same player, so flowers, questions and the time of day
 * carry over from one to the next, and each test sets the values it depends on. Most go to a time
 * first, then enter the square, act through windows or models, and let time pass so that replies
 * arrive before anything is checked. Where an event would be rare or slow, the test changes the
 * server's state directly with a step.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { maps as lands } from '../../../content/main/maps';
import { squareMap } from '../../../content/temple/square';
import { crown, rest } from '../../../sandbox/temple/deeds';
import { miniGameRequests } from '../../../sandbox/temple/miniGames';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { wordsOf } from '../../../sandbox/testing/robot/screen';
import { TestPlayer } from '../../../sandbox/testing/TestPlayer';
import { EntityType } from '../../battle/entity/BattleEntityData';
import { MapEntityStatus } from '../../battle/entity/MapEntityStatus';
import { GameMap } from '../../battle/map/GameMap';
import { readMap } from '../../battle/map/mapFile';
import { NpcType, TempleNpcMoveTeam } from '../../battle/map/teams/TempleNpcMoveTeam';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { LayerManager } from '../../core/view/LayerManager';
import { type ArrayCollection, Container } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { SummonMapBossPanel } from '../../main/box';
import { LoopState } from '../../main/box/states';
import { MainPanel } from '../../main/panel';
import { writeWish } from '../../social/chat/rules';
import { GetRewardView, WarnWin } from '../../ui/popups';
import type { ScoreRow } from '../../ui/ranks/rows';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow, windowOf } from '../../ui/windows';
import type { GameEntrance } from '../base/miniGames/GameEntrance';
import type { MiniGameRun } from '../base/miniGames/MiniGameRun';
import { TempleGameRankMainWin, type TempleGameRankPanel } from './games/ranks';
import { TempleGuessPanel } from './happenings/TempleGuessPanel';
import { TempleQaGameWin } from './happenings/TempleQaGameWin';
import { TempleFestivalCelebrateFireWorksBox, TempleFireWorksBox } from './map/boxes';
import { TempleMapRaid } from './map/TempleMapRaid';
import { MiniGame, TemplePart } from './messages';
import { TempleFireworkPanel } from './panel/fireworkWindows';
import { TempleMainPanel } from './panel/TempleMainPanel';
import type { TempleOutputPopupItem } from './panel/TempleOutputPopupView';
import { TempleFireworkDanmakuWin } from './panel/wishes';
import { partOf } from './parts/lookup';
import type { TempleArenaPartData } from './parts/TempleArenaPartData';
import type { TempleGuessPartData } from './parts/TempleGuessPartData';
import { TaskContent } from './tables';

const FLOWER = 136;
let playing: Playing;
const views = () => GameModules.ViewManager;
/**
 * Undefined unless the current map is the square, so a test can also use it to check that the
 * player is not there.
 */
const scene = (): TempleMapRaid | undefined => {
  const { mMapRaid } = GameModules.RaidMgr;
  return mMapRaid instanceof TempleMapRaid ? mMapRaid : undefined;
};
const count = (): number => GameModules.ItemModel.GetItemCount(FLOWER);

/**
 * Opening the main panel starts the change of map, which takes a moment. The pause lets it finish,
 * so that callers can use scene() directly.
 */
async function enter(): Promise<void> {
  views().open(TempleMainPanel);
  await playing.pass(1.5);
}
/** Advances the clock to a time of day, on the next day if it has already passed. */
async function goTo(hour: number, minute: number): Promise<void> {
  // Shifted by eight hours so that the UTC getters below give the time of day at UTC+8, whatever
  // the time zone of the machine.
  const now = new Date(Date.now() + 8 * 3_600_000);
  // May be negative: from 13:30 to 13:01 it is -29, which the next line turns into 1411 minutes,
  // on the following day.
  const minutes = (hour - now.getUTCHours()) * 60 + minute - now.getUTCMinutes();
  // Adding 1440 before the remainder is needed because % keeps the sign in JavaScript. Taking off
  // the seconds lands on the start of the minute. If that minute is already running, the clock
  // goes back by up to 59 seconds instead of forward by a day.
  vi.setSystemTime(Date.now() + ((minutes + 1440) % 1440) * 60_000 - now.getUTCSeconds() * 1000);
  await playing.pass(2);
}

beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  // The maps are registered up front from the content modules. They go through JSON because
  // readMap takes the text of a map file.
  for (const { file, data } of [...lands, squareMap]) GameMap.mapConfig.set(file, readMap(JSON.stringify(data)));
  // The host's text check accepts everything here, so a wish can only be refused by the game's own
  // rules.
  Object.assign(platform, { msgSecCheck: async () => true });
  views().open(MainPanel);
  await playing.pass(3);
});
// Removes windows left over from the previous test. Progress on the server and the clock are not
// reset.
beforeEach(() => views().closeAllPopUp());

test('a player who closes the window before the map has loaded stays on the home map', async () => {
  // Closes the window at three different moments of the loading. The three seconds afterwards give
  // a late map the time to appear, which would show up as a scene or as another map id.
  for (const wait of [0, 0.1, 0.3]) {
    views().open(TempleMainPanel);
    await playing.pass(wait);
    views().close(TempleMainPanel);
    await playing.pass(3);
    expect([scene(), isOpen('TempleMainPanel'), playing.me.map.mapId]).toEqual([undefined, false, 1001]);
  }
});

test('within a minute an idle player sees other characters with questions, fireworks or duels', async () => {
  // No event is scheduled at this time.
  await goTo(12, 17);
  playing.me.temple.questions = [];
  await enter();
  // Sets, so that repeated sightings count once. Each second is a snapshot, and it is enough if a
  // fight and a bubble each appear in one of the sixty.
  const seen = new Set<string>();
  let people = 0;
  for (let second = 0; second < 60; second++) {
    await playing.pass(1, 5);
    const entities = [...scene()!.mEntityList.values()].filter(({ visible }) => visible);
    // The player's own character is taken off. The highest number of a single moment counts, not
    // the sum over the minute.
    people = Math.max(people, entities.length - 1);
    if (entities.some(({ mNowStatus }) => mNowStatus === MapEntityStatus.Battle)) seen.add('fight');
    const teams = [...scene()!.cTeam.values()];
    // Any type other than a plain walker counts, so the test does not depend on which kind of
    // encounter comes up.
    if (teams.some((team) => team instanceof TempleNpcMoveTeam && team.npcType !== NpcType.Walker)) seen.add('bubble');
  }
  expect(people).toBeGreaterThanOrEqual(10);
  // Sorted because either one may be seen first.
  expect([...seen].sort()).toEqual(['bubble', 'fight']);
});

test('no two characters stand at the same position', async () => {
  // Enters eight times, since a clash that depends on where the characters are placed need not
  // appear on the first visit.
  for (let i = 0; i < 8; i++) {
    await enter();
    const people = [...scene()!.mEntityList.values()].filter((each) => each.GetInfo()?.type === EntityType.TempleNpc);
    const places = people.map((each) => `${each.GetInfo()!.x} ${each.GetInfo()!.y}`);
    // Equal positions give equal strings, which a set keeps once: three characters with two of
    // them at "5 8" give a size of 2 against a length of 3.
    expect(new Set(places).size).toBe(people.length);
    // Leaving the square makes the next round start with newly placed characters.
    views().close(TempleMainPanel);
    await playing.pass(1);
  }
});

test('each question is asked and answered once, and rewarded', async () => {
  const question = 3;
  // Question 3 gets answered. Question 4 stays untouched and shows that only the answered one is
  // removed.
  playing.me.temple.questions = [question, 4];
  await enter();
  // Keeps the pairs of handle and team, because the window must be told which character is asking.
  const quiz = [...scene()!.cTeam].filter(
    ([, team]) => team instanceof TempleNpcMoveTeam && team.npcType === NpcType.Quiz,
  );
  expect(quiz.map(([, team]) => (team as TempleNpcMoveTeam).qaGameId).sort()).toEqual([3, 4]);
  const [npc] = quiz.find(([, team]) => (team as TempleNpcMoveTeam).qaGameId === question)!;
  const window = views().open(TempleQaGameWin, question, Number(npc))!;
  const before = count();
  // The first option in the table is the correct one, but it need not be the first in the list.
  // Each item keeps its index from the table, so the one with index 0 is the right answer wherever
  // it is shown.
  const right = [0, 1, 2, 3].find((i) => window.list.dataProvider!.getItemAt(i).index === 0)!;
  await playing.pass(1);
  // The second tap comes before any reply and must not earn a second reward.
  for (let i = 0; i < 2; i++) tap(window.list.getElementAt(right)!);
  await playing.pass(1);
  // The reward of five flowers arrives once, and question 3 is gone from the server's list.
  expect([window.correctLabel.visible, count() - before, playing.me.temple.questions]).toEqual([true, 5, [4]]);
  // The character stays on the square but becomes a plain walker, so it cannot ask again.
  expect((scene()!.GetMoveTeamByHandle(npc) as TempleNpcMoveTeam).npcType).toBe(NpcType.Walker);
});

test('fireworks show wishes as plain text in an allowed colour, and refuse markup, forbidden words and other colours', async () => {
  await goTo(20, 5);
  await enter();
  // A second player sends the wishes, so the test covers the whole way from one client through the
  // server to the screen of another.
  const ann = await TestPlayer.enter(playing.server, 'ann001');
  // Level and unlock are written straight into the server's data, which spares her the way there.
  // This must happen before she asks for the map.
  playing.server.step(ann.player.id, ({ player }) => {
    player.level = 30;
    player.unlock.unlocked.push(122);
  });
  ann.ask('enterMap', { mapId: 30_001 });
  // The wish travels as JSON text inside a general request. A refusal by the server is thrown by
  // ask, so the expectations below need no waiting.
  const send = (wish: object) =>
    ann.ask('templeOperate', { id: 3, operate: 0, value: 0, param: 1, strParam: JSON.stringify(wish) });
  expect(() => send({ content: '加微信聊' })).toThrow('愿望');
  // Sixteen signs, one more than the default maximum of 15.
  expect(() => send({ content: '一二三四五六七八九十一二三四五六' })).toThrow('愿望');
  // The tags are allowed but must have no effect, and this colour is in neither of the lists of
  // wish colours.
  send({ content: writeWish('<b>平安</b>', 0x123456) });
  await playing.pass(1.5);
  const wishes = views().getView(TempleFireworkDanmakuWin) as TempleFireworkDanmakuWin;
  const shown = wishes.baseGroup.children.map(
    (cell) => (cell as never as { contentLab: { text: string; textFlow: { style?: object }[] } }).contentLab,
  );
  // The tags appear as written, so they were not read as markup.
  expect(shown.map(({ text }) => text)).toContain('<b>平安</b>');
  // The unknown colour was replaced by 0xffe957, the first of the weekly colours.
  expect(shown.find(({ text }) => text === '<b>平安</b>')!.textFlow[0].style).toMatchObject({ textColor: 0xffe957 });

  // A double tap lights one firework. The third one has a price.
  const window = views().open(TempleFireworkPanel, 2)!;
  await playing.pass(1);
  for (let i = 0; i < 2; i++) tap(window.fireBtn);
  await playing.pass(1);
  // Only the first counter went up, by one, and the window closed itself.
  expect([playing.me.temple.fired, isOpen('TempleFireworkPanel')]).toEqual([[1, 0], false]);
});

test('a firework to which the player was walking does not open above the shop', async () => {
  await goTo(20, 5);
  await enter();
  const panel = views().getView(TempleMainPanel) as TempleMainPanel;
  const { list } = panel.outputPanel;
  const tasks = GameModules.Config.TempleTaskConfig!;
  // An item of the list knows only the id of its task. The table tells what the task requires.
  const isFirework = ({ data }: TempleOutputPopupItem) => tasks[data.taskId]?.content === TaskContent.Firework;
  const seek = () => tap((list.children as TempleOutputPopupItem[]).find(isFirework)!);
  // The first tap sends the player walking to a firework. The shop is opened in the same moment,
  // long before he arrives.
  seek();
  tap(panel.shopBtn);
  // Enough time to arrive. The last part of the test proves it: the same walk without the shop
  // does open the window.
  await playing.pass(15, 10);
  expect([isOpen('TempleShopPanel'), isOpen('TempleFireworkPanel')]).toEqual([true, false]);
  views().close(windowOf('TempleShopPanel')!);
  await playing.pass(1);
  seek();
  await playing.pass(15, 10);
  expect(isOpen('TempleFireworkPanel')).toBe(true);
});

test('a finished task is announced on the square, not above the rewards of a game', async () => {
  await enter();
  // The spy only records and still shows the tips. It is checked by its words, because other tips
  // may appear in the meantime.
  const told = vi.spyOn(GameModules.UserTips, 'showTips');
  const isTold = () => told.mock.calls.some(([words]) => String(words).startsWith('灯市任务完成'));
  const items = [{ id: FLOWER, count: 1 }];
  // The reward window must be open before the server reports the task, or the message would have
  // no reason to wait.
  GetRewardView.OpenWithItems(items);
  const [id] = Object.keys(GameModules.Config.TempleTaskConfig!).map(Number);
  // Pushed by hand, so no task has to be played. Any task will do, hence the first id of the
  // table.
  playing.server.step(playing.me.id, ({ push }) =>
    push('templeTask', { index: 0, taskInfo: { id, count: 1 }, rewards: { items } }),
  );
  await playing.pass(1);
  expect(isTold()).toBe(false);
  views().close(GetRewardView);
  await playing.pass(1);
  // The message was held back, not dropped: it appears once the rewards are closed.
  expect(isTold()).toBe(true);
});

test('golden fireworks move aside when the others are set up on the same stands', async () => {
  // Half past one is outside the scheduled fireworks, which fill the first ten minutes of an hour
  // and the whole hour from 20:00. So the second event starts only when the test sets it up.
  await goTo(13, 30);
  await enter();
  // Calls the handler for the server's message directly. The end lies 1000 seconds ahead, well
  // beyond this test.
  const setUp = (id: TemplePart): void =>
    GameModules.TempleModel.sc_temple_sub_stage_update({ id, state: 1, endTime: Date.now() + 1e6 });
  const places = (Box: new () => Container): string[] => {
    const found: string[] = [];
    // Walks through the whole stage. Comparing the constructor instead of using instanceof keeps a
    // subclass from being counted as its parent class.
    const look = ({ children }: Container): void => {
      for (const child of children) {
        if (child.constructor === Box) found.push(`${child.x} ${child.y}`);
        if (child instanceof Container) look(child);
      }
    };
    look(playing.stage as Container);
    return found;
  };
  setUp(TemplePart.FestivalFirework);
  await playing.pass(0.5);
  const before = places(TempleFestivalCelebrateFireWorksBox);
  // Without this check, empty lists would satisfy all the comparisons below.
  expect(before.length).toBeGreaterThan(0);
  setUp(TemplePart.Firework);
  await playing.pass(0.5);
  const [golden, others] = [places(TempleFestivalCelebrateFireWorksBox), places(TempleFireWorksBox)];
  // No golden firework was lost, and the others now stand exactly where the golden ones stood
  // before.
  expect([golden.length, others]).toEqual([before.length, before]);
  expect(others.filter((place) => golden.includes(place))).toEqual([]);
});

test('the player who beats the champion replaces him; a bet is taken once and paid after the fight', async () => {
  // One minute into a ten-minute period, so bets are open until 13:05.
  await goTo(13, 1);
  await enter();
  const arena = partOf<TempleArenaPartData>(TemplePart.Arena)!;
  playing.server.step(playing.me.id, (context) => {
    // This changes only the server's record. The client learns of the new champion from the
    // message pushed next.
    Object.assign(context.world.temple, { champion: '1', restsUntil: 0 });
    context.push('templePart', {
      id: TemplePart.Arena,
      state: 1,
      endTime: Date.now() + 1e7,
      extra: { playerId: '1' } as never,
    });
  });
  await playing.pass(0.5);
  expect([arena.checkArenaIsRobot(), arena.getArenaShowInfo()?.name]).toEqual([true, '扫地童子']);
  arena.sendFight('1');
  await playing.pass(1);
  // The server decides the fight at once, while the client has only begun to show it.
  expect(playing.server.worlds.get(playing.me.world)!.temple.champion).toBe(playing.me.id);
  expect(GameModules.RaidMgr.mBattleRaid).toBeDefined();
  // Drops the running fight, so that the rest of the test happens on the square.
  GameModules.RaidMgr.ClearBattleRaid();
  playing.server.step(playing.me.id, (context) => {
    // The robot takes the title back, which must be reported to the player who loses it.
    crown(context, '1');
    rest(context);
  });
  await playing.pass(0.5);
  expect(wordsOf(LayerManager.UI_Tips)).toContain('扫地童子夺走了你的擂主之位');

  const guess = partOf<TempleGuessPartData>(TemplePart.Guess)!;
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.items, { [FLOWER]: 100 }));
  // Bets on side 0 and then on side 1, with the same stake. Only the first is accepted: the side
  // stays 0, and 20 of the 100 flowers are gone instead of 40.
  for (let i = 0; i < 2; i++) guess.sendBet(i, 2);
  await playing.pass(1);
  expect([guess.side, playing.me.items[FLOWER]]).toEqual([0, 80]);
  const letters = playing.me.mail.letters.length;
  // Six minutes into the period: the bets ended after five, and the result is shown until seven,
  // so the state is 2.
  await goTo(13, 6);
  const { fightResult } = guess.extra!;
  expect([guess.state, fightResult === -1]).toEqual([2, false]);
  // The bet was on side 0, which wins with result 1. Then exactly one letter arrives, and
  // otherwise none, so the test holds for both outcomes.
  expect(playing.me.mail.letters.length - letters).toBe(fightResult === 1 ? 1 : 0);
  // The details of the fight are not part of the event's state and must be requested.
  guess.sendFightInfo();
  await playing.pass(1);
  // Here win is seen from the player's side: 1 if his bet was right, 0 if not.
  expect(guess.extra!.fightResultData!.win).toBe(Number(guess.hasWon()));
  // The pets that the client shows also fight.
  expect(guess.extra!.fightResultData!.entitys.map(({ parts }) => Object.keys(parts!))).toEqual([
    ['10100'],
    ['-10100'],
  ]);
  expect(openWindow('TempleGuessPanel')).toBeTruthy();
  const robots = [...scene()!.mEntityList.values()].filter(
    ({ m_Info }) => m_Info.type === EntityType.TempleLeiZhuActorNpc,
  );
  // The fight is decided, so exactly one of the fighters lies on the ground.
  expect(robots.map(({ mNowStatus }) => mNowStatus).filter((status) => status === MapEntityStatus.Dead)).toHaveLength(
    1,
  );
});

test('a boss summoned on the square gives its loot at once, since it only appears on the home map', async () => {
  await enter();
  const { BoxLayerModel: boxes } = GameModules;
  // The counter may be absent before the first summon.
  const used = boxes.getBoxInfo().summonFreeCount ?? 0;
  const panel = views().open(SummonMapBossPanel)!;
  await playing.pass(0.5);
  tap(panel.btnSummon);
  await playing.pass(3);
  // The free summon was used, and the box is back to waiting, so nothing is left pending for a
  // boss that cannot be fought here.
  expect([boxes.getBoxInfo().summonFreeCount, boxes.isInState(LoopState.Wait), boxes.isOpen]).toEqual([
    used + 1,
    true,
    false,
  ]);
});

test('every mini game can be reached on the square, has a ranking, and returns to the square', async () => {
  // Eight minutes into the period, the bet fight is in its pause.
  await goTo(13, 8);
  await enter();
  const { TempleModel: model } = GameModules;
  const games = [
    [MiniGame.SearchTreasure, 'SearchTreasureEntranceView'],
    [MiniGame.SynthTower, 'SynthTowerEntrance'],
    [MiniGame.BlockMaster, 'BlockMasterGameEntrance'],
    [MiniGame.GoldenMiner, 'GoldenMinerEntranceView'],
    [MiniGame.FlappyMan, 'FlappyManGameEntrance'],
  ] as const;
  expect(model.getUnlockGames()).toEqual(games.map(([game]) => game).sort());
  const { list } = (views().getView(TempleMainPanel) as TempleMainPanel).outputPanel;
  const [, tower] = games[1];
  // The fifth entry of the task list. The tap makes the player walk, so the loop waits up to
  // twenty seconds and stops as soon as the window opens.
  tap(list.getElementAt(4)!);
  for (let second = 0; second < 20 && !isOpen(tower); second++) await playing.pass(1, 10);
  expect([isOpen(tower), model.getLastGame()], 'the task opens a mini game').toEqual([true, MiniGame.SynthTower]);
  const leave = (entrance: (typeof games)[number][1]) => {
    views().close(windowOf(entrance)!);
    // The explanation at the first visit.
    views().uncover(TempleMainPanel);
  };
  leave(tower);
  for (const [game, entrance] of games) {
    // The callback runs when the player has reached the entrance, so this also shows that each
    // entrance can be reached.
    scene()!.templeTrack(game, () => model.enterMiniGame(game));
    for (let second = 0; second < 20 && !isOpen(entrance); second++) await playing.pass(1, 10);
    expect([game, isOpen(entrance)]).toEqual([game, true]);
    let ranked = 0;
    // Calls the server's handler without a window. The step runs at once, so the number is set
    // when the next line reads it.
    playing.server.step(playing.me.id, (context) => {
      const reply = miniGameRequests.templeRank(context, { gameId: game }) as { rankList: unknown[] };
      ranked = reply.rankList.length;
    });
    expect(ranked).toBeGreaterThan(5);
    expect(GameModules.Config.TempleRankRewardConfig?.[game]).toBeDefined();
    const window = views().getView(windowOf(entrance)!) as GameEntrance;
    // Fetched before the start, so that the same run is checked while playing and after leaving,
    // when the window is gone. The cast is needed because the type of the window does not offer
    // model().
    const run = (window as unknown as { model(): MiniGameRun }).model();
    window.onOkBtn();
    await playing.pass(1);
    expect([game, run.isPlaying]).toEqual([game, true]);
    run.ExitGame();
    leave(entrance);
    await playing.pass(0.5);
    // The game has ended, and the player is still on the square, not on the home map.
    expect([game, run.isPlaying, isOpen('TempleMainPanel'), !!scene()]).toEqual([game, false, true, true]);
  }
});

test('the ranking window shows the players of a game, also without their appearance', async () => {
  views().open(TempleGameRankMainWin, MiniGame.SynthTower);
  await playing.pass(1);
  const window = views().getView(TempleGameRankMainWin)!;
  const page = window.getSubViewByIndex(0) as TempleGameRankPanel;
  const { board } = page;
  // Read anew each time, because a reply may replace the whole data provider.
  const rows = () => (board.list.dataProvider as ArrayCollection<ScoreRow>).source;
  expect(rows().length).toBeGreaterThan(5);
  expect(rows()[0].score).toBeGreaterThan(0);
  // This row has no fields for the appearance, and the page must cope with that.
  const best = { dbid: '7', name: '云中客', level: 40, avatar: 0, avatarUrl: '', avatarFrame: 0, title: 0 };
  const reply = { rank: 2, score: 30, rankList: [{ ...best, kungfuId: 1, power: 900, score: 50 }] };
  // The reply holds a single row. If the page took it although it shows another game, the number
  // of rows would drop to one.
  dispatch(MessageDef.TEMPLE_RANK_INFO, reply, MiniGame.BlockMaster);
  await playing.pass(0.3);
  expect(rows().length, 'late answers for other games are ignored').toBeGreaterThan(5);
  dispatch(MessageDef.TEMPLE_RANK_INFO, reply, MiniGame.SynthTower);
  await playing.pass(0.3);
  expect(rows()).toMatchObject([{ score: 50 }]);
  // The player's own row comes from the rank and score of the reply itself, as he is not in its
  // list.
  expect(board.selfItem.data).toMatchObject({ rankItemData: { rank: 2 }, score: 30 });

  const first = page.gameLab.text;
  // Its size comes from a picture.
  tap(Object.assign(page.rightBtn, { width: 60, height: 60 }));
  const game = page.gameLab.text;
  expect(game).not.toBe(first);
  // Goes to the second tab and back, which must not reset the game chosen on the first.
  const lookAtRewards = async (): Promise<void> => {
    for (const tab of [1, 0]) {
      window.SetTableIndex(tab);
      await playing.pass(0.5);
    }
  };
  await lookAtRewards();
  expect(page.gameLab.text, 'after a look at the rewards').toBe(game);
  // A game named on opening takes precedence over the one chosen last.
  views().open(TempleGameRankMainWin, MiniGame.SynthTower);
  await playing.pass(0.5);
  expect(page.gameLab.text, 'opened again for a game').toBe(first);
  tap(page.rightBtn);
  await lookAtRewards();
  expect(page.gameLab.text).toBe(game);
});

test('a bet is not placed on the next fight if the question was open for too long', async () => {
  await goTo(14, 1);
  await enter();
  const guess = partOf<TempleGuessPartData>(TemplePart.Guess)!;
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.items, { [FLOWER]: 100 }));
  openWindow('TempleGuessPanel');
  await playing.pass(1);
  tap(views().getView(TempleGuessPanel)!.redBtn);
  await playing.pass(1);
  // Ten minutes later the next fight is open for bets, again with state 1. The state alone
  // therefore cannot tell that the confirmed question belonged to the fight before.
  await goTo(14, 11);
  tap(views().getView(WarnWin)!.sureBtn);
  await playing.pass(1);
  // No side is chosen, and no flower was paid.
  expect([guess.state, guess.side, playing.me.items[FLOWER]]).toEqual([1, -1, 100]);
});

test('after a bet, the window shows the extra reward of its stake', async () => {
  await goTo(15, 1);
  await enter();
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.items, { [FLOWER]: 100 }));
  // The bet is placed before the window opens, so the window has to take the stake from the data
  // of the event and not from a tap.
  partOf<TempleGuessPartData>(TemplePart.Guess)!.sendBet(0, 2);
  await playing.pass(1);
  openWindow('TempleGuessPanel');
  expect(views().getView(TempleGuessPanel)!.flipOverCount0.text).toBe('x12');
});
