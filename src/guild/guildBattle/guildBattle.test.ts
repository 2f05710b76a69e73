/*
 * Plays guild battles against the server started with the game: a test pushes messages, sends
 * commands or taps buttons, lets game time pass, then compares the model and the windows. The
 * first test feeds hand-made states and logs to the model, and the second goes through a whole
 * attack. One game serves the whole file and is not reset, so order matters: the third test needs
 * the battle and the line-up window that the second leaves behind.
 */
import { beforeAll, expect, test } from 'vitest';
import { peopleOf } from '../../../sandbox/bots/people';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow } from '../../ui/windows';
import { AllianceGuildBattlePanel } from './AllianceGuildBattlePanel';
import { GuildBattleCompMainWin } from './GuildBattleCompMainWin';
import { type GuildBattleHeroInfoCell, GuildBattleHeroInfoWin } from './GuildBattleHeroInfoWin';
import { GuildBattleSettlementPanel } from './GuildBattleSettlementPanel';
import type { AttackLog, BattleGuild, BattleState } from './messages';
import { Phase } from './rules';

let game: Playing;
const info = () => GameModules.AllianceModel.guildBattleInfo;
const view = <T extends object>(type: new () => T): T => GameModules.ViewManager.getView(type as never) as T;

beforeAll(async () => {
  game = await startPlaying();
  registry.get('MainPanelHelper')!.isShow = () => true;
});

/**
 * Rank 2 comes before rank 1, so a model that does not sort the defenders fails the test. guild(2)
 * holds '2-2-x' and '1-2-x', ids without the 24 characters of a player's, so they count as robots.
 */
const guild = (id: number): BattleGuild => ({
  summary: { id, name: `${id}`, icon: 0, serverName: 'S' },
  score: 100,
  star: 0,
  playerList: [2, 1].map((rank) => {
    const person = { name: 'P', star: 0, power: 1, level: 1, avatar: 0 };
    return { ...person, dbid: `${rank}-${id}-x`, rank };
  }),
});
/**
 * A won attack unless `more` says otherwise, since its fields are spread last. The defender
 * belongs to the other guild: 3 - 1 = 2 and 3 - 2 = 1.
 */
const log = (more: Partial<AttackLog> = {}, from = 1, target = '1-2-x'): AttackLog => ({
  atkPlayerInfo: { dbid: 'a', guildId: from, name: 'A' },
  defPlayerInfo: { dbid: target, guildId: 3 - from, name: '' },
  isWin: true,
  addStar: 0,
  time: 0,
  ...more,
});

test('attack logs received before and after the state of the battle update stars, defences and attacks', async () => {
  const told = async (...logs: AttackLog[]) => {
    game.server.step(game.me.id, ({ push }) => {
      for (const data of logs) push('guildBattleLog', { data });
    });
    await game.pass(0.5);
  };
  await told(log({ addStar: 2 }));
  // There is no defender to update before the state arrives, but the log must be kept.
  expect([info().loglist.length, info().myGuild]).toEqual([1, undefined]);

  const failed = { isWin: false };
  const state: BattleState = {
    status: Phase.Battle,
    endTime: 1500,
    seasonEndTime: 2000,
    atkCount: 1,
    battleGuildId: 1,
    myGuild: guild(1),
    enemyGuild: guild(2),
    loglist: [log({ ...failed, time: 1 }), log({ ...failed, time: 5 }), log({}, 2, '2-1-x')],
    curBattleRank: [],
  };
  // The same robot defends both guilds.
  state.myGuild!.playerList.push({ ...state.enemyGuild!.playerList.find(({ dbid }) => dbid === '1-2-x')!, rank: 9 });
  game.server.step(game.me.id, ({ push }) => push('guildBattle', state));
  await game.pass(0.5);
  const [first] = info().enemyGuild!.playerList;
  // 1500 ms become 2 s, one attack made leaves two, rank 1 has moved to the front, and the two
  // lost attacks on '1-2-x' are its two defences.
  expect([info().endTime, info().surplusAtkCount, first.rank, first.protectCount]).toEqual([2, 2, 1, 2]);
  // Latest first, and without the win by guild 2. The log received before the state is gone, too.
  expect(info().myGuildLog.map(({ time }) => time)).toEqual([5, 1]);

  const me = { dbid: GameModules.ActorModel.actorID, guildId: 1, name: 'me' };
  await told(log({ ...failed, atkPlayerInfo: me }), log({ addStar: 2 }), log({ addStar: 1 }, 2, '1-1-x'));
  // The lost attack raises the defences from 2 to 3. The first win takes 2 stars for the own
  // guild, the second gives guild 2 its 1 star.
  expect([first.protectCount, first.star, info().myGuild!.star, info().enemyGuild!.star]).toEqual([3, 2, 2, 1]);
  // This copy has the same id but keeps its stars, so a defender must be looked up in the attacked
  // guild.
  expect(info().myGuild!.playerList.at(-1)).toMatchObject({ dbid: first.dbid, star: 0 });
  expect([info().surplusAtkCount, info().broadCastLog.length, info().myGuildLog.length]).toEqual([1, 2, 4]);
  await told(log({ ...failed, time: 5 }));
  expect([first.protectCount, info().myGuildLog.length], 'the state contained this attack').toEqual([3, 4]);
});

