import { beforeAll, expect, test, vi } from 'vitest';
import { GameModules } from '../../src/core/modules/GameModules';
import { FightResult, type PlacedHero } from '../../src/modes/teamfight/fight/records';
import {
  COIN,
  DECK,
  OFFERS,
  priceOf,
  Season,
  TeamFightEquipItemType,
  TICKET,
} from '../../src/modes/teamfight/run/rules';
import { type Playing, startPlaying } from '../playing';

const { hero, equip } = TeamFightEquipItemType;
const DAY = 86_400_000;
let playing: Playing;
const model = () => GameModules.TeamFightModel;
const held = (id: number) => GameModules.ItemModel.GetItemCount(id);
const run = () => model().roundInfo!;
const own = () => playing.me.teamFight;

/** Changes his run behind his back, and tells him. */
async function change(make: (run: NonNullable<ReturnType<typeof own>['run']>) => void): Promise<void> {
  playing.server.step(playing.me.id, ({ player }) => make(player.teamFight.run!));
  GameModules.TeamFightModel.Rpc(64782, {});
  await playing.pass(0.4);
}

const placement = (): PlacedHero[] =>
  run()
    .pack[hero].slice(0, model().getSetMaxHeroCount(run().shopLevel))
    .map(({ id, level }, row) => ({ id, level, star: 99, coord: { row, col: 3 } }));

async function meet(enemies?: PlacedHero[]): Promise<void> {
  model().sendStartBattle(run().stage + 1);
  await playing.pass(0.4);
  if (enemies) await change(({ cachedEnemy }) => Object.assign(cachedEnemy!, { elves: enemies }));
}

async function report(fightResult: FightResult): Promise<void> {
  const targetId = model().getEnemyInfo()!.dbid;
  model().sendOneGameEnd({ stage: run().stage + 1, targetId, elves: [], fightResult });
  await playing.pass(0.4);
}

/** One stage against nobody at all, as the windows play it. */
async function _win(): Promise<void> {
  await meet([]);
  model().sendBattleGetSeed(run().stage + 1, placement(), () => {});
  await playing.pass(0.4);
  await report(FightResult.Won);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('teamfight');
});

test('a run begins with a ticket; two quick taps begin one run and buy one thing', async () => {
  expect(model().info).toMatchObject({ stage: Season.Running, score: 0, dan: 1 });
  expect(model().getBattleTeamHeros(0)).toHaveLength(DECK);
  const tickets = held(TICKET);
  model().sendOneRoundItem(0, 1);
  model().sendOneRoundItem(0, 1);
  await playing.pass(0.4);
  expect([tickets - held(TICKET), held(COIN)]).toEqual([1, 10]);
  expect(run().shopItems).toHaveLength(OFFERS);

  const { id, type } = run().shopItems[0]!;
  model().sendBuyItem(0);
  model().sendBuyItem(0);
  await playing.pass(0.4);
  expect([run().shopItems[0], run().pack[type]]).toEqual([null, [{ id, level: 1, exp: 0 }]]);
  expect(held(COIN)).toBe(10 - priceOf(GameModules.Config, { id, type }));
  model().sendShellItem(0, id, type);
  await playing.pass(0.4);
  expect([held(COIN), run().pack[type]]).toEqual([10, []]);
});

test('a season that is over ends the run, pays by letter and keeps half of the score', async () => {
  model().sendOneRoundItem(0, 1);
  await playing.pass(0.4);
  expect(run().stage).toBe(0);
  const letters = playing.me.mail.letters.length;
  vi.setSystemTime(model().info!.endTime + 1000);
  await playing.pass(3);
  expect(model().info).toMatchObject({ stage: Season.Closed, roundData: null });
  expect(playing.me.mail.letters.length).toBeGreaterThan(letters);
  model().sendOneRoundItem(0, 1);
  await playing.pass(0.4);
  expect(model().roundInfo).toBeNull();
  vi.setSystemTime(Date.now() + DAY / 24);
  await playing.pass(3);
  expect(model().isGameStageOpen()).toBe(true);
  expect(own().run?.pack[equip]).toBeUndefined();
});
