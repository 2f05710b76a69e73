/*
 * Plays team fight runs through the client's model against a test server and compares both sides.
 * The tests share one player and build on each other: the run bought in the first test is fought
 * until it ends, and the season test halves the score it earned. Stage, lost lives and coins carry
 * over, so the order matters and a test taken out changes the numbers expected later. The helpers
 * send a message and then let time pass, so that the answer has arrived before the next step.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { GameModules } from '../../src/core/modules/GameModules';
import { FightResult, type PlacedHero } from '../../src/modes/teamfight/fight/records';
import {
  COIN,
  DECK,
  OFFERS,
  priceOf,
  Season,
  shopRow,
  TASKS,
  TeamFightEquipItemType,
  TICKET,
} from '../../src/modes/teamfight/run/rules';
import { TeamFightAllSettlementView } from '../../src/modes/teamfight/run/TeamFightAllSettlementView';
import { TeamFightOneSettlementView } from '../../src/modes/teamfight/run/TeamFightOneSettlementView';
import { TaskStatus } from '../../src/ui/tasks/rules';
import { type Playing, startPlaying } from '../testing/playing';
import { newOffers } from './shop';

const { hero, equip } = TeamFightEquipItemType;
const DAY = 86_400_000;
let playing: Playing;
const model = () => GameModules.TeamFightModel;
const held = (id: number) => GameModules.ItemModel.GetItemCount(id);
const run = () => model().roundInfo!;
const own = () => playing.me.teamFight;

/** Changes the run on the server and requests it again. */
async function change(make: (run: NonNullable<ReturnType<typeof own>['run']>) => void): Promise<void> {
  playing.server.step(playing.me.id, ({ player }) => make(player.teamFight.run!));
  GameModules.TeamFightModel.Rpc(64782, {});
  await playing.pass(0.4);
}

/**
 * Places the first heroes of the pack in column 3, one per row, as many as the shop level allows.
 * The star of 99 is deliberately false: a later test expects the server to store 1 instead.
 */
const placement = (): PlacedHero[] =>
  run()
    .pack[hero].slice(0, model().getSetMaxHeroCount(run().shopLevel))
    .map(({ id, level }, row) => ({ id, level, star: 99, coord: { row, col: 3 } }));

/**
 * Asks for the opponent of the next stage; run().stage counts the stages already won. An empty
 * list makes this opponent harmless, while no argument leaves its team as the server chose it.
 */
async function meet(enemies?: PlacedHero[]): Promise<void> {
  model().sendStartBattle(run().stage + 1);
  await playing.pass(0.4);
  if (enemies) await change(({ cachedEnemy }) => Object.assign(cachedEnemy!, { elves: enemies }));
}

/**
 * Claims a result for the current fight. The settlement view is closed only after the answer had
 * time to arrive.
 */
async function report(fightResult: FightResult): Promise<void> {
  const targetId = model().getEnemyInfo()!.dbid;
  model().sendOneGameEnd({ stage: run().stage + 1, targetId, elves: [], fightResult });
  await playing.pass(0.4);
  GameModules.ViewManager.close(TeamFightOneSettlementView);
  await playing.pass(0.4);
}

/** Wins one stage against an empty team. */
async function win(): Promise<void> {
  await meet([]);
  model().sendBattleGetSeed(run().stage + 1, placement(), () => {});
  await playing.pass(0.4);
  await report(FightResult.Won);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('teamfight');
});

test('a run costs one ticket; a double tap starts one run and buys one item', async () => {
  expect(model().info).toMatchObject({ stage: Season.Running, score: 0, dan: 1 });
  expect(own().decks[0]).toHaveLength(DECK);
  const tickets = held(TICKET);
  // Both messages leave before any answer. The second must not cost another ticket or replace the
  // run.
  model().sendOneRoundItem(0, 1);
  model().sendOneRoundItem(0, 1);
  await playing.pass(0.4);
  expect([tickets - held(TICKET), held(COIN)]).toEqual([1, 10]);
  expect(run().shopItems).toHaveLength(OFFERS);
  expect(run().tutorialFight, 'the 0 arrives from any server').toBe(0);

  const { id, type } = run().shopItems[0]!;
  model().sendBuyItem(0);
  model().sendBuyItem(0);
  await playing.pass(0.4);
  expect([run().shopItems[0], run().pack[type]]).toEqual([null, [{ id, level: 1, exp: 0 }]]);
  // The price is missing once, so the second purchase was refused without payment.
  expect(held(COIN)).toBe(10 - priceOf(GameModules.Config, { id, type }));
  model().sendShellItem(0, id, type);
  await playing.pass(0.4);
  // A hero or item at level 1 sells for its full price, which brings the coins back to 10.
  expect([held(COIN), run().pack[type]]).toEqual([10, []]);
});

