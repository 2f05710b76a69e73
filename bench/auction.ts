// Kills the local server while players trade, bet and pay, and compares all money and goods after each kill:
// node --import @oxc-node/core/register bench/auction.ts [KILLS]

import { ServerProcess } from '../e2e/trouble/ServerProcess';
import type { Lot } from '../sandbox/auction/house';
import { artifactsIn, artifactsOf, marksOf, moneyOf, type Owners, thingsOf } from '../sandbox/auction/ledger';
import type { Player, World } from '../sandbox/core/records';
import { features } from '../sandbox/features';
import { records, type Tables } from '../src/core/config/rows';
import { Item } from '../src/core/ids';
import { ARTIFACT_TYPE, leastBid } from '../src/guild/auction/rules';
import { packMessage, unpackReply } from '../src/net/protocol/envelope';
import { HttpId, type RequestName } from '../src/net/protocol/messages';
import { gather } from '../tools/build/gather';
import { makeVeterans } from './server/veterans';
import { type Session, WirePlayer } from './server/WirePlayer';

const KILLS = Number(process.argv[2] ?? 300);
/** Number of kills after which a new world starts, because the auction house has bought most artifacts by then. */
const LIFE = 50;
/**
 * Each player keeps four actions running at once, so up to 32 are open when the server dies.
 */
const [PLAYERS, ARTIFACTS, IN_FLIGHT] = [8, 12, 4];
/** Artifact of quality 6. */
const SWORD = 16_611;
const [CHIP, JADE_PACK] = [181, 2_000_001];

const { tables }: { tables: Tables } = await gather();
/**
 * Ids of the auctioned goods that are not artifacts. These are compared by count, artifacts one by
 * one.
 */
const plain = records(tables.AuctionRoyalConfig).flatMap(({ item }) =>
  tables.AssetsConfig![item.id]!.type === ARTIFACT_TYPE ? [] : [item.id],
);
/**
 * Gives undefined for an empty list, whatever the type says. Callers that pick from the lots have
 * to expect this.
 */
const one = <Item>(list: readonly Item[]): Item => list[Math.floor(Math.random() * list.length)];
const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
const sum = (numbers: readonly number[]): number => numbers.reduce((all, one) => all + one, 0);

/**
 * Totals over all worlds, not only the current one. `answers` watches `answered` to choose the
 * moment of a kill.
 */
let requests = 0;
let answered = 0;
let unanswered = 0;

/** Waits for this number of further answers, because a fixed time might pass without any on a busy machine. */
async function answers(count: number): Promise<void> {
  // Gives up after 5,000 waits of 5 ms, so at least 25 seconds, if too few answers arrive.
  const end = answered + count;
  for (let i = 0; i < 5000 && answered < end; i++) await sleep(5);
}

