/*
 * Builds a server whose players have a long past, and lets a caller send every request of the game
 * to it again and again. The players enter, are made rich by writing to their records, and join a
 * guild. Each round then collects values from records and replies, and uses them as fields, so
 * that many requests get past the first checks of their handlers. Handlers are called directly
 * within a server step, without a network. One random source serves the server and the choice of
 * requests, so an additional draw anywhere changes all that follow.
 */
import { chanceFrom } from '../../sandbox/chance';
import { Refusal, type Reply } from '../../sandbox/core/Feature';
import { Server } from '../../sandbox/core/Server';
import { features } from '../../sandbox/features';
import { TestPlayer } from '../../sandbox/testing/TestPlayer';
import { systemsOpenTo } from '../../sandbox/unlock';
import type { Tables } from '../../src/core/config/rows';
import type { RequestName } from '../../src/net/protocol/messages';

const [PLAYERS, LEVEL, LIVES, RICH] = [4, 100, 4, 1e8];
const MINUTE = 60_000;
const START = Date.parse('2027-03-10T19:00:00+08:00');

/** Called for each request. `send` sends it and returns whether it has succeeded. */
type Observer = (name: string, send: () => boolean) => void;

/** A server with rich players, who send all requests of the game in each round. */
export async function liveLong(dataDir: string, tables: Tables) {
  const random = chanceFrom(5);
  const oneOf = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)];
  // The players enter 60 days before the start, and the clock then jumps, so their accounts are
  // already old when the requests begin.
  let now = START - 60 * 24 * 60 * MINUTE;
  const server = new Server({ features, tables, dataDir, now: () => now, random });
  const players: TestPlayer[] = [];
  for (let i = 0; i < PLAYERS; i++) players.push(await TestPlayer.enter(server, `rich${i}`));
  now = START;
  for (const { player } of players)
    server.step(player.id, (context) => {
      const { player: record } = context;
      Object.assign(record, { level: LEVEL, name: `富${player.id.slice(0, 4)}` });
      record.role.kungfuId = 1;
      record.unlock.unlocked = systemsOpenTo(context);
      // Every feature with a `settle` runs it once for each life, after level and unlocked systems
      // have been set.
      for (let life = 0; life < LIVES; life++) for (const { settle } of server.features) settle?.(context, random);
      // Ids below 1000 are given to everybody. From 1000 on, only items that the player already
      // has grow to the rich amount.
      for (const id of Object.keys(tables.AssetsConfig!).map(Number))
        if (record.items[id] || id < 1000) record.items[id] = RICH;
    });
  players[0].ask('guildCreate', { name: '云游' });
  players[0].ask('guildAuto', { auto: 1 });
  // Must follow the creation above, as the newest guild is the one that the others apply to.
  for (const one of players.slice(1)) one.ask('guildApply', { id: server.newestWorld.guilds.newest });

  // ---- half-right fields: values that the player's records and earlier replies have under the same name

  const seen = new Map<string, unknown[]>();
  function learn(value: unknown, depth = 0): void {
    // The depth limit also ends the walk in records that refer to themselves.
    if (typeof value !== 'object' || !value || depth > 6) return;
    for (const [name, part] of Object.entries(value).slice(0, 200)) {
      const known = seen.get(name) ?? [];
      // Names that are numbers, such as ids and list positions, are not stored, but the values
      // below them are still visited. Only the latest 60 values of a name stay, so old ones make
      // room for those of recent replies.
      if (Number.isNaN(Number(name))) seen.set(name, [...known, part].slice(-60));
      learn(part, depth + 1);
    }
  }
  const anything = (): unknown =>
    random() < 0.7 ? Math.floor(random() * 4) : oneOf([oneOf(players).player.id, 10, 100, true, '你好', [1]]);
  function valueFor(name: string): unknown {
    const key = name.replace(/s$|List$/, '');
    // Looks for the name itself, then its singular, then any id: `ids` may use the values of `id`,
    // and an unknown `guildId` those of `id`, `uid` or `dbid`.
    const known =
      seen.get(name) ?? seen.get(key) ?? (/id$/i.test(name) ? seen.get(oneOf(['id', 'uid', 'dbid'])) : undefined);
    // One value in five ignores what is known, so handlers also meet wrong types and numbers.
    const value = known && random() < 0.8 ? oneOf(known) : anything();
    return /s$|list/i.test(name) && !Array.isArray(value) && random() < 0.8 ? [value] : value;
  }
  const fields = () => {
    const chosen: Record<string, unknown> = {};
    // The fields that a handler needs are not known in advance, so each is made when it is first
    // read. It is then kept, so the handler and the `answered` hooks see the same value.
    return new Proxy(chosen, {
      get(_, name: string) {
        chosen[name] ??= valueFor(name);
        return chosen[name];
      },
    });
  };

  const handlers = server.features.flatMap(({ requests = {} }) => Object.entries(requests));
  function send(name: string, handler: (context: never, fields: never) => Reply): boolean {
    try {
      server.step(oneOf(players).player.id, (context) => {
        const sent = fields();
        const reply = handler(context as never, sent as never) ?? {};
        // The hooks of all features run in the same step as the handler, and only if it has not
        // thrown.
        for (const { answered } of server.features) answered?.(context, name as RequestName, sent, reply);
        learn(reply);
      });
      return true;
    } catch (error) {
      // A refusal is a normal result for random fields and stays silent. Any other error is
      // logged, and the round goes on in both cases.
      if (!(error instanceof Refusal)) console.error(name, error);
      return false;
    }
  }
  server.game.tick();
  return {
    server,
    /** All requests once, in random order, and then 17 minutes pass. */
    round(observe: Observer): void {
      for (const { player } of players) learn(player);
      // Sorts a copy, so the list of handlers keeps its order. Nothing is sent unless the observer
      // calls the function it is given.
      for (const [name, handler] of [...handlers].sort(() => random() - 0.5))
        observe(name, () => send(name, handler as never));
      // Time passes only between rounds: 40 of them cover 11 hours and 20 minutes.
      now += 17 * MINUTE;
      server.game.tick();
    },
  };
}