test('a player attacks from the line-up, sees the result and returns to the line-up', async () => {
  for (const line of ['level 80', 'guild 云游', 'guildBattle 2']) await game.gm(line);
  const [best] = [...peopleOf(game.server, game.server.newestWorld)].sort((a, b) => b.power - a.power);
  // With the strongest person's equipment and role, the player can win the fight below. The clone
  // keeps the two records from sharing objects.
  const { equip, role } = structuredClone(best.record);
  game.server.step(game.me.id, ({ player }) => void Object.assign(player, { equip, role }));
  await game.pass(1);
  openWindow('AllianceGuildBattlePanel');
  await game.pass(0.5);
  const entry = view(AllianceGuildBattlePanel);
  expect([entry.battleBtn.visible, entry.versusGroup.visible, entry.tipGroup.visible]).toEqual([true, true, false]);
  tap(entry.battleBtn);
  await game.pass(1);
  const camps = view(GuildBattleCompMainWin).commonWin;
  expect([isOpen('GuildBattleCompMainWin'), camps.GetSelectedIndex()]).toEqual([true, 1]);
  camps.SetTabIndex(0);
  await game.pass(0.5);
  expect(camps.titleGroup!.visible, 'the title is hidden to make space for the news').toBe(false);

  const serverData = info().enemyGuild!.playerList.at(-1)!;
  openWindow('GuildBattleHeroInfoWin', { serverData, isSelf: false, isPlayAnim: true });
  await game.pass(0.5);
  const attack = () => tap((view(GuildBattleHeroInfoWin).list.children[0] as GuildBattleHeroInfoCell).attackBtn);
  // A refusal changes nothing, and the player can try again.
  game.server.trouble = { startFight: 'refused' };
  attack();
  await game.pass(1);
  expect([isOpen('GuildBattleHeroInfoWin'), info().surplusAtkCount]).toEqual([true, 3]);
  game.server.trouble = {};
  // Two quick taps must start one fight: the remaining attacks fall from 3 to 2, not to 1.
  attack();
  attack();
  await game.pass(1);
  expect([isOpen('GuildBattleHeroInfoWin'), isOpen('BattleWin'), info().surplusAtkCount]).toEqual([false, true, 2]);

  // The fight can be finished early only after it has a round; until then even the raid may be
  // missing.
  while (!GameModules.RaidMgr.mBattleRaid?.round) await game.pass(0.5);
  GameModules.RaidMgr.mBattleRaid.FinishBattle();
  await game.pass(1);
  const end = view(GuildBattleSettlementPanel);
  const own = info().loglist.find(({ atkPlayerInfo }) => atkPlayerInfo.dbid === GameModules.ActorModel.actorID)!;
  expect([own.isWin, end.groupReward.visible, end.starList.numChildren]).toEqual([true, true, own.addStar]);
  tap(end.confirmBtn);
  await game.pass(1);
  expect([isOpen('BattleWin'), isOpen('GuildBattleCompMainWin')]).toEqual([false, true]);
});

test('won attacks are announced above the line-ups; after a lost one the following news wait for further ones', async () => {
  const { marqueeGroup: news } = view(GuildBattleCompMainWin);
  const own = info().myGuild!.summary.id;
  const push = (...wins: boolean[]) =>
    game.server.step(game.me.id, (context) => {
      for (const isWin of wins) context.push('guildBattleLog', { data: log({ isWin, addStar: isWin ? 1 : 0 }, own) });
    });
  // Earlier attacks are announced first.
  while (news.numChildren) await game.pass(1);
  info().broadCastLog.length = 0;
  push(true, false, true);
  await game.pass(2);
  expect([news.numChildren, info().broadCastLog.length]).toEqual([1, 2]);
  await game.pass(20);
  // The first win has left the screen, and the lost attack has left the queue without staying on
  // it. The last win is still queued until a further log arrives.
  expect([news.numChildren, info().broadCastLog.length]).toEqual([0, 1]);
  push(true);
  await game.pass(2);
  expect(news.numChildren).toBe(1);
});