test('three equal elves merge into a better one, and nine into the best', async () => {
  const [id] = run().deck;
  // The 10 coins of a new run might not pay for nine purchases.
  await playing.gm(`give ${COIN} 100`);
  const levels: string[] = [];
  for (let copy = 1; copy <= 9; copy++) {
    // Buying empties the place, so the same hero is put back on offer before each round.
    await change((one) => {
      one.shopItems = [{ id, type: hero }];
    });
    model().sendBuyItem(0);
    await playing.pass(0.4);
    levels.push(run().pack[hero].map(({ level, exp }) => `${level}.${exp}`)[0]);
  }
  // The third copy makes level 2 and resets exp to 0. Six more copies lead from 2.0 over 2.5 to
  // 3.0, which is the ninth.
  expect(levels).toEqual(['1.0', '1.1', '2.0', '2.1', '2.2', '2.3', '2.4', '2.5', '3.0']);
  expect([model().isMaxStar(id, hero), model().isCanBuy(id, hero)]).toEqual([true, false]);
});

test('a started fight keeps its opponent and seed, whatever the client requests afterwards', async () => {
  await meet([]);
  const enemy = model().getEnemyInfo();
  // Asks for the same stage again without touching the team. A newly drawn opponent would show up
  // as a difference.
  await meet();
  expect(model().getEnemyInfo()).toEqual(enemy);
  const seeds: number[] = [];
  // The second request moves the heroes to column 0. It gets the first seed, and the run checked
  // below still has column 3.
  for (const col of [3, 0]) {
    const elves = placement().map((one) => ({ ...one, coord: { row: 1, col } }));
    model().sendBattleGetSeed(1, elves, ({ seed }) => seeds.push(seed));
    await playing.pass(0.4);
  }
  expect(seeds[1]).toBe(seeds[0]);
  // The interrupted fight is kept. The server replaces reported stars by the real ones.
  await change(() => {});
  expect(model().checkIsCacheBattle()).toBe(true);
  expect(run()).toMatchObject({ fightSeed: seeds[0], elves: [{ star: 1, coord: { row: 1, col: 3 } }] });
  const coins = held(COIN);
  // The seed is set, so the shop refuses the refresh and the coins stay the same.
  model().sendRefreshShop();
  await playing.pass(0.4);
  expect(held(COIN)).toBe(coins);
  // Draws an expensive offer, then equipment instead of a hero.
  const random = vi.spyOn(playing.server, 'random').mockReturnValue(0).mockReturnValueOnce(0.99);
  // The new offers are drawn while this report is handled, so the mock has to be in place before.
  // 0.99 selects the price, and the zeros after it pass the one-in-four roll for equipment.
  await report(FightResult.Won);
  random.mockRestore();
  expect(run()).toMatchObject({ stage: 1, win: 1, lifeCost: 0 });
  expect(run().shopItems[0]?.type, 'after the first fight there is equipment, too').toBe(equip);
  expect(model().checkIsCacheBattle()).toBe(false);
});

test('a reported victory that the fight contradicts is refused, and giving up counts as a defeat', async () => {
  // No seed is requested here, so the claimed victory has no fight behind it. It costs a life and
  // sets win back to 0, while the stage stays at 1.
  await meet();
  await report(FightResult.AllAlive);
  expect(run()).toMatchObject({ stage: 1, win: 0, lifeCost: 1 });
  await meet([]);
  model().sendBattleGetSeed(2, placement(), () => {});
  await playing.pass(0.4);
  // The opponent has no team, yet a reported defeat is accepted as it is.
  await report(FightResult.Lost);
  expect(run()).toMatchObject({ stage: 1, lifeCost: 2 });
  expect(
    model()
      .getHpListDAta()
      .map(({ isLost }) => isLost),
  ).toEqual([false, true, true]);
});

test('an unanswered report costs nothing: the fight stays open until it is reported again', async () => {
  await meet([]);
  model().sendBattleGetSeed(2, placement(), () => {});
  await playing.pass(0.4);
  // The server leaves this message unanswered until trouble is emptied again.
  playing.server.trouble = { teamFightEnd: 'silent' };
  await report(FightResult.Won);
  await playing.pass(16);
  playing.server.trouble = {};
  await playing.pass(1);
  expect(model().checkIsCacheBattle()).toBe(true);
  await report(FightResult.Won);
  // Only the second report counts: one stage more, and still the two lives lost before.
  expect(run()).toMatchObject({ stage: 2, lifeCost: 2 });
});

