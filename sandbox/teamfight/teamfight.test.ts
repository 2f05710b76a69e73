import { beforeAll, expect, test, vi } from 'vitest';
import { GameModules } from '../../src/core/modules/GameModules';
import {
  COIN,
  DECK,
  FightResult,
  OFFERS,
  type Placed,
  priceOf,
  TeamFightEquipItemType,
  TICKET,
} from '../../src/modes/teamfight/run/rules';
import { type Playing, startPlaying } from '../playing';

const { hero } = TeamFightEquipItemType;
const DAY = 86_400_000;
let playing: Playing;
const model = () => GameModules.TeamFightModel;
const held = (id: number) => GameModules.ItemModel.GetItemCount(id);
const run = () => model().roundInfo!;
const placement = (): Placed[] =>
  run()
    .pack[hero].slice(0, model().getSetMaxHeroCount(run().shopLevel))
    .map(({ id, level }, row) => ({ id, level, star: 1, coord: { row, col: 3 } }));

/** One stage, as the windows play it. */
async function fight(fightResult = FightResult.Won): Promise<void> {
  const stage = run().stage + 1;
  model().sendStartBattle(stage);
  await playing.pass(0.4);
  const elves = placement();
  model().sendBattleGetSeed(stage, elves, () => {});
  await playing.pass(0.4);
  model().sendOneGameEnd({ stage, targetId: model().getEnemyInfo()!.dbid, elves, fightResult });
  await playing.pass(0.4);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('teamfight');
});

test('a run begins with a ticket, and its shop sells the heroes of the line-up', async () => {
  expect(model().info).toMatchObject({ stage: 1, score: 0, dan: 1 });
  expect(model().getBattleTeamHeros(0)).toHaveLength(DECK);
  const tickets = held(TICKET);
  model().sendOneRoundItem(0, 1);
  model().sendOneRoundItem(0, 1);
  await playing.pass(0.4);
  expect([tickets - held(TICKET), held(COIN)]).toEqual([1, 10]);
  expect(run().shopItems).toHaveLength(OFFERS);

  const [offer] = run().shopItems;
  model().sendBuyItem(0);
  model().sendBuyItem(0);
  await playing.pass(0.4);
  expect(run().shopItems[0]).toBeNull();
  expect(run().pack[offer!.type]).toEqual([{ id: offer!.id, level: 1, exp: 0 }]);
  const price = priceOf(GameModules.Config, offer!);
  expect(held(COIN)).toBe(10 - price);
  model().sendShellItem(0, offer!.id, offer!.type);
  await playing.pass(0.4);
  expect([held(COIN), run().pack[offer!.type]]).toEqual([10, []]);
});

test('three copies make a better one', async () => {
  const id = run().deck[0];
  playing.server.step(playing.me.id, ({ player }) => {
    player.teamFight.run!.shopItems = Array.from({ length: OFFERS }, () => ({ id, type: hero }));
  });
  await playing.gm(`give ${COIN} 50`);
  model().sendRefreshShop();
  playing.server.step(playing.me.id, ({ player }) => {
    player.teamFight.run!.shopItems = Array.from({ length: OFFERS }, () => ({ id, type: hero }));
  });
  await playing.pass(0.4);
});
