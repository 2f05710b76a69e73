// Response times of the local server with many simultaneous players, and its CPU load:
// node --import @oxc-node/core/register bench/server.ts [PLAYERS [SECONDS]]
import { ServerProcess } from '../e2e/trouble/ServerProcess';
import { FightType } from '../src/battle/fight/fightTypes';
import type { RequestName } from '../src/net/protocol/messages';
import { judge, reference } from './reference';
import { makeVeterans } from './server/veterans';
import { type Session, WirePlayer } from './server/WirePlayer';

/**
 * Without arguments the list is empty and the defaults apply. With only one number, it sets the
 * players and the 30 seconds remain.
 */
const [PLAYERS = 300, SECONDS = 30] = process.argv.slice(2).map(Number);
/** Maximum processor time of the server for a request, as a multiple of the reference work. */
const MOST_TIMES = 6.5;
/** While one player asks for too much, 99 % of the others' requests may take this many times longer than usual. */
const MOST_DELAYED = 8;
const MAP = 1001;

const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
const one = <Item>(list: readonly Item[]): Item => list[Math.floor(Math.random() * list.length)];

/**
 * Assigned inside the callback that prepares the data folder. The players are created from it
 * after the server has started.
 */
let sessions: Session[] = [];
const server = await ServerProcess.start(async (dataDir) => {
  sessions = await makeVeterans(dataDir, PLAYERS);
});

/** Average actions of a player per minute: [times, request, fields]. */
const DAY: [times: number, name: RequestName, fields: () => object][] = [
  [14, 'openBox', () => ({ count: 1 })],
  [12, 'boxReward', () => ({})],
  [8, 'mapMove', () => ({ mapId: MAP, x: 200 + Math.random() * 900, y: 300 + Math.random() * 600, type: 0 })],
  [4, 'startFight', () => ({ type: FightType.Chapter })],
  [2, 'startFight', () => ({ type: FightType.Duel, enemyid: one(ids) })],
  [2, 'elfSummon', () => ({ type: 0 })],
  [2, 'chat', () => ({ channel: 1, content: '今天运气不错' })],
  [2, 'guildMembers', () => ({})],
  [1, 'guildChat', () => ({ str: '{"content":"晚上好"}', reply: null })],
  [2, 'guildDonate', () => ({})],
  [2, 'arenaOpponents' as RequestName, () => ({})],
  [2, 'auctionInfo', () => ({})],
  [3, 'playerSummaries', () => ({ ids: [one(ids), one(ids)] })],
  [4, 'speedCheck', () => ({})],
];
/**
 * Repeats each action by its weight, so that an even draw follows the table. The weights add up to
 * 60 and a player sends one request a second, so `openBox` with 14 comes about 14 times a minute.
 */
const deeds = DAY.flatMap(([times, ...deed]) => Array.from({ length: times }, () => deed));
/**
 * Filled by the logins below. The table above reads it only when a request is sent, so no
 * measurement may start before it has entries.
 */
const ids: string[] = [];
const refused: Record<string, number> = {};

/** Returns the response time for 99 % of the requests in ms, and the server's processor time for each. */
async function measure(what: string, players: WirePlayer[], seconds: number): Promise<{ wait: number; cpu: number }> {
  // Drops the times of logins and earlier measurements, which would otherwise mix with this one.
  for (const { waits } of players) waits.length = 0;
  const [cpu, own, start] = [await server.cpuTime(), process.cpuUsage(), performance.now()];
  const answers: Promise<unknown>[] = [];
  await Promise.all(
    players.map(async (player) => {
      // Spreads the players over the first second, so that their requests do not arrive in waves.
      await sleep(Math.random() * 1000);
      for (let i = 0; i < seconds; i++) {
        const [name, fields] = one(deeds);
        // The answer is not awaited here: a slow server must not slow down the rate of requests,
        // or it would hide its own delay. A lost connection and an error both count as refused.
        const answer = player.ask(name, fields()).then((reply) => {
          if (!reply || reply.err) refused[name] = (refused[name] ?? 0) + 1;
        });
        answers.push(answer);
        await sleep(1000);
      }
    }),
  );
  // Time and processor use are taken before the wait for late answers, as idle seconds would lower
  // the share.
  const time = performance.now() - start;
  const used = (await server.cpuTime()) - cpu;
  const share = used / time;
  const { user, system } = process.cpuUsage(own);
  // Waits at most 5 seconds for late answers. Those still open have no entry in `waits` and show
  // up as missing below.
  await Promise.race([Promise.all(answers), sleep(5000)]);
  const waits = players.flatMap((player) => player.waits).sort((a, b) => a - b);
  // The index is limited to the last entry. With 9000 answers, 0.99 gives index 8910, and 1 gives
  // 9000, which becomes 8999.
  const wait = (part: number) => waits[Math.min(waits.length - 1, Math.floor(waits.length * part))];
  const [half, most, last] = [0.5, 0.99, 1].map((part) => wait(part).toFixed(1));
  // `cpuUsage` counts microseconds, so this is divided by 1000 to match `time`. A high share means
  // that the players' own process may be what delays the answers.
  const ownShare = (user + system) / 1000 / time;
  console.log(
    `${what}: ${(100 * share).toFixed(0)} % of a core; the players' own process ${(100 * ownShare).toFixed(0)} %`,
  );
  console.log(`  half of the answers take at most ${half} ms, 99 of 100 ${most} ms, the last ${last} ms`);
  const isMissing = waits.length < players.length * seconds * 0.99;
  if (isMissing) console.log(`  only ${waits.length} answers of ${players.length * seconds}`);
  if (isMissing) process.exitCode = 1;
  return { wait: wait(0.99), cpu: used / waits.length };
}

try {
  const players = sessions.map((session) => new WirePlayer(server.url, session));
  // Logs in 20 at a time, each group after the one before, so that the logins do not all hit the
  // server at once.
  for (let i = 0; i < PLAYERS; i += 20)
    ids.push(...(await Promise.all(players.slice(i, i + 20).map((player) => player.enter()))));
  for (const player of players) await player.ask('enterMap', { mapId: MAP });
  await sleep(2000);
  reference(300);
  const usual = await measure(`${PLAYERS} players, a request a second each`, players, SECONDS);
  reference(300);
  judge('Processor time for a request', usual.cpu, MOST_TIMES);
  console.log('  refused:', refused);
  // The one who floods the server is left out of the measured players, so the result shows only
  // what the others suffer.
  const [bully, ...others] = players;
  bully.storm('startFight', { type: FightType.Chapter }, 900);
  const delayed = await measure('The same while one asks for 900 fights at once', others, 5);
  // Compares the times for 99 % of the requests: if 4 ms are usual, more than 32 ms fail.
  if (delayed.wait > MOST_DELAYED * usual.wait) {
    console.log(
      `TOO MUCH: the others wait ${(delayed.wait / usual.wait).toFixed(1)} times longer, at most ${MOST_DELAYED}`,
    );
    process.exitCode = 1;
  }
  for (const player of players) player.leave();
} finally {
  // Runs after a failed login or measurement too, so the server's process does not stay behind.
  await server.close();
}
// Without an argument this keeps the exit code that a failed limit has set above.
process.exit();
