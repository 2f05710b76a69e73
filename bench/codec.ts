// Compares the packet codec with msgpackr on typical login data: node --import @oxc-node/core/register bench/codec.ts
import { Packr } from 'msgpackr';
import { bin2json, json2bin } from '../src/launcher/json';

/** About 100 KB of typical player data: many small similar rows, counts by id, names and times. */
function loginRecord(): unknown {
  const rows = <T>(count: number, row: (i: number) => T): T[] => Array.from({ length: count }, (_, i) => row(i));
  // Keys grow in steps of 7, so the items have the ids 10001, 10008, 10015 and so on.
  const byId = <T>(count: number, first: number, row: (i: number) => T): Record<string, T> =>
    Object.fromEntries(rows(count, (i) => [first + i * 7, row(i)]));
  return {
    playerId: 88001234567,
    name: '云深不知处',
    level: 131,
    createTime: 1733212800123,
    power: 9.87e15,
    items: byId(1200, 10001, (i) => (i * 7919) % 100000),
    equips: rows(200, (i) => ({
      uid: 1700000000000 + i * 977,
      id: 30000 + i,
      level: i % 90,
      quality: i % 9,
      locked: i % 5 === 0,
      attrs: rows(4, (k) => ({ type: 101 + k, value: i * 131 + k * 17 })),
      gems: [i, i + 1, 0, -1],
    })),
    pets: rows(60, (i) => ({
      id: i,
      name: `灵兽${i}`,
      star: i % 6,
      rate: i / 8,
      skills: rows(5, (k) => 1000 + i + k),
    })),
    mails: rows(90, (i) => ({
      mailId: `m_${1700000 + i}`,
      title: 30090000 + i,
      from: `Player ${i * 37}`,
      text: `The season has ended. You are number ${i + 1} of your server.`,
      time: 1733212800 + i * 3600,
      rewards: rows(3, (k) => ({ type: 1, id: 10001 + k * 7, count: (i + 1) * 50 })),
      read: i % 2 === 0,
    })),
    tasks: byId(200, 1, (i) => ({ id: i, progress: i * 3, state: i % 3 })),
    unlockedSystem: rows(250, (i) => i + 1),
    settings: { 1: 'AQABAA==', 2: 'AAAAAAAAAAAAAAEAAQAAAAA=' },
  };
}

const ROUNDS = 400;

/** Median time of each function in ms. They run in turn, so that other load on the machine affects all equally. */
function race(functions: (() => unknown)[]): number[] {
  const times = functions.map((): number[] => []);
  // The 100 rounds with negative numbers warm up the JIT compiler and are not recorded.
  for (let round = -100; round < ROUNDS; round++)
    functions.forEach((run, i) => {
      const start = performance.now();
      run();
      if (round >= 0) times[i].push(performance.now() - start);
    });
  // Of 400 sorted times, this takes the one at index 200. Unlike a mean, it is hardly moved by a
  // few rounds with garbage collection.
  return times.map((list) => list.sort((a, b) => a - b)[ROUNDS >> 1]);
}

const value = loginRecord();
/**
 * Without records, msgpackr writes plain MessagePack maps that repeat their keys, instead of its
 * own extension that shares the structure of similar objects.
 */
const packr = new Packr({ useRecords: false });
const packed = packr.pack(value);
const bytes = json2bin(value);
const text = JSON.stringify(value);
console.log(`JSON ${text.length} bytes, msgpack ${packed.length}, ours ${bytes.length}`);

/**
 * Each decoder reads its own format, made from the same value above. Decoders and encoders race
 * separately, so one group's garbage weighs less on the other.
 */
const [ourDecode, theirDecode, jsonDecode] = race([
  () => bin2json(bytes),
  () => packr.unpack(packed),
  () => JSON.parse(text),
]);
const [ourEncode, theirEncode, jsonEncode] = race([
  () => json2bin(value),
  () => packr.pack(value),
  () => JSON.stringify(value),
]);

/**
 * Sets the exit code instead of ending the process, so that both results are printed even if the
 * first exceeds its limit.
 */
const report = (what: string, ours: number, theirs: number, json: number, limit: number): void => {
  const ratio = ours / theirs;
  console.log(
    `${what}: ours ${ours.toFixed(3)} ms, msgpackr ${theirs.toFixed(3)} ms, JSON ${json.toFixed(3)} ms, ratio ${ratio.toFixed(2)} (at most ${limit})`,
  );
  if (ratio > limit) process.exitCode = 1;
};
// Decoding may take no longer than msgpackr, encoding up to twice as long. 0.9 ms beside 0.6 ms is
// a ratio of 1.5, which passes for encoding but not for decoding.
report('decode', ourDecode, theirDecode, jsonDecode, 1);
report('encode', ourEncode, theirEncode, jsonEncode, 2);
