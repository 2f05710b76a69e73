/*
 * Plays each mode that has a preset row twice, once with weak and once with strong equipment, and
 * compares the health with which the players begin. enter builds Ann and Ben with two presets;
 * healthsWith selects one of them for the mode and runs the matching entry of fights, which
 * prepares the opponent and returns the record. The clock, the server and both players are shared
 * module state, so the test must set them before the fights run.
 */
import { expect, test } from 'vitest';
import { slots } from '../../content/main/equipment';
import { FightType } from '../../src/battle/fight/fightKinds';
import type { FightRecord } from '../../src/battle/record/types';
import { records, type Tables } from '../../src/core/config/rows';
import { Item, System } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import type { Context } from '../core/Context';
import { Server } from '../core/Server';
import { features } from '../features';
import { changed, placeOf } from '../guildBattle/state';
import { give } from '../items/counts';
import { placesOf } from '../ladders';
import { TestPlayer } from '../testing/TestPlayer';
import { makePiece } from './pieces';

const [MONDAY, TUESDAY] = ['2026-12-28T12:00:00+08:00', '2026-12-29T12:00:00+08:00'].map(Date.parse);
const TICKETS = [Item.ArenaTicket, 12, 180, 183];
const DUNGEON = 20_001;
let now = MONDAY;
let server: Server;
let ann: TestPlayer;
let ben: TestPlayer;

const change = (who: TestPlayer, step: (context: Context) => void) => server.step(who.player.id, step);
const start = (type: FightType, enemyid = '', index = 0): FightRecord =>
  ann.ask('startFight', { type, enemyid, index }).fightResult;

/** Lets Ann challenge Ben in an arena that offers opponents. */
function inArena(name: 'arena' | 'crossArena', type: FightType): FightRecord {
  // Set before each fight, so Ben is on offer again when the second preset is tried.
  change(ann, ({ player }) => Object.assign(player.arenas[name]!, { offered: [ben.player.id], resting: {} }));
  return start(type, ben.player.id);
}

/** Lets Ann challenge Ben for his place on a ladder. */
function onLadder(name: 'topCombat' | 'topArena', type: FightType): FightRecord {
  const [index] = ann.ask(`${name}Challenges`).challengeInfo.challengeList;
  // Ben takes the first place that Ann was offered, so her challenge at that index meets him.
  change(ben, (context) => placesOf(context, name).take(ben.player.id, index));
  const request = name === 'topArena' ? 'topArenaFight' : 'startFight';
  return ann.ask(request, { type, enemyid: ben.player.id, index }).fightResult;
}

/** Each mode with a preset of its own → a fight of Ann there, against Ben if players fight each other. */
const fights: Record<number, () => FightRecord> = {
  [System.Chapters]: () => start(FightType.Chapter),
  [System.BoxTower]: () => start(FightType.DemonBoss),
  [System.SwordParadise]: () => start(FightType.SwordParadise),
  [System.ClimbingTower]: () => start(FightType.Tower),
  [System.GuildHunt]: () => start(FightType.GuildBoss),
  [System.Arena]: () => inArena('arena', FightType.Arena),
  [System.CrossArena]: () => inArena('crossArena', FightType.CrossArena),
  [System.TopCombat]: () => onLadder('topCombat', FightType.TopCombat),
  [System.TopArena]: () => onLadder('topArena', FightType.TopArena),
  [System.GuildBattle]() {
    change(ann, (context) => {
      const { battle, own } = placeOf(context, ann.player.id)!;
      // The side with another summary id is the opposing guild. Ben is put first in its line so
      // that Ann's fight meets a player whose preset can be checked.
      changed(context, battle).sides.find(({ summary }) => summary.id !== own.summary.id)!.line[0] = ben.player.id;
    });
    return start(FightType.GuildBattle, ben.player.id, 1);
  },
  [System.Farm]() {
    const robber = { dbid: ben.player.id };
    change(ann, ({ player: { land } }) => {
      land.lost = {};
      // The block stays unfinished for another 1,000 seconds and names Ben as its robber, whose
      // dbid the request repeats.
      Object.assign(land.blocks[0], { rewardId: 1, finishTime: now + 1e6, robber });
    });
    return ann.ask('landFight', { index: ann.player.land.blocks[0].index, ...robber }).fightResult;
  },
  [System.Dungeon]() {
    for (const one of [ann, ben]) one.ask('enterMap', { mapId: DUNGEON });
    ann.ask('dungeonDuel', { launch: true, targetId: ben.player.id });
    ben.ask('dungeonAcceptDuel', { accept: true });
    for (const one of [ann, ben]) one.ask('dungeonFinishFight');
    // This record is taken from a push to Ann after both have finished, not from a reply.
    return ann.pushed('dungeonFight')[0].fightInfo.fightResult;
  },
};

/** A player whose second preset has much better equipment than the first. */
async function enter(name: string): Promise<TestPlayer> {
  const who = await TestPlayer.enter(server, name);
  change(who, (context) => {
    const { player } = context;
    Object.assign(player, { name, level: 60 });
    player.role.stage = 10;
    player.unlock.unlocked = Object.keys(context.tables.SystemConfig!).map(Number);
    // With a draw of 0.5 the random factor is 1, so attribute 1 of a piece is 759 at level 20 and
    // 2139 at level 60.
    for (const plan of [0, 1])
      player.equip.plans[plan] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, 20 + 40 * plan, 7, slot + 1));
    const tickets = TICKETS.map((id) => ({ id, count: 5 }));
    give(context, tickets);
  });
  // The farm is given at the next login.
  who.leave();
  return TestPlayer.enter(server, name);
}

/** Fights in a mode after both players have chosen a preset for it. Returns the health with which the players begin. */
function healthsWith(plan: number, mode: { id: number; system: number }): Record<string, number> {
  for (const one of [ann, ben]) one.ask('changeBattlePlan', { presetId: mode.id, plan });
  // Sides built from monster or robot tables carry no showInfo, so this leaves the players.
  const players = fights[mode.system]().entitys.filter(({ showInfo }) => showInfo);
  return Object.fromEntries(players.map(({ showInfo, maxHp }) => [showInfo!.name, maxHp!]));
}

test('players fight with the presets that they have chosen for the mode, also when they are attacked', async () => {
  const tables: Tables = builtTables();
  // The variable is read at each call, so assigning it later moves the server's clock.
  server = new Server({ features, tables, now: () => now, random: chanceFrom(1) });
  [ann, ben] = [await enter('安'), await enter('本')];
  const { guilds } = ann.ask('guildList');
  ann.ask('guildApply', { id: guilds.find(({ name }: { name: string }) => name === '听雨轩').id });
  // Ann has applied to a guild before this tick, and the next one comes a day later, still before
  // the first fight.
  server.game.tick();
  now = TUESDAY;
  server.game.tick();
  // A preset row without an entry in fights makes the test fail, so a new mode needs a fight here.
  for (const mode of records(tables.RaidPresetConfig)) {
    const [weak, strong] = [healthsWith(0, mode), healthsWith(1, mode)];
    // Without this check a record that lacks Ann could pass, since the loop below looks only at
    // the names it finds.
    expect(Object.keys(strong), `mode ${mode.system}`).toContain('安');
    for (const name of Object.keys(strong))
      expect(strong[name], `${name} in mode ${mode.system}`).toBeGreaterThan(1.2 * weak[name]);
  }
});
