/*
 * Feeds intact, outdated, damaged and wrongly ordered skeletons to `readSkeleton` and compares the
 * messages that `refusal` returns, where an empty text means accepted. One generated rig supplies
 * both formats. Tests that alter it use a copy or a newly parsed object, because later tests need
 * the rig intact.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { buildRig } from '../../../tools/rigs';
import { RandomSure } from '../../core/random/SeededRandom';
import { RUNTIME, readSkeleton } from './readSkeleton';

const { skel, json } = await buildRig('fox');
const refusal = (file: ArrayBuffer | object): string => {
  try {
    readSkeleton(file, null);
    return '';
  } catch (error) {
    return (error as Error).message;
  }
};

test('only skeletons exported for the installed runtime version are accepted', () => {
  const { version } = JSON.parse(readFileSync('node_modules/@esotericsoftware/spine-core/package.json', 'utf8'));
  expect(version).toMatch(new RegExp(`^${RUNTIME}\\.`));
  const old = JSON.parse(json);
  old.skeleton.spine = '4.2.43';
  const bytes = skel.slice();
  // Both version texts have six characters, so the length stored before them and all later
  // positions stay valid.
  bytes.set(Buffer.from('4.2.43'), Buffer.from(skel).indexOf('4.3.00'));
  // Before version 4 the file began with a text instead of two numbers.
  const older = Buffer.from(`\x05hash\x073.8.99${'.'.repeat(99)}`, 'latin1');
  // Skipping two numbers consumes the bytes up to `3.`, and the following `8` (code 56) is then
  // read as the length of a text of 55 characters. That text begins with `.99` and is no version,
  // so the second reader in `BEFORE` finds `3.8.99`.
  const refusals = [old, bytes.buffer, Uint8Array.from(older).buffer].map(refusal);
  for (const [i, found] of ['4.2.43', '4.2.43', '3.8.99'].entries())
    expect(refusals[i]).toMatch(new RegExp(`${found}.*${RUNTIME} is needed`));
  expect([refusal(skel.buffer), refusal(JSON.parse(json)), refusal(new ArrayBuffer(9))]).toEqual([
    '',
    '',
    'this is no figure',
  ]);
});

test('reading a damaged skeleton ends quickly and uses no more memory than a valid one', () => {
  const random = new RandomSure();
  random.setSeed(5);
  const below = (most: number) => Math.floor(random.random(0, most));
  const before = process.memoryUsage().rss;
  const started = process.cpuUsage();
  // Set the environment variable `FIGURES` to 20000 for a longer test.
  const count = Number(process.env.FIGURES ?? 500);
  let refused = 0;
  for (let i = 0; i < count; i++) {
    const file = skel.slice(0, below(9) ? undefined : below(skel.length));
    // About a third of the changed bytes become 255. Its high bit makes a variable-length number
    // continue in the next byte, which leads to huge element counts.
    for (let places = 1 + below(8); places > 0; places--) file[below(file.length)] = below(3) ? below(256) : 255;
    if (refusal(file.buffer)) refused++;
  }
  // If most of the damage went unnoticed, the limits below would prove little. Of 500 files, more
  // than 100 must fail.
  expect(refused).toBeGreaterThan(count / 5);
  const { user, system } = process.cpuUsage(started);
  expect((user + system) / 1000 / count, 'ms of processor time per file').toBeLessThan(30);
  expect((process.memoryUsage().rss - before) / 1e6, 'megabytes').toBeLessThan(400);
});

test('a skeleton with an invalid draw order is refused', () => {
  const slots = ['a', 'b', 'c'].map((name) => ({ name, bone: 'root' }));
  const drawOrder = (...order: string[]) => [{ offsets: order.map((slot) => ({ slot, offset: 0 })) }];
  const figure = (order: object) => ({ bones: [{ name: 'root' }], slots, animations: { cut: { drawOrder: order } } });
  expect(refusal(figure(drawOrder('a', 'c')))).toBe('');
  // `follow` sees the places 1, 0 for the first order, 0, 0 for the second and -1 for the unknown
  // slot. Places must rise strictly from 0.
  for (const order of [['b', 'a'], ['a', 'a'], ['d']]) expect(refusal(figure(drawOrder(...order)))).toMatch('order');
});

test('reading the same file again reuses its parsed animations', () => {
  const [first, second] = [0, 1].map(() => readSkeleton(skel.buffer, null));
  const kept = (data: typeof first) => data.animations.map(({ name, duration, bones }) => [name, duration, bones]);
  expect(kept(second)).toEqual(kept(first));
  expect(second.animations[0]).not.toBe(first.animations[0]);
  // This holds only for an animation without attachment timelines; `readBinary` reads the others
  // again for each skeleton.
  expect(second.animations.at(-1)!.timelines).toBe(first.animations.at(-1)!.timelines);
});
