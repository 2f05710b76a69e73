import { appendFileSync } from 'node:fs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { RequestId } from '../../../src/net/protocol/messages';
import { SocketClient } from '../../../src/net/socket/SocketClient';
import { readBuiltFiles } from '../builtFiles';
import { openGame } from '../mainScreen';
import { startPlaying } from '../playing';
import { features } from './features';
import { Robot } from './Robot';

// `ROBOT=7x300 ./test src/robot` plays each feature for 7 days with 300 taps a day, and `7x300x10` adds 10 levels each night.
// `FEATURE=pets,elves` selects some. `STEPS=FILE` adds all taps to a file, and `CAUSED=FILE` the names of the requests and windows that they
// have caused. `SHOW=tower,climbing` adds these members of the player's record to the taps of each day. A fault may need the player whom the
// features before have left; then only the whole group repeats it.

const { ROBOT = '2x8', FEATURE, STEPS, CAUSED, SHOW } = process.env;
const [DAYS, TAPS, LEVELS] = ROBOT.split('x').map(Number);
const NAMES = Object.fromEntries(Object.entries(RequestId).map(([name, id]) => [id, name]));

/** Adds each request to `names`. */
function watchRequests(names: Set<string>): void {
  const client = SocketClient.ins();
  const { Rpc } = client;
  client.Rpc = (...request) => {
    names.add(NAMES[request[0]]);
    Rpc.apply(client, request);
  };
}

/** Adds a line to the file of `STEPS`. */
export const logStep = (line: string): void => {
  if (STEPS) appendFileSync(STEPS, `${line}\n`);
};

/** Tests that a player never gets stuck in the features of a group. */
export function playGroup(group: keyof typeof features): void {
  const requests = new Set<string>();
  let robot: Robot;
  beforeAll(async () => {
    await readBuiltFiles();
    const playing = await startPlaying();
    await openGame(playing, 1);
    watchRequests(requests);
    robot = new Robot(playing, logStep);
    robot.shown = SHOW?.split(',') ?? [];
  });
  afterAll(() => {
    if (CAUSED) appendFileSync(CAUSED, [...requests, ...robot.seen].map((name) => `${name}\n`).join(''));
  });
  const wanted = Object.entries(features[group])
    .filter(([name, { isRare }]) => (FEATURE ? FEATURE.split(',').includes(name) : !isRare || process.env.ROBOT))
    .sort(([, one], [, other]) => one.level - other.level);
  test.each(wanted)(
    '%s',
    async (_name, feature) => {
      expect(await robot.play(feature, DAYS, TAPS, LEVELS)).toEqual([]);
    },
    3_600_000,
  );
}
