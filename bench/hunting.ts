// Lets the bots of each guild hunt for a day, and prints how many thresholds they reach without a player.
// node --import @oxc-node/core/register bench/hunting.ts
import { guildsOf, residentsOf } from '../sandbox/alliance/guilds';
import { chanceFrom } from '../sandbox/chance';
import type { Context } from '../sandbox/core/Context';
import { Server } from '../sandbox/core/Server';
import { features } from '../sandbox/features';
import { changeHunt, huntOf } from '../sandbox/hunting/hunts';
import { TestPlayer } from '../sandbox/testing/TestPlayer';
import { System } from '../src/core/ids';
import { thresholdsOf } from '../src/guild/hunting/rules';
import { gather } from '../tools/build/gather';

const HOUR = 3_600_000;
const { tables } = await gather();
const now = new Date('2027-03-10T00:00:10+08:00').getTime();
const server = new Server({ features, tables, now: () => now, random: chanceFrom(7) });
const me = await TestPlayer.enter(server);
me.player.level = 30;
me.player.unlock.unlocked.push(System.Guild);

const read = <T>(act: (context: Context) => T): T => {
  let result: T | undefined;
  server.step(me.player.id, (context) => {
    result = act(context);
  });
  return result!;
};

// Bots hunt only in guilds for which a player has fought today.
read((context) => {
  for (const guild of guildsOf(context))
    changeHunt(context, guild, ({ fights }) => {
      fights[me.player.id] = 0;
    });
});
server.advance(24 * HOUR - 60_000);
const rows = read((context) =>
  guildsOf(context).map((guild) => {
    const { damage, log } = huntOf(context, guild);
    const each = log.map((one) => one.damage).sort((a, b) => a - b);
    return {
      guild: guild.name,
      level: guild.level,
      bots: residentsOf(context, guild).length,
      damage,
      thresholds: thresholdsOf(context.tables).filter((one) => one.damage <= damage).length,
      'weakest and strongest fight': `${each[0]}–${each.at(-1)}`,
    };
  }),
);
console.table(rows);
process.exit();
