import { builtTables } from '../../tools/build/tables';
import { peopleOf } from '../bots/people';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { changed, type Guild, guildStore } from './guilds';

/** Wednesday, 10:00 in UTC+8. */
const MORNING = Date.UTC(2026, 4, 6, 2);

export interface TestGuild {
  server: Server;
  /** The first player is the leader. */
  players: TestPlayer[];
  readonly guild: Guild;
  /** Changes it as a step of the server does. */
  change(change: (guild: Guild) => void): void;
  /** Advances the time second by second, with all ticks. */
  pass(seconds: number): void;
  /** Jumps forward without ticks, as if the server had been off. */
  sleep(ms: number): void;
}

/** For tests: creates a guild of players with level 20 and some money. */
export async function startGuild(names = ['ann001', 'ben001', 'cat001']): Promise<TestGuild> {
  let now = MORNING;
  const tables = builtTables();
  const server = new Server({ features, tables, now: () => now, random: () => 0.5 });
  const players = await Promise.all(names.map((name) => TestPlayer.enter(server, name)));
  const [leader, ...others] = players;
  const peer = peopleOf(server, server.newestWorld).find(({ level }) => level >= 20 && level < 30)!.record;
  for (const [i, { player }] of players.entries())
    server.step(player.id, (context) => {
      Object.assign(context.player, { name: names[i], level: 20 });
      context.player.unlock.unlocked = [308, 30801, 30802];
      context.player.items[1] = 1000;
      // Use the equipment of a bot of the same level.
      context.player.equip.plans = structuredClone(peer.equip.plans);
    });
  leader.ask('guildCreate', { name: '云游' });
  const leads = ({ members }: Guild) => members.some(({ playerid }) => playerid === leader.player.id);
  const guild = () => guildStore(server).values().find(leads)!;
  const { id } = guild();
  for (const one of others) {
    one.ask('guildApply', { id });
    leader.ask('guildHandleApply', { playerid: one.player.id, approve: 1 });
  }
  return {
    server,
    players,
    get guild() {
      return guild();
    },
    change(change) {
      server.step(leader.player.id, (context) => change(changed(context, guild())));
    },
    pass(seconds) {
      for (let i = 0; i < seconds; i++) {
        now += 1000;
        server.game.tick();
      }
    },
    sleep(ms) {
      now += ms;
    },
  };
}
