/*
 * Plays arena fights through the client's models against a sandbox server and compares what the
 * client knows with the server's own records. One game, `playing`, is started once and shared, so
 * scores, spent tickets, the fight log and resting opponents carry over from test to test. Replies
 * need time to arrive, so a request is followed by `playing.pass` before its effect is read. The
 * last test starts a server of its own for two new players.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { slots } from '../../content/main/equipment';
import { FightType } from '../../src/battle/fight/fightKinds';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { type ArenaChallengeItem, ArenaChallengeView } from '../../src/modes/arena/ArenaChallengeView';
import { ArenaRefusal, type Opponent, Revenge } from '../../src/modes/arena/messages';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { isOpen, openWindow } from '../../src/ui/windows';
import { peopleOf } from '../bots/people';
import { chanceFrom } from '../chance';
import { DAY } from '../core/days';
import { makePiece } from '../equip/pieces';
import { give } from '../items/counts';
import { scoresOf } from '../ladders';
import { startInProcess } from '../testing/inProcess';
import { type Playing, startPlaying } from '../testing/playing';
import { TestPlayer } from '../testing/TestPlayer';

const TICKET = 10;
let playing: Playing;
const model = () => GameModules.ArenaModel;
const tickets = () => GameModules.ItemModel.GetItemCount(TICKET);
/**
 * Reads the server's record, while `model()` gives the client's view of it. It is a function
 * because `playing` is set only in `beforeAll`.
 */
const state = () => playing.me.arenas.arena!;

async function opponents(): Promise<Opponent[]> {
  model().requestGetChallengeList();
  await playing.pass(1);
  return model().getChallengeList();
}

/**
 * `enemy` is an opponent's dbid for a challenge, but the uid of a log entry for a revenge. The
 * first pass brings the server's answer, the second the result after the battle. A refused fight
 * may leave no battle to finish, hence the `?.`.
 */
async function fight(enemy: string, type = FightType.Arena): Promise<void> {
  GameModules.RaidInfoModel.sendStartFight(type, enemy);
  await playing.pass(1);
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
}

/**
 * Changes the equipment on the server, where the fights are worked out. The constant 0.5 in place
 * of chance gives the same pieces in each run. Quality 7 at level 60 is meant for winning, quality
 * 1 at level 1 for losing.
 */
const strengthen = (quality: number, level: number) =>
  playing.server.step(playing.me.id, ({ player }) => {
    player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, level, quality, slot + 1));
  });

// Both systems must be unlocked, since `begin` on the server refuses fights in a closed arena. The
// 50 tickets have to last for all tests that use `playing`.
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 40');
  playing.server.step(playing.me.id, (context) => {
    context.player.unlock.unlocked.push(System.Arena, System.CrossArena);
    give(context, [{ id: TICKET, count: 50 }]);
  });
  await playing.pass(1);
});
// Undoes what an earlier test may have left behind: simulated faults, open windows and weak
// equipment.
beforeEach(async () => {
  playing.server.trouble = {};
  GameModules.ViewManager.closeAllPopUp();
  strengthen(7, 60);
  await playing.pass(1);
});

test('a fight costs a ticket, changes both scores and brings new opponents', async () => {
  openWindow('ArenaRankView');
  openWindow('ArenaChallengeView');
  await opponents();
  const rows = GameModules.ViewManager.getView(ArenaChallengeView)!.list.children as ArenaChallengeItem[];
  expect(
    rows.some(({ player }) => player.playerName.data?.myJob === GameModules.RoleModel.kungfuId),
    'names show who has the advantage',
  ).toBe(true);
  // An opponent for whom the server finds no entry comes as a bare dbid, so a name marks one with
  // full data.
  const { dbid, score = 0 } = model()
    .getChallengeList()
    .find(({ name }) => name)!;
  const [before, held] = [model().getSlefScore(), tickets()];
  await fight(dbid);
  expect(isOpen('ArenaChallengeView')).toBe(false);
  const gain = model().getSlefScore() - before;
  expect(gain).toBeGreaterThan(0);
  expect([tickets(), isOpen('ArenaRankView'), isOpen('BattleSettlementView')]).toEqual([held - 1, true, true]);
  // An attack by the player himself gets uid 0, as only a lost defence is numbered for revenge.
  expect(playing.me.arenas.arena!.log.at(-1)).toMatchObject({ dbid, score: gain, uid: 0 });
  // A fight moves points from one side to the other: with a gain of 15, an opponent at 1200 drops
  // to 1185. The server sends only the first 20 places, so he may not be in the list, and the
  // fallback then takes the place of his score.
  const there = model()
    .getRankList()
    .find((one) => one.dbid === dbid);
  expect(there?.score ?? score - gain).toBe(score - gain);
  // The server sends rank 0 for a player who has no place in the standings.
  expect(model().getSlefRank()).toBeGreaterThan(0);
});

