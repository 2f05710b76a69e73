/*
 * Plays the auction house through real `Server` objects and checks who ends up with goods and
 * money. The first group controls the clock and uses a constant random value, so its three players
 * start each test with known purses and single bids can be followed by number. The last test lets
 * six players act at random on a disk that fails now and then, and restarts the server from the
 * same directory after each failure. It then compares totals of money, artifacts and other goods
 * with those taken at the start.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { records, type Tables } from '../../src/core/config/rows';
import { Item } from '../../src/core/ids';
import { SeededRandom } from '../../src/core/random/SeededRandom';
import { Unbid, Unlisted } from '../../src/guild/auction/messages';
import { ARTIFACT_TYPE, leastBid, Outcome, TICKET, waits } from '../../src/guild/auction/rules';
import { builtTables } from '../../tools/build/tables';
import { Server } from '../core/Server';
import { features } from '../features';
import { mortalDisk } from '../testing/mortalDisk';
import { TestPlayer } from '../testing/TestPlayer';
import { inStones, type Lot, lotsFor, lotsOf } from './house';
import { artifactsIn, artifactsOf, marksOf, moneyOf, thingsOf } from './ledger';

const [MINUTE, HOUR] = [60_000, 3_600_000];
/**
 * Nine in the morning at UTC+8. The times of day below count from here.
 */
const MORNING = Date.parse('2025-03-05T09:00:00+08:00');
/** Artifact of quality 6. */
const SWORD = 16_611;

let tables: Tables;
// Built once and shared, since the tables are the same for the tests in this file.
beforeAll(async () => {
  tables = builtTables();
});

const houseOf = (server: Server) => server.newestWorld.auction;
const lotsNow = (server: Server): Lot[] => lotsOf({ server, worldId: server.newestWorld.id });

/** Enters a player with jade and `count` artifacts. */
async function enter(server: Server, name: string, count = 6): Promise<TestPlayer> {
  const one = await TestPlayer.enter(server, name);
  // Players enter again after each restart of the last test. Whoever has 118 unlocked was set up
  // before, and giving him money and artifacts again would spoil the totals.
  if (one.player.unlock.unlocked.includes(118)) return one;
  server.step(one.player.id, ({ player }) => {
    Object.assign(player, { name, level: 40 });
    player.unlock.unlocked = [118, 209];
    Object.assign(player.items, { [Item.Jade]: 5000, [Item.Token]: 1000 });
  });
  // Each gift is worn at once and replaces the previous one in that preset. The first stays in the
  // other open presets, which it filled when it arrived, so those between the first and the last
  // are free to sell.
  for (let i = 0; i < count; i++)
    server.step(one.player.id, (context) => features.artifacts.gm!.artifact(context, `${SWORD}`));
  server.step(one.player.id, ({ player }) => {
    // Uids change with the owner, but this name travels along and is unique, so an artifact can be
    // recognised after a sale.
    for (const [i, artifact] of player.artifacts.artifacts.entries()) artifact.forgeName = `${name} ${i}`;
  });
  return one;
}

