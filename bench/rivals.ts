// Simulates an hour on a rival map with an idle player. Prints the movements, captures and CPU time.
// node --import @oxc-node/core/register bench/rivals.ts [STAGE [MINUTES]]. The stages are 2 (cores) and 4 (flag).
import { chanceFrom } from '../sandbox/chance';
import { Context } from '../sandbox/core/Context';
import { Server } from '../sandbox/core/Server';
import { features } from '../sandbox/features';
import { nextStart } from '../sandbox/rivals/event';
import { recordOf } from '../sandbox/rivals/record';
import { type War, warOf } from '../sandbox/rivals/war';
import { placeNow } from '../sandbox/rivals/whereabouts';
import { TestPlayer } from '../sandbox/testing/TestPlayer';
import { System } from '../src/core/ids';
import { distance } from '../src/modes/rivals/scene/ways';
import { gather } from '../tools/build/gather';

const [STAGE, MINUTES] = [Number(process.argv[2] ?? 2), Number(process.argv[3] ?? 60)];
const SECOND = 1000;
/** Half the size of the visible area around the player, in px. */
const [HALF_WIDTH, HALF_HEIGHT] = [375, 667];

const { tables } = await gather();
/**
 * The server reads this variable through a closure, so assigning it moves the game's time. The
 * fixed date with its zone and the fixed number for chance do not depend on the day or the
 * machine.
 */
let now = new Date('2027-03-10T08:00:00+08:00').getTime();
const server = new Server({ features, tables, now: () => now, random: chanceFrom(7) });
const me = await TestPlayer.enter(server);
// The record is written directly, so the player can enter the map without having earned level or
// unlock.
Object.assign(me.player, { level: 60, name: '看客', power: 400_000 });
me.player.unlock.unlocked.push(System.RivalMap);
const context = () => new Context(server, me.player, new Map());
// Jumps to one second after the start of the chosen stage. The tick lets the server react to the
// new time before the war is read.
now = nextStart(context(), STAGE) + SECOND;
server.game.tick();

const war: War = warOf(context());
const home = recordOf(context(), war).camp;
const at = { x: 1400, y: 2000 };
me.ask('rivalMapEnter', { campId: home, line: 0, ...at, reEnter: 0 });

const counts: Record<string, number> = {};
const count = (name: string, more = 1): void => {
  counts[name] = (counts[name] ?? 0) + more;
};
const flags = () => Object.values(war.camps).map(({ flag }) => flag);
const rows: object[] = [];
/**
 * `visible` and `moving` add up people for each second, `empty` counts seconds, and `slowest` and
 * `spent` are real milliseconds. Only the division at the end turns the sums into averages.
 */
let [visible, moving, empty, slowest, spent] = [0, 0, 0, 0, 0];
const stood = new Map<string, number>();
/**
 * Scores are copied as numbers now, since the camps change during the simulation and the gain is
 * calculated from these at the end.
 */
const before = { scores: Object.values(war.camps).map(({ score }) => score), flags: flags() };
for (let second = 1; second <= 60 * MINUTES; second++) {
  now += SECOND;
  // The game's clock has moved by a second, but this measures the real time that the tick takes.
  const started = performance.now();
  server.game.tick();
  const time = performance.now() - started;
  spent += time;
  slowest = Math.max(slowest, time);
  const field = war.fields.find(({ camp, line }) => camp === home && line === 0)!;
  const own = field.fighters.get(me.player.id);
  // If the player is no longer among the fighters of this field, the view stays at the place of
  // entry.
  const eye = own ? placeNow(own, now) : at;
  const others = [...field.fighters.values()].filter((one) => one.isBot);
  const seen = others.filter((one) => {
    const { x, y } = placeNow(one, now);
    // The view is a box of 750 x 1334 px with the player in its centre.
    return Math.abs(x - eye.x) < HALF_WIDTH && Math.abs(y - eye.y) < HALF_HEIGHT;
  });
  visible += seen.length;
  if (!seen.length) empty++;
  for (const one of others) {
    // `placeNow` gives the place for any time, so two calls compare now with a second ago. A shift
    // of 1 px or less counts as standing.
    const isMoving = distance(placeNow(one, now), placeNow(one, now - SECOND)) > 1;
    if (isMoving) moving++;
    // Standing is idle only with status 0 and when the time for the next action has come. Anything
    // else resets this bot's streak to 0.
    const isIdle = !isMoving && one.status === 0 && one.nextAt <= now;
    stood.set(one.id, isIdle ? (stood.get(one.id) ?? 0) + 1 : 0);
    // `count` can only add, so adding just the excess keeps the maximum: with 5 stored, a streak
    // of 7 adds 2, and a streak of 3 adds 0.
    count('longest idle s', Math.max(0, stood.get(one.id)! - (counts['longest idle s'] ?? 0)));
  }
  for (const name of ['rivalFight', 'rivalMoved', 'rivalStatus', 'rivalMapNews', 'rivalHp'] as const)
    count(name, me.pushed(name).length);
  // Gives twelve rows for a long run: 60 minutes make one every 300 seconds. Below 12 minutes
  // there is one row a minute.
  if (second % (60 * Math.max(1, MINUTES / 12)) === 0)
    rows.push({
      minute: second / 60,
      people: others.length,
      'seen now': seen.length,
      scores: Object.values(war.camps)
        .map(({ score }) => score)
        .join(' '),
      flags: flags().join(' '),
      cores: war.fields.map(({ cores }) => [...cores.values()].filter(({ hp }) => hp).length).join(' '),
      boxes: [...field.boxes.values()].filter(({ status }) => status === 0).length,
      duels: war.fields.reduce((sum, { duels }) => sum + duels.size, 0),
    });
}
console.table(rows);
/**
 * Simulated seconds, which is also the number of ticks, so it serves as the divisor for the
 * averages by second and by tick.
 */
const seconds = 60 * MINUTES;
console.table({
  'people in view': (visible / seconds).toFixed(1),
  'share of seconds without anybody': (empty / seconds).toFixed(3),
  'people moving': (moving / seconds).toFixed(1),
  'ms a tick': (spent / seconds).toFixed(2),
  'slowest tick': slowest.toFixed(1),
  ...counts,
  'score gained': Object.values(war.camps)
    .map(({ score }, i) => score - before.scores[i])
    .join(' '),
  'flags before': before.flags.join(' '),
});