test('attacking an opponent who is no longer offered costs no ticket and shows the new list', async () => {
  const [{ dbid }] = await opponents();
  playing.server.step(playing.me.id, ({ player }) => {
    // With an empty list, `challenge` refuses before it takes a ticket, and `opponentsOf` draws
    // new opponents for that same reply.
    player.arenas.arena!.offered = [];
  });
  const tip = vi.spyOn(GameModules.UserTips, 'showTips');
  const held = tickets();
  await fight(dbid);
  expect([tickets(), tip.mock.calls.length, isOpen('BattleSettlementView')]).toEqual([held, 1, false]);
  expect(
    model()
      .getChallengeList()
      .map((one) => one.dbid),
  ).toEqual(state().offered);
  tip.mockRestore();
});

test('an opponent who has beaten the player cannot be fought again at once; a missing answer changes nothing', async () => {
  strengthen(1, 1);
  playing.server.step(playing.me.id, ({ player, server }) => {
    // Offering only the person of the highest level, against the weakest pieces, is what makes the
    // player lose below.
    const strong = peopleOf(server, server.worldOf(player)).toSorted((a, b) => b.level - a.level)[0];
    player.arenas.arena!.offered = [strong.id];
  });
  const [{ dbid }] = await opponents();
  const before = model().getSlefScore();
  // The fault concerns `startFight` alone. It is cleared before the second attempt, which needs a
  // real answer to lower the score.
  playing.server.trouble = { startFight: 'silent' };
  await fight(dbid);
  await playing.pass(15);
  expect(model().getSlefScore()).toBe(before);
  playing.server.trouble = {};
  await fight(dbid);
  expect(model().getSlefScore()).toBeLessThan(before);
  const [again] = await opponents();
  // A loss draws no new opponents, so the same one is still first in the list, now with the end of
  // his rest in ms.
  expect(again.nextChallengeTime).toBeGreaterThan(Date.now());
  const held = tickets();
  await fight(dbid);
  expect(tickets()).toBe(held);
});

test('after a connection lost during a fight, score, tickets and opponents match the server', async () => {
  const [{ dbid }] = await opponents();
  // Does not use `fight`, which would finish the battle: the connection has to close before that.
  GameModules.RaidInfoModel.sendStartFight(FightType.Arena, dbid);
  await playing.pass(0.1);
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  const log = state().log.at(-1)!;
  expect(isOpen('BattleSettlementView')).toBe(false);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
  const { arena } = playing.me.arenas;
  // The fight may be won or lost, so the client is compared with the server's records and not with
  // fixed numbers.
  expect(
    model()
      .getChallengeList()
      .map((one) => one.dbid),
  ).toEqual(arena!.offered);
  expect(model().getLogList()!.at(-1)).toMatchObject({ dbid: log.dbid, score: log.score });
  expect(model().getSlefScore()).toBe(scoresOf(playing.context(), 'arena').of(playing.me.id));
  expect(tickets()).toBe(playing.me.items[TICKET]);
});