/** Plays in a new world and kills its server repeatedly. Returns the errors found. */
async function tryWorld(kills: number): Promise<string[]> {
  let sessions: Session[] = [];
  /** Jade of a pack that is not the first purchase. */
  let jadeOfPack = 0;
  const server = await ServerProcess.start(async (dataDir) => {
    sessions = await makeVeterans(dataDir, PLAYERS, (player, i) => {
      const { accounts } = player.server;
      accounts.get(player.player.account)!.isGM = true;
      for (let n = 0; n < ARTIFACTS; n++)
        player.server.step(player.player.id, (context) => features.artifacts.gm!.artifact(context, `${SWORD}`));
      player.server.step(player.player.id, (context) => {
        Object.assign(context.player.items, { [Item.Token]: 1e5, [CHIP]: 1e6 });
        // Names such as `2 5` tell otherwise equal artifacts apart.
        for (const [n, artifact] of context.player.artifacts.artifacts.entries()) artifact.forgeName = `${i} ${n}`;
      });
      const pay = () => player.ask('gmLine', { cmd: `rechargeself ${JADE_PACK} 1` });
      // The first payment uses up the first purchase, so that the difference measured around the
      // second is what each later pack gives.
      pay();
      const before = player.player.items[Item.Jade];
      pay();
      jadeOfPack = player.player.items[Item.Jade] - before;
      // Bets for the top arena are accepted from 10 o'clock, when the auctions also open.
      if (i === PLAYERS - 1) player.ask('gmLine', { cmd: 'toparena 3 1' });
    });
  });

  // ---- stored state

  interface State extends Owners {
    world: World;
  }

  // Takes everything from the stored records, not from answers, so it shows what has survived a
  // kill. Before the first lot is stored, the list is empty.
  function read(): State {
    const [world] = server.records<World>('worlds');
    const [lots = {}] = server.records<Record<number, Lot>>('lots');
    return {
      world,
      house: world.auction,
      lots: Object.values(lots),
      players: server.records<Player>('players'),
    };
  }

  // A world without a top arena counts as no bets.
  const betsOf = ({ world }: State, { id }: Player): number =>
    sum((world.topArena?.bets ?? []).filter(({ by }) => by === id).map(({ count }) => count));
  const packsOf = (player: Player): number => player.purchases[JADE_PACK]?.count ?? 0;

  let state = read();
  // Taken once per world. Every check compares with this start and not with the previous kill, so
  // a loss can't vanish in a new baseline. Entries of `chips` and `packs` belong to the player at
  // the same index, as do `counts` and `sessions`.
  const start = {
    money: moneyOf(state),
    artifacts: artifactsOf(state.players),
    things: thingsOf(state.players, plain),
    chips: state.players.map((player) => player.items[CHIP] + betsOf(state, player)),
    packs: state.players.map(packsOf),
  };

  /** Number of requested and of confirmed actions per player. The stored number must lie between them. */
  const counts = sessions.map(() => ({ packs: { asked: 0, told: 0 }, bets: { asked: 0, told: 0 } }));
  // Collects deals by id over all kills, so that a deal still counts if the house no longer lists
  // it later.
  const deals = new Map<number, Lot>();
  const faults: string[] = [];

  function check(kill: number): void {
    // Compares the JSON texts, so the order of lists and keys matters. Lists without a fixed order
    // must be sorted first.
    const report = (what: string, found: unknown, wanted: unknown) => {
      if (JSON.stringify(found) !== JSON.stringify(wanted))
        faults.push(`kill ${kill}: ${what} ${JSON.stringify(found)} instead of ${JSON.stringify(wanted)}`);
    };
    for (const deal of state.house.deals) deals.set(deal.id, deal);
    // Bidders outside of the test's players are bots. What they win leaves the players' hands, and
    // what they sell may come into them.
    const toPlayers = [...deals.values()].filter(({ bidderId }) => state.players.some(({ id }) => id === bidderId));
    const toOthers = [...deals.values()].filter((deal) => !toPlayers.includes(deal));

    // Trades and bets must leave the total unchanged; only packs add to it. With 3 new packs, it
    // has to be the start plus three times `jadeOfPack`.
    const packs = sum(state.players.map(packsOf)) - sum(start.packs);
    report('money', moneyOf(state), start.money + packs * jadeOfPack);

    const fromBots = [...deals.values(), ...state.lots].filter(
      ({ playerId }) => !state.players.some(({ id }) => id === playerId),
    );
    // Artifacts are neither lost nor doubled if those still here plus those sold to bots equal
    // those at the start plus those that bots have offered. Sorting makes the two lists
    // comparable.
    const [found, wanted] = [
      [...artifactsIn(state), ...marksOf(toOthers)].sort(),
      [...start.artifacts, ...marksOf(fromBots)].sort(),
    ];
    report('artifacts', found, wanted);
    const things = { ...start.things };
    // Goods only grow by won auctions. Deals with a `detail` are left to the comparison of
    // artifacts above.
    for (const { item, detail } of toPlayers) if (!detail) things[item.id] += item.count;
    report('goods', thingsOf(state.players, plain), things);

    for (const [i, player] of state.players.entries()) {
      // A bet moves chips from the items to the arena: after betting 120, the player has 120 fewer
      // there and 120 more here, so the sum stays.
      report(`chips of ${player.name}`, player.items[CHIP] + betsOf(state, player), start.chips[i]);
      const { packs, bets } = counts[i];
      const bought = packsOf(player) - start.packs[i];
      // A kill may swallow the answer to a payment that was stored. With 5 asked and 3 told, 3 to
      // 5 packs are right; fewer means a confirmed one was lost, more that one was paid out twice.
      if (bought < packs.told || bought > packs.asked) report(`packs of ${player.name}`, bought, packs);
      if (betsOf(state, player) < bets.told || betsOf(state, player) > bets.asked)
        report(`bets of ${player.name}`, betsOf(state, player), bets);
    }
  }

  // ---- actions of the players

  async function order(i: number): Promise<string | undefined> {
    const { userid: userId, userToken } = sessions[i];
    const orderInfo = {
      userRoleId: state.players[i].id,
      rechargeId: JADE_PACK,
      priceR: tables.PayConfig![JADE_PACK]!.priceR,
    };
    const body = packMessage(HttpId.chargeOrder, { userId, userToken, orderInfo });
    // A server killed during the request makes fetch or the reading of the body fail. Both end as
    // undefined, and the caller falls back to an older order.
    const response = await fetch(`${server.url}gameMsg.do`, { method: 'POST', body }).catch(() => undefined);
    const bytes = await response?.arrayBuffer().catch(() => undefined);
    return bytes && (unpackReply(new Uint8Array(bytes)) as { platformOrderNo?: string }).platformOrderNo;
  }

  async function act(player: WirePlayer, i: number): Promise<void> {
    // Counts each request as answered or unanswered. An error reply is an answer too.
    const ask = async (name: RequestName, fields: object = {}) => {
      requests++;
      const reply = await player.ask(name, fields);
      if (reply) answered++;
      else unanswered++;
      return reply;
    };
    // The state read after the last kill. It grows old while the players act, so some requests
    // name lots or artifacts that are gone, and the server has to refuse them.
    const me = state.players[i];
    const { lots } = state;
    const deeds = [
      () => {
        const { id, uid } = one(me.artifacts.artifacts);
        return ask('auctionOnShelf', { id, count: uid, price: 20 + Math.floor(Math.random() * 30) });
      },
      () => {
        const lot = one(lots);
        if (!lot) return;
        // One bid in ten offers the fixed price, the others 0 to 8 more than the least bid
        // allowed.
        const price = Math.random() < 0.1 ? lot.fixedValue : leastBid(tables, lot) + Math.floor(Math.random() * 9);
        return ask('auctionOffer', { id: lot.id, price, hide: 0 });
      },
      () => ask('auctionWithdraw', { id: one(lots)?.id ?? 1 }),
      () => ask('auctionClaimAll'),
      async () => {
        const rooms = state.world.topArena!.rooms.at(-1)!;
        const roomId = Math.floor(Math.random() * rooms.length);
        const count = 100 + Math.floor(Math.random() * 50);
        // Raised before the request, because the server may store a bet whose answer never
        // arrives. `told` follows only after a successful reply.
        counts[i].bets.asked += count;
        const reply = await ask('topArenaGuess', { roomId, playerId: one(rooms[roomId].players), count });
        if (reply?.result === 0) counts[i].bets.told += count;
      },
      async () => {
        // Without a new order, the last one known from the stored state is reported again, which
        // may have been delivered already.
        const orderid = (await order(i)) ?? Object.keys(me.orders).at(-1);
        if (!orderid) return;
        // Counts once for both reports below, so a pack delivered twice for one order can exceed
        // the upper bound.
        counts[i].packs.asked++;
        // Report the payment twice.
        const replies = await Promise.all([1, 2].map(() => ask('deliverTestOrder', { orderid })));
        if (replies.some((reply) => reply && !reply.err)) counts[i].packs.told++;
      },
    ];
    await one(deeds)();
  }

  async function play(player: WirePlayer, i: number, until: Promise<unknown>): Promise<void> {
    let isOver = false;
    void until.then(() => {
      isOver = true;
    });
    const line = async () => {
      // The race ends the line as soon as the time is up, even if its action still waits for an
      // answer. That action goes on unobserved.
      while (!isOver) await Promise.race([act(player, i), until]);
    };
    await Promise.all(Array.from({ length: IN_FLIGHT }, line));
  }

  for (let kill = 1; kill <= kills && !faults.length; kill++) {
    server.warmUp(2);
    const players = sessions.map((session) => new WirePlayer(server.url, session));
    await Promise.all(players.map((player) => player.enter()));
    // Between 0 and 200 answers pass before the kill, so that it hits the server at a different
    // point each time.
    const time = answers(Math.random() * 200);
    const games = players.map((player, i) => play(player, i, time));
    await time;
    await server.kill();
    await Promise.all(games);
    // Actions cut off by the kill get a moment to finish, since the lines no longer wait for them.
    await sleep(50);
    for (const player of players) player.leave();
    // Read while the server is down, so nothing can change between reading and checking. The next
    // round also acts on this state.
    state = read();
    check(kill);
    if (kill % 10 === 0 || kill === kills || faults.length) {
      const bets = sum(state.players.map((player) => betsOf(state, player)));
      const packs = sum(state.players.map(packsOf)) - sum(start.packs);
      console.log(
        `${kill} kills: ${requests} requests, ${unanswered} without an answer; ${state.house.newest} auctions, ${deals.size} deals, ${packs} payments, ${bets} chips bet`,
      );
    }
    if (kill < kills && !faults.length) await server.start();
  }
  await server.close();
  return faults;
}

// Splits the kills among worlds: 120 kills make worlds of 50, 50 and 20. The first world with
// faults ends the run with exit code 1.
for (let done = 0; done < KILLS; done += LIFE) {
  const faults = await tryWorld(Math.min(LIFE, KILLS - done));
  for (const fault of faults) console.error(fault);
  if (faults.length) process.exit(1);
}
process.exit();
