import { gather } from '../../tools/build/gather';
import { peopleOf } from '../bots';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../TestPlayer';
import type { Guild } from './guilds';

/** 10:00 of a Wednesday in the world's own time. */
const MORNING = Date.UTC(2026, 4, 6, 2);

export interface TestGuild {
  server: Server;
  /** The first one leads. */
  players: TestPlayer[];
  readonly guild: Guild;
  /** Changes it as a step of the server does. */
  change(change: (guild: Guild) => void): void;
  /** Lets so many seconds pass for everybody. */
  pass(seconds: number): void;
  /** Later without a step in between, as if the server had slept. */
  sleep(ms: number): void;
}

/** For tests: players of level 20 with some money, who are a guild of their own. */
export async function startGuild(names = ['ann001', 'ben001', 'cat001']): Promise<TestGuild> {
  let now = MORNING;
  const { tables } = await gather();
  const server = new Server({ features, tables, now: () => now, random: () => 0.5 });
  const players = await Promise.all(names.map((name) => TestPlayer.enter(server, name)));
  const [leader, ...others] = players;
  const peer = peopleOf(server, server.newestWorld).find(({ level }) => level >= 20 && level < 30)!.record;
  for (const [i, { player }] of players.entries())
    server.step(player.id, (context) => {
      Object.assign(context.player, { name: names[i], level: 20 });
      context.player.unlock.unlocked = [308, 30801, 30802];
      context.player.items[1] = 1000;
      // What people of that level wear.
      context.player.equip.plans = structuredClone(peer.equip.plans);
    });
  leader.ask('guildCreate', { name: '云游' });
  const leads = ({ members }: Guild) => members.some(({ playerid }) => playerid === leader.player.id);
  const guild = () => Object.values(server.newestWorld.guilds.all).find(leads)!;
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
      server.step(leader.player.id, ({ world }) => change(world.guilds.all[id]));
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
