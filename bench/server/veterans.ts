import type { Account } from '../../sandbox/core/records';
import { Server } from '../../sandbox/core/Server';
import { features } from '../../sandbox/features';
import { TestPlayer } from '../../sandbox/testing/TestPlayer';
import { systemsOpenTo } from '../../sandbox/unlock';
import { SeededRandom } from '../../src/core/random/SeededRandom';
import { gather } from '../../tools/build/gather';
import type { Session } from './WirePlayer';

const LEVEL = 45;
/** Each player gets the items of a typical player of this level, this number of times. */
const LIVES = 3;
/** Items up to this id are currencies and materials, of which each player has plenty. */
const CURRENCIES = 100;
const RICH = 1e6;

/** Fills a folder with records of experienced players in guilds of twenty. Returns their sessions. */
export async function makeVeterans(dataDir: string, count: number, change?: (player: TestPlayer, i: number) => void) {
  const { tables } = await gather();
  const server = new Server({ features, tables, dataDir });
  const chance = new SeededRandom(7);
  const accounts: Account[] = [];
  const guilds: number[] = [];
  for (let i = 0; i < count; i++) {
    const account = await server.accounts.create(`veteran${i}`, 'secret1');
    accounts.push(account);
    const player = new TestPlayer(server);
    player.checkAccount(account.id, server.accounts.startSession(account));
    server.step(player.player.id, (context) => {
      const { player: record } = context;
      Object.assign(record, { level: LEVEL, name: `veteran${i}` });
      record.role.kungfuId = 1;
      record.unlock.unlocked = systemsOpenTo(context);
      for (let life = 0; life < LIVES; life++)
        for (const { settle } of server.features) settle?.(context, () => chance.nextVal());
      for (let id = 1; id <= CURRENCIES; id++) record.items[id] = RICH;
    });
    if (i % 20) player.ask('guildApply', { id: guilds.at(-1) });
    else {
      player.ask('guildCreate', { name: `云${i}` });
      guilds.push(server.newestWorld.guilds.newest);
      player.ask('guildAuto', { auto: 1 });
    }
    change?.(player, i);
    await Promise.resolve();
    player.leave();
  }
  server.game.tick();
  // Only now, because `change` may have moved the clock beyond the end of a session.
  const sessions = accounts.map((one): Session => ({ userid: one.id, userToken: server.accounts.startSession(one) }));
  server.close();
  return sessions;
}
