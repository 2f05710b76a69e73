import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { DoubleTowerBattleLayer } from './battle/layer/DoubleTowerBattleLayer';
import { RANKED_BATTLE } from './constants';
import { DoubleTowerRankSettlementView } from './ladder/DoubleTowerRankSettlementView';
import { DoubleTowerSettlementView } from './ladder/DoubleTowerSettlementView';
import { DoubleTowerMainPanel } from './lineup/DoubleTowerMainPanel';
import { DoubleTowerBattleMatchingPanel } from './matching/DoubleTowerBattleMatchingPanel';
import { DoubleTowerStartBattlePanel, DoubleTowerStartRankBattlePanel } from './matching/starts';

let playing: Playing;
const views = () => GameModules.ViewManager;
const model = () => GameModules.DoubleTowerModel;
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const own = () => playing.me.doubleTower;

/** Lets the battle go on for a while, then one side loses its ship. */
async function fight(loser: 1 | 2, seconds = 15): Promise<void> {
  await playing.pass(seconds);
  const battle = DoubleTowerBattleLayer.Instance!.battle;
  battle.entities.GetChariotEntity(loser).SetNowHp(0, 0);
  await playing.pass(3);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 42');
  await playing.gm('heroes 30');
  await playing.gm('doubletower');
  await playing.pass(2);
});

beforeEach(async () => {
  views().closeAll();
  await playing.pass(0.5);
});

test('from the entrance through a normal battle to the reward', async () => {
  const panel = views().open(DoubleTowerMainPanel)!;
  await playing.pass(1);
  tap(panel.matchBtn);
  await playing.pass(1);
  tap(views().getView(DoubleTowerStartBattlePanel)!.battleBtn);
  await playing.pass(12);
  expect([isOpen('DoubleTowerBattleLayer'), model().getEnemyName().length > 0]).toEqual([true, true]);
  await fight(2);
  const settlement = views().getView(DoubleTowerSettlementView)!;
  const [reward] = GameModules.Config.DoubleTowerBaseConfig!.battleWinRewards;
  const before = held(reward.id);
  for (let i = 0; i < 2; i++) tap(settlement.certainBtn);
  await playing.pass(1);
  expect(held(reward.id) - before).toBe(reward.count);
  expect([own().wins, own().prize, isOpen('DoubleTowerBattleLayer')]).toEqual([1, 0, false]);
});

test('a ranked victory brings a star, a defeat takes it; each costs its tickets', async () => {
  await playing.gm('doubletower 4');
  for (const [loser, point] of [
    [2, 5],
    [1, 4],
  ] as const) {
    const tickets = held(Item.DoubleTowerTicket);
    const start = views().open(DoubleTowerStartRankBattlePanel)!;
    await playing.pass(1);
    tap(start.battleBtn);
    await playing.pass(12);
    await fight(loser);
    expect([model().myPoint, held(Item.DoubleTowerTicket)]).toEqual([point, tickets - 1]);
    tap(views().getView(DoubleTowerRankSettlementView)!.certainBtn);
    await playing.pass(1);
    expect(isOpen('DoubleTowerBattleLayer')).toBe(false);
  }
});

test('a match whose answer is lost is fought later, without new tickets', async () => {
  const tickets = held(Item.DoubleTowerTicket);
  views().open(DoubleTowerBattleMatchingPanel, RANKED_BATTLE);
  await playing.pass(1);
  // The match is made behind the player's back.
  model().sendDoubleTowerRankBattle(1, 1);
  views().closeAll();
  await playing.pass(1);
  const { dbid } = own().match!.info;
  expect(held(Item.DoubleTowerTicket)).toBe(tickets - 1);
  views().open(DoubleTowerBattleMatchingPanel, RANKED_BATTLE);
  await playing.pass(10);
  expect([own().match!.info.dbid, held(Item.DoubleTowerTicket)]).toEqual([dbid, tickets - 1]);
  await fight(2);
  expect(own().match).toBeNull();
});

test('a duel that is given up ends with its result', async () => {
  const outbound = [{ id: model().GetBattleTeamHeros()[0], level: 3 }];
  model().startDuelBattle({ name: 'Ann', point: 4, outbound, formationSkill: {} });
  await playing.pass(5);
  const ask = vi.spyOn(UserWarn.ins(), 'showWarnLabel').mockImplementation((_text, yes) => void yes?.func?.());
  // Without pictures the button has no size.
  DoubleTowerBattleLayer.Instance!.askToQuit();
  ask.mockRestore();
  await playing.pass(1);
  expect([isOpen('DoubleTowerDuelSettlementView'), isOpen('DoubleTowerBattleLayer')]).toEqual([true, false]);
});

test('a hero takes the place of another one; the same person cannot stand there twice', async () => {
  const [first, second, ...others] = model().GetBattleTeamHeros();
  model().ChangeBattleHeroPos(first, second);
  await playing.pass(0.5);
  expect(own().lineups[1]).toEqual([second, first, ...others]);
  const rows = GameModules.Config.DoubleTowerHeroConfig!;
  const free = model()
    .GetHaveHeroIds()
    .find((id) => !own().lineups[1].some((other) => rows[other]!.group === rows[id]?.group))!;
  model().ExchangeBattleHero(free, first);
  await playing.pass(0.5);
  expect([own().lineups[1][1], model().IsCanExchange(free, 0), model().IsCanExchange(first, 1)]).toEqual([
    free,
    false,
    true,
  ]);
  // The server refuses whom the player does not have, and the line-up is as before.
  model().sendDoubleTowerOutbound(1, [model().GetLockHeroIds()[0]]);
  await playing.pass(1);
  expect(model().GetBattleTeamHeros()).toEqual([second, free, ...others]);
});
