import { Item } from '../../src/core/ids';
import type { RequestName } from '../../src/net/protocol/messages';
import { boards } from '../boards';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { fate } from '../fate';
import { countOf, take } from '../items/counts';
import { TestPlayer } from './TestPlayer';

const ALL = -1;
const LEVEL_FUND = 101;
const [EGG, HERO_INCENSE, ORB_LAMP] = [24, 80, 200];

/** What players do soon after a system opens: take the first rewards and place what they own. */
const firstSteps: [name: RequestName, fields: (player: Player) => object[]][] = [
  ['unlockReward', ({ unlock }) => [{ ids: unlock.unlocked }]],
  ['readMail', ({ mail }) => [{ handles: mail.letters.map(({ handle }) => handle) }]],
  ['takeMail', ({ mail }) => [{ handles: mail.letters.map(({ handle }) => handle) }]],
  ['changeBirth', () => [{ month: 5, day: 20 }]],
  ['commentGift', () => [{}]],
  ['activityOperate', () => [{ id: LEVEL_FUND, module: 0, index: 0, param: 0 }]],
  ['petBook', () => [{ id: ALL }]],
  ['petSoulSet', ({ pets, petSouls }) => [{ id: petSouls.souls[0].id, uid: pets.pets[0].uid }]],
  ['petSoulBook', () => [{ id: ALL }]],
  [
    'valhallaEquip',
    ({ valhalla }) => {
      const uids = valhalla.valhalla.map(({ uid }) => uid);
      return [{ plan: 0, uids, slots: uids.map((_, slot) => slot) }];
    },
  ],
  ['valhallaBook', () => [{ id: ALL }]],
  ['bloodlineBook', () => [{}]],
  ['elfSet', ({ elves }) => [{ id: elves.owned[0].id, slot: 1 }]],
  ['elfBook', () => [{}]],
  ['orbSet', ({ orbs }) => orbs.orbs.map(({ id }, slot) => ({ id, slot }))],
  ['orbAtlas', ({ orbs }) => orbs.orbs.map(({ id }) => ({ id }))],
];

/** Materials from the first rewards. Players use them at once. */
const spent = [Item.Gold, Item.Feather, Item.SpiritDew, Item.PetEgg, EGG, HERO_INCENSE, ORB_LAMP];

/**
 * Lets the player of an account rise to a level (45 or more) and settle in all systems that it opens, before a client logs in. Only what each
 * day brings is left to do.
 */
export async function settle(server: Server, account: string, level: number): Promise<void> {
  const player = await TestPlayer.enter(server, account);
  server.accounts.named(account)!.isGM = true;
  player.ask('gmLine', { cmd: `level ${level}` });
  // Repeat the steps, because some systems need the results of others.
  for (let round = 0; round < 3; round++)
    for (const id of Object.keys(server.tables.SystemConfig!)) player.ask('unlockSystem', { id: Number(id) });
  for (const [name, fields] of firstSteps) for (const each of fields(player.player)) player.ask(name, each);
  server.step(player.player.id, (context) => {
    for (const feature of [boards, fate]) feature.settle?.(context, () => 0);
    const left = spent.map((id) => ({ id, count: countOf(context, id) }));
    take(context, left);
  });
}