test('opponents attack the player, who can take revenge once', async () => {
  // Weak pieces let the attacker win. Only a lost defence gets a uid above 0 and can be avenged.
  strengthen(1, 1);
  await playing.gm('arenaVisit');
  const log = model().getLogList()!.at(-1)!;
  expect([log.score < 0, log.uid > 0, log.revenge]).toEqual([true, true, Revenge.Open]);
  strengthen(7, 90);
  const before = model().getSlefScore();
  await fight(String(log.uid), FightType.ArenaRevenge);
  // `log` was fetched before the fight, so this also checks that the entry itself is updated.
  // Either outcome uses up the revenge, and the next attempt is refused without a ticket.
  expect(log.revenge).toBe(model().getSlefScore() > before ? Revenge.Won : Revenge.Lost);
  const held = tickets();
  await fight(String(log.uid), FightType.ArenaRevenge);
  expect(tickets()).toBe(held);
  const known = model().getLogList()!.length;
  // The server keeps 30 entries, so these attacks push all older ones out of its log, while the
  // client's list grows by 30.
  for (let i = 0; i < 30; i++) GameModules.SendGM('arenaVisit');
  await playing.pass(1);
  expect(model().getLogList()!.length, 'each fight only adds its entry').toBe(known + 30);
  // The server no longer finds this uid and refuses. Its refusal carries the log, which replaces
  // the longer list of the client.
  await fight(String(log.uid), FightType.ArenaRevenge);
  const uids = model()
    .getLogList()!
    .map(({ uid }) => uid);
  expect(uids, 'after a refusal the list of the server').toEqual(playing.me.arenas.arena!.log.map(({ uid }) => uid));
});

test('a refresh brings other opponents and starts a cooldown', async () => {
  const before = await opponents();
  model().requestRefreshChllengeList();
  await playing.pass(1);
  const after = model().getChallengeList();
  const known = before.map(({ dbid }) => dbid);
  expect(after.filter(({ dbid }) => known.includes(dbid))).toEqual([]);
  expect(model().getChllengeRefreshTime()).toBeGreaterThan(Date.now() / 1000);
  // This second request falls within the 30 seconds of the cooldown, so the list must stay as it
  // was.
  model().requestRefreshChllengeList();
  await playing.pass(1);
  expect(model().getChallengeList()).toEqual(after);
});

test('all worlds share one arena ranking, and each rank is rewarded on the next day', async () => {
  const { CrossArenaModel: cross } = GameModules;
  // The shared ranking covers the worlds that exist, so a second one is needed to find two server
  // ids in it.
  playing.server.openWorld(2);
  cross.requestRankInfo();
  cross.requestGetChallengeList();
  await playing.pass(1);
  expect(new Set(cross.getRankList().map(({ serverId }) => serverId)).size).toBe(2);
  await fight(cross.getChallengeList()[0].dbid, FightType.CrossArena);
  // Players start at 1000, and a win or a loss moves the score away from that.
  expect(cross.getSlefScore()).not.toBe(1000);
  const letters = () => playing.me.mail.letters.map(({ title }) => title);
  expect(letters()).not.toContain('跨服论剑每日奖励');
  // Rewards are paid once per calendar day, so moving the clock by a day makes the next ones due.
  vi.setSystemTime(Date.now() + DAY);
  await playing.pass(2);
  expect(letters()).toEqual(expect.arrayContaining(['武道大会每日奖励', '跨服论剑每日奖励']));
});

test('two players who beat the same opponent in turn both change his score', async () => {
  const server = startInProcess({ tables: playing.server.tables, random: chanceFrom(3) });
  const [ann, ben] = [await TestPlayer.enter(server, 'ann'), await TestPlayer.enter(server, 'ben')];
  const rival = peopleOf(server, server.worldOf(ann.player)).toSorted((a, b) => a.level - b.level)[0];
  const fights = [ann, ben].map((one) => {
    server.step(one.player.id, (context) => {
      const { player } = context;
      player.level = 60;
      player.unlock.unlocked.push(System.Arena);
      player.arenas.arena!.offered = [rival.id];
      player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, 60, 7, slot + 1));
      give(context, [{ id: TICKET, count: 5 }]);
    });
    // Returns a function instead of fighting at once, so that both players are offered the rival
    // before the first fight begins.
    return () => one.ask('startFight', { type: FightType.Arena, enemyid: rival.id, index: 0 });
  });
  const [first, second] = fights.map((begin) => begin());
  // The second fight starts from the score that the first one left. If the rival falls from 1100
  // to 1080 and Ben then gains 19, the rival ends at 1061.
  expect(second.enemyscore).toBe(first.enemyscore - second.scorechange);
  // The beaten opponent is no longer offered.
  expect(fights[0]().result).toBe(ArenaRefusal.Gone);
  expect([first.score, second.score]).toEqual([1000 + first.scorechange, 1000 + second.scorechange]);
});
