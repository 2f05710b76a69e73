/*
 * Plays the visits to guild, farm, mine and lake, and joins them with the homeland in a table from
 * system to function. A caller can thus pick the visits by the systems a player has unlocked. The
 * functions share only `me`: they read the player's state, send requests, and read the state again
 * where a request may have changed it.
 */
import { gridOfRecord } from '../../sandbox/mine/shaft';
import { FightType } from '../../src/battle/fight/fightKinds';
import { Item, System } from '../../src/core/ids';
import { nextStep } from '../../src/modes/mine/automation';
import { topOf } from '../../src/modes/mine/rules';
import type { MineTables } from '../../src/modes/mine/tables';
import { fight } from './fights';
import type { Gamer } from './Gamer';
import { visitHome } from './home';

const SEEDS = [29, 30, 31, 32, 33];
/** What happens to a caught fish, in the order in which the player tries it: kept, delivered, released. */
const DEALS = [0, 1, 2];

function visitGuild(me: Gamer): void {
  // Asks the server each time, because an application may have been accepted meanwhile. A missing
  // or empty list means no membership.
  const isMember = () => !!me.ask('guildMembers', {}, 0)?.members?.length;
  if (!isMember())
    for (const { id } of me.ask('guildList', {}, 0)?.guilds ?? []) {
      // Applies to one guild after another and stops once a member list arrives.
      me.ask('guildApply', { id });
      if (isMember()) break;
    }
  if (!isMember()) return;
  // Only the first donations are free of jade.
  me.repeat(3, () => {
    // Remembers the jade before donating. If it goes 100, 100, 80, the donation that cost 20 is
    // still made, but its callback yields false.
    const jade = me.count(Item.Jade);
    return me.ask('guildDonate', {}, 1, 'daily: donation') && me.count(Item.Jade) === jade;
  });
  me.ask('guildBless', {}, 1, 'daily: blessing');
  me.ask('guildBlessReward', {}, 1, 'daily: reward of the blessing');
  me.ask('guildAssistAll');
  me.ask('guildHuntingAssist', {}, 1, 'daily: cheer');
  me.ask('guildChat', { str: '大家好', reply: null });
  // Only undefined counts as no fight; a result of false does not.
  me.repeat(5, () => fight(me, FightType.GuildBoss) !== undefined);
  me.ask('guildHuntingReward');
}

function visitFarm(me: Gamer): void {
  me.ask('landCheck', {}, 0);
  me.ask('landOfflineReward');
  me.ask('landHarvest');
  // For each block, tries the seeds in order until one that the player owns is accepted.
  for (const { index } of [...me.player.land.blocks])
    SEEDS.some((itemId) => me.count(itemId) && me.ask('landPlant', { itemId, index }));
  for (const index of [1, 2, 3]) me.ask('landBuild', { index });
  me.ask('landCookReward', { index: 0, cache: false });
  me.ask('landCook', { index: 0 });
  for (const { playerinfo } of me.ask('landNeighbors', {}, 0)?.neighbors.neighbors ?? []) {
    const { dbid } = playerinfo;
    const blocks: { index: number }[] = me.ask('landDetail', { dbid }, 0)?.blockInfo ?? [];
    // Takes from at most one block of each neighbor: the first accepted request ends the search.
    blocks.some(({ index }) => me.ask('landRob', { dbid, index, count: 1, cache: false }));
  }
}

function visitMine(me: Gamer): void {
  const tables = me.tables as unknown as MineTables;
  me.ask('mineStart', {}, 0);
  me.repeat(60, () => {
    const { mine } = me.player;
    // Rebuilt for every step, because digging changes the depth, the position and the blocks that
    // `nextStep` decides on.
    const shaft = {
      grid: gridOfRecord(mine, tables),
      player: { meter: mine.playerMeter, col: mine.playerCol },
      meter: mine.meter,
      top: topOf(tables.MineBlockConfig, mine.blocks),
      levelTop: tables.MineLevelConfig[mine.levelId]!.topMeter,
      finish: mine.finish,
    };
    const noTools = { mine_auto_use_item_58: false, mine_auto_use_item_59: false };
    const step = nextStep(shaft, (id) => me.count(id), noTools, tables.MineBaseConfig);
    if (step.kind === 'leave') return me.ask('mineFinish', { path: step.path });
    if (step.kind === 'stop') return false;
    const reply = me.ask('mineDig', { ...step.target, itemId: step.itemId, path: step.path }, 2);
    const events: { uid: number }[] = reply?.events ?? [];
    // Answers every event of the dig with choice 0; both lists need the same length and order.
    if (events.length) me.ask('mineEvent', { uids: events.map(({ uid }) => uid), choices: events.map(() => 0) });
    return reply;
  });
}

function visitLake(me: Gamer): void {
  const { fishing } = me.player;
  // Read anew at each call, since a deal can remove fish from the result.
  const caught = () => fishing.fishResult.fishInfos.map(({ uid }) => uid);
  me.ask('fishMapEnter');
  me.repeat(15, () => {
    // Each deal gets only the fish that the previous ones left over. With none left, nothing is
    // sent.
    for (const deal of DEALS) if (caught().length) me.ask('fishDeal', { dealMap: { [deal]: caught() }, auto: 0 }, 0);
    // Turns the remaining milliseconds into seconds: 4500 ms become 4.5. A time already past gives
    // 0 instead of a negative wait.
    me.wait(Math.max(0, fishing.fishResult.time - me.now) / 1000);
    return me.ask('fishCast', { count: 3 });
  });
  for (let index = 0; index < 5; index++) me.ask('fishOrderReward', { index });
  for (const part of ['rodUp', 'raftUp'] as const) me.repeat(10, () => me.ask(part, { upgradeAll: true }));
  // Leaves the map that was entered above, after the rewards and upgrades.
  me.ask('fishMapLeave', {}, 0);
}

/** What the player does in the places where he owns or gathers something. */
export const places: { [system in System]?: (me: Gamer) => void } = {
  [System.Guild]: visitGuild,
  [System.Farm]: visitFarm,
  [System.Mine]: visitMine,
  [System.Fishing]: visitLake,
  [System.Homeland]: visitHome,
};