describe('the auction house', () => {
  let now: number;
  let server: Server;
  let ann: TestPlayer;
  let ben: TestPlayer;
  let cat: TestPlayer;
  // Takes the hour of the first day and may go past 24: 22 is 13 hours after `MORNING`, and 35 is
  // 11 o'clock on the next day. The tick lets the house act on the new time.
  const at = (hours: number) => {
    now = MORNING + (hours - 9) * HOUR;
    server.game.tick();
  };
  // In the order ann, ben, cat, which the expected lists below follow.
  const purses = () => [ann, ben, cat].map(({ player }) => player.items[Item.Token]);
  /** An artifact that can be sold. The first one belongs to an equipment plan and the last one is equipped. */
  const free = ({ player }: TestPlayer) => player.artifacts.artifacts[1];
  // The assertion only satisfies the types: a lot that has ended gives undefined, which one test
  // checks.
  const lot = (id: number): Lot => lotsNow(server).find((one) => one.id === id)!;
  function list(who: TestPlayer, price = 30): number {
    // A listed artifact leaves the bag, so calling this again offers the next one.
    const { id, uid } = free(who);
    expect(who.ask('auctionOnShelf', { id, count: uid, price })).toEqual({ result: 0 });
    // The answer holds only a result, so the number of the lot is read from the newest push.
    return who.pushed('auctionOnShelf').at(-1).auction.id;
  }

  beforeEach(async () => {
    now = MORNING;
    // Without royal auctions and with an empty purse, the bots place no bids.
    server = new Server({ features, tables: { ...tables, AuctionRoyalConfig: {} }, now: () => now, random: () => 0.5 });
    at(11);
    houseOf(server).purse = 0;
    // Ann gets 8 so that 6 are free: the test of the listing limit needs five lots and one more
    // artifact to be refused.
    [ann, ben, cat] = [await enter(server, 'ann', 8), await enter(server, 'ben'), await enter(server, 'cat')];
  });

  test('refunds outbid players, also offline ones, and delivers the goods to the highest bidder', () => {
    const sword = free(ann);
    const id = list(ann);
    expect(ann.player.artifacts.artifacts).not.toContainEqual(expect.objectContaining({ uid: sword.uid }));
    expect(ben.ask('auctionOffer', { id, price: 30, hide: 0 })).toEqual({ result: 0 });
    // The bid is paid at once: 1000 - 30 = 970.
    expect(purses()).toEqual([1000, 970, 1000]);
    // Keeps the record, which is still checked after ben has left.
    const { player: away } = ben;
    ben.leave();
    // One token above 30 is not enough, while 32 is accepted.
    expect(cat.ask('auctionOffer', { id, price: 31, hide: 1 })).toEqual({ result: Unbid.TooLow });
    expect(cat.ask('auctionOffer', { id, price: 32, hide: 1 })).toEqual({ result: 0 });
    expect(cat.ask('auctionOffer', { id, price: 32, hide: 1 }), 'a second tap does not bid again').toEqual({
      result: Unbid.TooLow,
    });
    expect(away.items[Item.Token]).toBe(1000);
    // The letter names the 30 tokens that are already back in the purse.
    expect(away.mail.letters.at(-1)).toMatchObject({ receive: 1, rewardData: [{ id: Item.Token, count: 30 }] });
    expect(away.auction.records).toMatchObject([{ type: Outcome.Outbid, price: 30, name: '' }]);
    // Cat bids with `hide: 1`, so the seller sees neither id nor name, while cat still recognises
    // the bid as her own.
    expect(ann.pushed('auctionChanges').at(-1).list[0]).toMatchObject({ bidderId: '', bidderName: '', hidename: 1 });
    expect(cat.pushed('auctionChanges').at(-1).list[0]).toMatchObject({ bidderId: cat.player.id });
    at(22);
    expect(cat.player.auction.records).toMatchObject([{ type: Outcome.Bought, name: 'ann' }]);
    // Remembers the length so that the later slice shows only what the claim added.
    const before = cat.player.artifacts.artifacts.length;
    const { uid } = cat.player.auction.records[0];
    expect(cat.ask('auctionClaim', { uid })).toMatchObject({ result: 0, uids: [uid] });
    // Claiming the same record again must not deliver the sword twice.
    expect(cat.ask('auctionClaim', { uid })).toEqual({ result: 1 });
    expect(cat.player.artifacts.artifacts.slice(before)).toMatchObject([{ forgeName: sword.forgeName, lock: 0 }]);
    // The 32 tokens reach the seller as 288 jade, nine for each token.
    expect(ann.ask('auctionClaimAll').rewardInfo.items).toEqual([{ id: Item.Jade, count: 288 }]);
    // Ann has 5000 + 288 jade, ben has his 30 tokens back, and cat has paid 1000 - 968 = 32.
    expect([ann.player.items[Item.Jade], ...purses()]).toEqual([5288, 1000, 1000, 968]);
  });

  test('extends the auction after a bid in the last second, and refuses bids after the end', () => {
    const id = list(ann);
    // One second before ten in the evening, as 1/3600 is a second in hours.
    at(22 - 1 / 3600);
    expect(ben.ask('auctionOffer', { id, price: 30, hide: 0 })).toEqual({ result: 0 });
    // Four minutes past the normal end, a bid is still accepted because ben's late bid moved the
    // end.
    at(22 + 4 / 60);
    expect(cat.ask('auctionOffer', { id, price: 40, hide: 0 })).toEqual({ result: 0 });
    // The auction is over, but no tick has settled it yet.
    now += 5 * MINUTE;
    // The lot still exists but its time has passed, so the answer is `Over`. After the tick has
    // removed it, the same bid gets `Gone`.
    expect(ben.ask('auctionOffer', { id, price: 50, hide: 0 })).toEqual({ result: Unbid.Over });
    server.game.tick();
    expect(ben.ask('auctionOffer', { id, price: 50, hide: 0 })).toEqual({ result: Unbid.Gone });
    // Ben's 30 tokens are back, and only the last accepted bid of 40 stays paid.
    expect(purses()).toEqual([1000, 1000, 960]);
    expect(houseOf(server).deals).toMatchObject([{ id, price: 40, bidderName: 'cat', time: now }]);
  });

  test('an auction extended by new bids continues past midnight', () => {
    const id = list(ann);
    at(22 - 1 / 3600);
    ben.ask('auctionOffer', { id, price: 30, hide: 0 });
    // 9 o'clock plus 15 hours is midnight, so this is 23:59.
    now = MORNING + 15 * HOUR - MINUTE;
    server.stepWorld(server.newestWorld, (context) => {
      // Sets the end to 00:02 directly instead of reaching midnight through a long chain of late
      // bids.
      lotsFor(context)[id].time = now + 3 * MINUTE;
    });
    expect(cat.ask('auctionOffer', { id, price: 40, hide: 0 })).toEqual({ result: 0 });
    // 00:04 on the next day, when the tick must still settle the lot from the evening before.
    now += 5 * MINUTE;
    server.game.tick();
    expect(houseOf(server).deals).toMatchObject([{ id, price: 40, bidderName: 'cat' }]);
  });

  test('sells immediately at the fixed price; a player who raises his own bid pays only the difference', () => {
    const id = list(ann);
    // Read before the sale, because the lot is gone afterwards.
    const { fixedValue } = lot(id);
    ben.ask('auctionOffer', { id, price: 30, hide: 0 });
    ben.ask('auctionOffer', { id, price: 35, hide: 0 });
    // From 30 to 35 only 5 more are taken: 1000 - 35 = 965, and not 935.
    expect(purses()[1]).toBe(965);
    // The fixed price is also the upper limit, and a bid above it gets the same answer as one that
    // is too low.
    expect(cat.ask('auctionOffer', { id, price: fixedValue + 1, hide: 0 })).toEqual({ result: Unbid.TooLow });
    expect(cat.ask('auctionOffer', { id, price: fixedValue, hide: 0 })).toEqual({ result: 0 });
    // Ben gets back the whole 35 when cat pays the fixed price.
    expect(purses()).toEqual([1000, 1000, 1000 - fixedValue]);
    expect(ann.pushed('auctionOffShelf')).toEqual([{ id }]);
    // The purchase is recorded at once, without waiting for the evening.
    expect(cat.player.auction.records.map(({ type }) => type)).toEqual([Outcome.Bought]);
  });

  test('returns withdrawn and unsold goods, also to a player whose bag is full', () => {
    const [first, second, third] = [list(ann), list(ann), list(ann)];
    ben.ask('auctionOffer', { id: first, price: 30, hide: 0 });
    // Refused because ben has already bid on this lot. The next line fails because the lot is not
    // ben's.
    expect(ann.ask('auctionWithdraw', { id: first })).toEqual({ result: 1 });
    expect(ben.ask('auctionWithdraw', { id: second })).toEqual({ result: 1 });
    const before = ann.player.artifacts.artifacts.length;
    expect(ann.ask('auctionWithdraw', { id: second })).toEqual({ result: 0 });
    expect(ann.ask('auctionWithdraw', { id: second })).toEqual({ result: 1 });
    expect(ann.player.artifacts.artifacts).toHaveLength(before + 1);
    // Exactly the current number of artifacts, so the bag is full.
    server.tables.ArtifactBaseConfig!.capacity = before + 1;
    ann.ask('auctionWithdraw', { id: third });
    // The withdrawn sword waits in a record with `receive: 0` until there is room to claim it.
    expect(ann.player.auction.records).toMatchObject([{ type: Outcome.Kept, receive: 0 }]);
    expect(ann.ask('auctionClaimAll')).toEqual({ result: 1 });
    server.tables.ArtifactBaseConfig!.capacity = 100;
    expect(ann.ask('auctionClaimAll')).toMatchObject({ result: 0, rewardInfo: { artifacts: [{ id: SWORD }] } });
    const last = list(ann);
    at(22);
    expect(lot(last)).toBeUndefined();
    // The claimed `Kept` record no longer waits. The first lot was sold to ben, and the last one
    // found no bidder.
    expect(ann.player.auction.records.filter(waits).map(({ type }) => type)).toEqual([Outcome.Sold, Outcome.Unsold]);
  });

  test('accepts only goods that may be sold, at an allowed price and during opening hours', () => {
    const { id, uid } = free(ann);
    const worn = ann.player.artifacts.artifacts.at(-1)!;
    // Starts from a request that is allowed, so each case below changes just the one field it
    // tests.
    const ask = (fields: object = {}) => ann.ask('auctionOnShelf', { id, count: uid, price: 30, ...fields }).result;
    expect([ask({ price: 5 }), ask({ price: 500 })]).toEqual([Unlisted.Price, Unlisted.Price]);
    expect(ask({ count: worn.uid })).toBe(Unlisted.NotAllowed);
    // 999 is no uid of ann, and `id + 10` does not belong to the artifact with this uid.
    expect([ask({ count: 999 }), ask({ id: id + 10 })]).toEqual([Unlisted.NotAllowed, Unlisted.NotAllowed]);
    ann.ask('artifactLock', { uid, lock: 1 });
    expect(ask()).toBe(Unlisted.NotAllowed);
    ann.ask('artifactLock', { uid, lock: 0 });
    // Just before the evening end, after it, and shortly before 10 o'clock on the next day.
    for (const hours of [21.9, 23, 33.99]) {
      at(hours);
      expect(ask()).toBe(Unlisted.Closed);
    }
    at(35);
    for (let i = 0; i < 5; i++) list(ann);
    // A free artifact is still left, so only the number of lots can be the reason for the refusal.
    expect(ask({ count: free(ann).uid })).toBe(Unlisted.Full);
  });

  test('buys back artifacts at its own price for one ticket each', () => {
    // The second gift takes over the equipped place, which leaves the one of level 10 unequipped
    // as the last but one.
    server.step(ann.player.id, (context) => features.artifacts.gm!.artifact(context, `${SWORD}`, '10'));
    server.step(ann.player.id, (context) => features.artifacts.gm!.artifact(context, `${SWORD}`));
    const { id, uid } = ann.player.artifacts.artifacts.at(-2)!;
    expect(ann.ask('auctionRecycle', { id, count: free(ann).uid, price: 1e6 })).toEqual({ result: 1 });
    // The price sent by the client does not count: a million is asked and less than 400 is paid.
    expect(ann.ask('auctionRecycle', { id, count: uid, price: 1e6 }).rewardInfo.items[0].count).toBeLessThan(400);
    // The artifact has already been handed over, so it cannot be paid for again.
    expect(ann.ask('auctionRecycle', { id, count: uid, price: 1 })).toEqual({ result: 1 });
    expect(ann.player.items[TICKET]).toBe(2);
  });
});

