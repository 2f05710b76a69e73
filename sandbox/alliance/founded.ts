/*
 * Fills a new world with guilds of bots. The bots are shuffled by a generator seeded with the
 * world id, dealt to the guilds in order of the list, and the results are added to the guild
 * store.
 */
import { SeededRandom } from '../../src/core/random/SeededRandom';
import { capacity, Identity, MOST_DEPUTIES } from '../../src/guild/alliance/rules';
import { type Person, peopleOf } from '../bots/people';
import type { World } from '../core/records';
import type { Server } from '../core/Server';
import { type Guild, guildStore, IDS } from './guilds';

/** Minimum level of bots that join guilds. */
export const JOINS = 10;

/** Initial guilds of a world. The first is full; the second requires a high level. */
const FOUNDED = [
  {
    name: '凌霄阁',
    icon: 0,
    level: 5,
    size: 20,
    needLevel: 0,
    auto: 0,
    notice: '同心同德，共上凌霄。有事喊一声，大家都在。',
  },
  {
    name: '问剑盟',
    icon: 1,
    level: 4,
    size: 16,
    needLevel: 40,
    auto: 0,
    notice: '以剑会友，四十级以上的道友欢迎加入。',
  },
  {
    name: '听雨轩',
    icon: 2,
    level: 3,
    size: 13,
    needLevel: 0,
    auto: 1,
    notice: '听雨煮茶，慢慢修行。新人随时来，不催不赶。',
  },
  { name: '万花谷', icon: 3, level: 3, size: 11, needLevel: 10, auto: 0, notice: '花开有时，道友常在。每日记得捐献。' },
  { name: '沧海会', icon: 4, level: 2, size: 8, needLevel: 0, auto: 0, notice: '海纳百川。缺人，缺酒，不缺热闹！' },
  { name: '青竹社', icon: 5, level: 1, size: 5, needLevel: 0, auto: 1, notice: '新立小社，诚邀同道，一起把它养大。' },
] as const;

/** Creates the initial guilds, whose members are bots. */
export function foundGuilds(server: Server, world: World): void {
  const chance = new SeededRandom(world.id);
  const free = peopleOf(server, world)
    .filter(({ level }) => level >= JOINS)
    .map((person) => ({ person, turn: chance.nextVal() }))
    .sort((a, b) => a.turn - b.turn)
    .map(({ person }) => person);
  // World 3 starts at 30000, so its first guild is 30001, and dividing by `IDS` leads back to the
  // world.
  world.guilds = { newest: world.id * IDS };
  for (const { size, ...one } of FOUNDED) {
    const id = ++world.guilds.newest;
    // Falls back to the listed size when the tables give no capacity for the level.
    const most = Math.min(size, capacity(server.tables, one.level) || size);
    const people: Person[] = [];
    // Iterates over a copy, because removing people from `free` during the loop would skip some.
    for (const person of [...free]) {
      if (people.length === most) break;
      // Bots passed over here stay free for the later guilds.
      if (person.level < one.needLevel) continue;
      people.push(person);
      free.splice(free.indexOf(person), 1);
    }
    // Puts the strongest first, since the position decides the rank below.
    people.sort((a, b) => b.level - a.level);
    const guild: Guild = { ...one, id, exp: 0, members: [], applicants: [], records: [], said: 0 };
    guild.members = people.map((person, i) => ({
      playerid: person.id,
      identity: i === 0 ? Identity.Leader : i <= MOST_DEPUTIES ? Identity.Deputy : Identity.Member,
      week: 0,
      given: 0,
      givenAt: 0,
    }));
    guildStore(server).add(id, guild);
  }
}