test('the last stage ends the run, which is added to score and log', async () => {
  // run() turns null when the run is over, which ends the loop as well.
  while (run() && !model().isAllEnd()) await win();
  await playing.pass(1);
  GameModules.ViewManager.close(TeamFightAllSettlementView);
  expect(model().roundInfo).toBeNull();
  // Coins belong to the run; what is left of them disappears with it.
  expect(held(COIN)).toBe(0);
  expect(model().myPoint).toBe(60);
  model().lopRequest();
  await playing.pass(0.4);
  expect(model().logRecords).toMatchObject([{ stage: 8, lifeCost: 2, score: 60, scoreChange: 60 }]);
  model().updateTopRank();
  await playing.pass(0.4);
  expect(model().getPlayerRankData(playing.me.id)).toMatchObject({ score: 60 });
});

test('the prices in the shop follow their configured weights, and the first shop of all sells only different heroes', () => {
  playing.server.step(playing.me.id, (context) => {
    const deck = own().decks[0];
    // The objects hold just the fields that drawing reads. tutorialFight 0 asks for the shop
    // before the first fight.
    const first = Array.from({ length: 20 }, () =>
      newOffers(context, { shopLevel: 1, deck, tutorialFight: 0 } as never),
    );
    // Empty places count as heroes here, so only equipment could add a second type to the set.
    expect(new Set(first.flat().map((offer) => offer?.type ?? hero))).toEqual(new Set([hero]));
    const ids = first.map((offers) => offers.flatMap((offer) => offer?.id ?? []));
    expect(ids.map((one) => new Set(one).size)).toEqual(ids.map((one) => one.length));
    const row = shopRow(GameModules.Config, 4)!;
    const counts: Record<number, number> = {};
    // Each call fills refreshNum places, so this makes about 100,000 offers in total.
    const rounds = 100_000 / row.refreshNum;
    // Without tutorialFight the value is undefined and not 0, so equipment can be drawn too.
    for (let i = 0; i < rounds; i++)
      for (const offer of newOffers(context, { shopLevel: 4, deck } as never))
        if (offer) counts[priceOf(GameModules.Config, offer)] = (counts[priceOf(GameModules.Config, offer)] ?? 0) + 1;
    // Dividing by 10 brings 100,000 offers to the scale of the weights, 10,000. A precision of -2
    // accepts a difference below 50, which is 500 offers.
    for (const { id, weight } of row.totalCostWeight) expect((counts[id] ?? 0) / 10).toBeCloseTo(weight, -2);
  });
});

test('the end of a season ends the run, pays rewards by letter and halves the score', async () => {
  // The first tasks restart every day, the last one lasts for the season.
  for (const task of playing.me.tasks[TASKS]) task.status = TaskStatus.Done;
  const taskLetters = () => playing.me.mail.letters.filter(({ title }) => title === '妖灵大战任务').length;
  vi.setSystemTime(Date.now() + DAY);
  await playing.pass(3);
  expect(taskLetters()).toBe(1);
  model().sendOneRoundItem(0, 1);
  await playing.pass(0.4);
  expect(run().stage).toBe(0);
  const letters = playing.me.mail.letters.length;
  // While the season runs, endTime is the start of its closing hour, so this lands one second
  // inside it.
  vi.setSystemTime(model().info!.endTime + 1000);
  await playing.pass(3);
  // The 60 points of the finished run are halved to 30.
  expect(model().info).toMatchObject({ stage: Season.Closed, roundData: null, score: 30 });
  const news = playing.me.mail.letters.slice(letters);
  expect(news.map(({ title }) => title)).toContain('妖灵大战赛季奖励');
  expect(news.find(({ title }) => title === '妖灵大战')?.rewardData, 'the run had no victory yet').toEqual([
    { id: TICKET, count: 1 },
  ]);
  expect(taskLetters()).toBe(2);
  expect(model().logRecords, 'the run that the season has ended').toHaveLength(2);
  // A start during the closing hour must leave the player without a run.
  model().sendOneRoundItem(0, 1);
  await playing.pass(0.4);
  expect(model().roundInfo).toBeNull();
  // One more hour passes the rest of the pause, and the next season is open.
  vi.setSystemTime(Date.now() + DAY / 24);
  await playing.pass(3);
  expect(model().isGameStageOpen()).toBe(true);
  expect(own().run?.pack[equip]).toBeUndefined();
});