test('a hundred auctions on a server that is killed at random lose and duplicate nothing', async () => {
  // The failing disk is expected here, so its error messages are kept out of the test output.
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  const dataDir = mkdtempSync(join(tmpdir(), 'auction-'));
  const disk = mortalDisk();
  // A fixed seed repeats the same sequence of draws on each run.
  const chance = new SeededRandom(118);
  const random = () => chance.nextVal();
  const oneOf = <Item>(list: readonly Item[]): Item => list[Math.floor(random() * list.length)];
  // Goods other than artifacts are compared by amount, while artifacts are followed one by one
  // through their marks.
  const plain = records(tables.AuctionRoyalConfig).flatMap(({ item }) =>
    tables.AssetsConfig![item.id]!.type === ARTIFACT_TYPE ? [] : [item.id],
  );
  const NAMES = ['ann', 'ben', 'cat', 'dan', 'eve', 'fox'];
  const { items, mail, artifacts: treasures, equip, looks, cards, unlock, auction, player, role } = features;
  const few = { items, mail, treasures, equip, looks, cards, unlock, auction, player, role };
  let now = MORNING + HOUR;
  let kills = 0;
  let server: Server;
  let players: TestPlayer[];
  // Serves for the first start and for each restart. The directory stays the same, so a new server
  // continues from what the old one had saved.
  const start = async () => {
    server = new Server({ features: few, tables, now: () => now, random, dataDir });
    players = [];
    for (const name of NAMES) players.push(await enter(server, name));
  };
  const people = () => players.map(({ player }) => player);
  const owners = () => ({ house: houseOf(server), lots: lotsNow(server), players: people() });
  const things = () => thingsOf(people(), plain);
  /** All sold lots by number, those sold to bots included. */
  const won = new Map<number, Lot>();
  const gone = new Map<number, Lot>();
  // Deals are stored by number, so one seen in several rounds counts once. The clones stay
  // available after a restart replaces the server.
  const watch = () => {
    for (const deal of houseOf(server).deals)
      (server.players.get(deal.bidderId!) ? won : gone).set(deal.id, structuredClone(deal));
  };

  function act(): void {
    const who = oneOf(players);
    const { player } = who;
    const lots = lotsNow(server);
    const deeds = [
      () => {
        // Draws among all artifacts, equipped ones included, so refused listings occur as well.
        const artifact = oneOf(player.artifacts.artifacts);
        who.ask('auctionOnShelf', { id: artifact.id, count: artifact.uid, price: 20 + Math.floor(random() * 30) });
      },
      () => {
        const lot = oneOf(lots);
        if (!lot) return;
        const price = random() < 0.05 ? lot.fixedValue : leastBid(server.tables, lot);
        // The higher the price compared with the worth, the rarer the bid: with a worth of 100, a
        // price of 80 is bid only when the draw is above 0.4.
        if (inStones(lot, price) < 2 * lot.worth * random()) who.ask('auctionOffer', { id: lot.id, price, hide: 0 });
      },
      () => who.ask('auctionWithdraw', { id: oneOf(lots.filter(({ playerId }) => playerId === player.id))?.id ?? 1 }),
      () => who.ask('auctionClaimAll'),
    ];
    try {
      // Half of all actions are bids.
      deeds[random() < 0.5 ? 1 : Math.floor(random() * deeds.length)]();
    } catch {
      // Refused: the player's own goods, or too little money.
    }
  }

  try {
    await start();
    now += 1000;
    server!.game.tick();
    // Taken after the first tick, so what the house does in it belongs to the starting amounts.
    const before = { money: moneyOf(owners()), own: artifactsOf(people()), things: things() };
    while (won.size + gone.size < 100) {
      // In about one round of ten the disk is set to fail after 0 to 6 further steps, so failures
      // hit different moments of an action or a tick.
      if (random() < 0.1) disk.dieAfter(Math.floor(random() * 7));
      for (let i = 0; i < 6 && !disk.hasFailed; i++) act();
      now += Math.floor(random() * 20) * MINUTE;
      if (!disk.hasFailed) server!.game.tick();
      // Asked again because the tick itself can be what breaks the disk.
      if (disk.hasFailed) {
        kills++;
        disk.revive();
        await start();
      }
      watch();
    }
    // Guards the test itself: without enough failures the totals would prove little.
    expect(kills).toBeGreaterThan(10);
    expect(moneyOf(owners())).toBe(before.money);

    const lots = [...won.values(), ...gone.values(), ...lotsNow(server!)];
    // Artifacts brought in by bots were in no player's bag at the start, so they are added to the
    // expected side.
    const fromBots = lots.filter(({ playerId }) => !server.players.get(playerId));
    // Both sides are sorted because owners and order change. Artifacts sold to bots have left the
    // players, so their marks are added to the side that was found.
    expect(
      [...artifactsIn(owners()), ...marksOf([...gone.values()])].sort(),
      'each artifact exists once, with its old or new owner',
    ).toEqual([...before.own, ...marksOf(fromBots)].sort());
    // Players list only artifacts here, so their other goods grow just by the lots they win. Lots
    // with `detail` are left out of this sum.
    for (const { item, detail } of won.values()) if (!detail) before.things[item.id] += item.count;
    expect(things()).toEqual(before.things);
  } finally {
    // Runs after a failed expectation too, so neither the directory nor the silenced console
    // outlives the test.
    disk.end();
    rmSync(dataDir, { recursive: true });
    report.mockRestore();
  }
});
